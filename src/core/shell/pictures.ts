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
 * Helps the customer to get a picture into the phone's album. Only the shell can save it there. A browser offers it
 * in its share sheet; a web view that has none shows it for a long press; a desktop downloads it.
 * Gives nothing when the customer has given up, or while another save runs.
 */
export async function savePicture(
  picture: PictureFile,
  texts = TEXTS,
): Promise<{ error?: string } | undefined> {
  try {
    const isDone = shell() ? await saveInShell(picture, texts.saved) : await saveInBrowser(picture)
    return isDone ? {} : undefined
  } catch (failure) {
    toast(texts.failed)
    return { error: String(failure) }
  }
}

const { run: saveInShell } = useExclusive(async ({ address }: PictureFile, success: string) => {
  if (!(await checkPermission('Album'))) return false
  await withLoading('正在保存', () => shell()!.saveToAlbum(new URL(address, location.href).href))
  toast(success, { icon: 'success' })
  return true
})

const canShare = () =>
  !!navigator.canShare?.({ files: [new File([''], 'photo.jpg', { type: 'image/jpeg' })] })

/** Whether a long press is the only way here to save a picture. */
export const needsLongPress = () => !shell() && !onDesktop() && !canShare()

async function saveInBrowser(picture: PictureFile) {
  if (needsLongPress()) return showForLongPress(picture)
  const isHere = presence()
  const file = await fetchOnce(picture)
  if (!file || !isHere()) return false
  if (!onDesktop()) return offer(file, picture)
  download(file)
  return true
}

const { run: fetchOnce } = useExclusive((picture: PictureFile) =>
  withLoading('正在保存', () => fetchFile(picture)),
)

async function fetchFile({ address, name }: PictureFile) {
  const reply = await fetch(address)
  if (!reply.ok) throw new Error(`${reply.status}`)
  const data = await reply.blob()
  return new File([data], name, { type: data.type })
}

/** Gives the name of the error, if any. */
const share = (file: File) =>
  navigator.share({ files: [file] }).then(
    () => '',
    ({ name }: Error) => name,
  )

async function offer(file: File, picture: PictureFile) {
  let refusal = await share(file)
  // a browser shares only shortly after a tap, and the picture may have taken longer to arrive
  if (refusal === 'NotAllowedError') {
    if (!(await confirm({ content: '照片已经准备好了', confirmText: '保存照片' }))) return false
    refusal = await share(file)
  }
  if (refusal === 'AbortError') return false
  return !refusal || showForLongPress(picture)
}

function showForLongPress({ address }: PictureFile) {
  notices.picture = address
  return true
}

function download(file: File) {
  const address = URL.createObjectURL(file)
  Object.assign(document.createElement('a'), { href: address, download: file.name }).click()
  setTimeout(() => URL.revokeObjectURL(address), 10_000)
}
