import { onDesktop } from '../device'
import { presence } from '../navigation/presence'
import { confirm, notices, toast, withLoading } from '../notices'
import { useExclusive } from '../useExclusive'
import { shell } from './bridge'
import { checkPermission } from './permissions'

export interface PictureFile {
  /** Of the web, or a data address. */
  address: string
  name: string
}

const TEXTS = { saved: '保存成功', failed: '保存失败，请重试' }
export const PHOTO_TEXTS = { saved: '照片保存成功', failed: '照片保存失败' }

/**
 * Helps the customer to get pictures into the phone's album. Only the shell can save them there. A browser offers
 * them in its share sheet; a web view that has none shows them for a long press; a desktop downloads them.
 * Gives nothing when the customer has given up, or while another save runs.
 */
export async function savePictures(
  pictures: PictureFile[],
  texts = TEXTS,
): Promise<{ error?: string } | undefined> {
  try {
    const isDone = shell() ? await saveInShell(pictures, texts.saved) : await saveInBrowser(pictures)
    return isDone ? {} : undefined
  } catch (failure) {
    toast(texts.failed)
    return { error: String(failure) }
  }
}

const { run: saveInShell } = useExclusive(async (pictures: PictureFile[], success: string) => {
  if (!(await checkPermission('Album'))) return false
  await withLoading('正在保存', async () => {
    for (const { address } of pictures) await shell()!.saveToAlbum(new URL(address, location.href).href)
  })
  toast(success, { icon: 'success' })
  return true
})

const canShare = () =>
  !!navigator.canShare?.({ files: [new File([''], 'photo.jpg', { type: 'image/jpeg' })] })

/** Whether a long press is the only way here to save a picture. */
export const needsLongPress = () => !shell() && !onDesktop() && !canShare()

async function saveInBrowser(pictures: PictureFile[]) {
  if (needsLongPress()) return showForLongPress(pictures)
  const isHere = presence()
  const files = await fetchFiles(pictures)
  if (!files || !isHere()) return false
  if (!onDesktop()) return offer(files, pictures)
  files.forEach(download)
  return true
}

const { run: fetchFiles } = useExclusive((pictures: PictureFile[]) =>
  withLoading('正在保存', () => Promise.all(pictures.map(fetchFile))),
)

async function fetchFile({ address, name }: PictureFile) {
  const reply = await fetch(address)
  if (!reply.ok) throw new Error(`${reply.status}`)
  const data = await reply.blob()
  return new File([data], name, { type: data.type })
}

/** Gives the name of the error, if any. */
const share = (files: File[]) =>
  navigator.share({ files }).then(
    () => '',
    ({ name }: Error) => name,
  )

async function offer(files: File[], pictures: PictureFile[]) {
  let refusal = await share(files)
  // a browser shares only shortly after a tap, and the pictures may have taken longer to arrive
  if (refusal === 'NotAllowedError') {
    if (!(await confirm({ content: '照片已经准备好了', confirmText: '保存照片' }))) return false
    refusal = await share(files)
  }
  if (refusal === 'AbortError') return false
  return !refusal || showForLongPress(pictures)
}

function showForLongPress(pictures: PictureFile[]) {
  notices.pictures = pictures.map(({ address }) => address)
  return true
}

function download(file: File) {
  const address = URL.createObjectURL(file)
  Object.assign(document.createElement('a'), { href: address, download: file.name }).click()
  setTimeout(() => URL.revokeObjectURL(address), 10_000)
}
