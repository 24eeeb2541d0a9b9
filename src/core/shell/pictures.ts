import { withTimeout } from 'es-toolkit'
import { watch } from 'vue'
import { onDesktop } from '../device'
import { presence } from '../navigation/presence'
import { topPage } from '../navigation/stack'
import { confirm, notices, toast, withLoading } from '../notices'
import { MINUTE } from '../storage'
import { useExclusive } from '../useExclusive'
import { shell } from './bridge'
import { checkPermission } from './permissions'

interface PictureFile {
  /** A web address or a data address. */
  address: string
  name: string
}

const TEXTS = { saved: '保存成功', failed: '保存失败，请重试' }
export const PHOTO_TEXTS = { saved: '照片保存成功', failed: '照片保存失败' }

/**
 * Saves a picture: the shell puts it into the album, phones open the share sheet, web views without one show
 * the picture for a long press, and desktops download it. Resolves with undefined when the customer cancels or
 * sees the picture for a long press, and while another picture is being saved.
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

/** Long enough for a large photo on a slow network. */
const LONGEST_SAVE = 2 * MINUTE

/**
 * Shows the overlay while a picture is being saved. A download can stand still, so this ends when the customer
 * leaves the page, and rejects after a time. Otherwise no other picture could be saved any more.
 */
const withinLimits = <T>(save: () => Promise<T>) =>
  withLoading('正在保存', () =>
    Promise.race([
      withTimeout(save, LONGEST_SAVE),
      new Promise<undefined>(resolve => watch(topPage, () => resolve(undefined), { once: true })),
    ]),
  )

const { run: saveInShell } = useExclusive(async ({ address }: PictureFile, success: string) => {
  if (!(await checkPermission('Album'))) return false
  const isHere = presence()
  await withinLimits(() => shell()!.saveToAlbum(new URL(address, location.href).href))
  if (!isHere()) return false
  toast(success, { icon: 'success' })
  return true
})

const canShare = () =>
  !!navigator.canShare?.({ files: [new File([''], 'photo.jpg', { type: 'image/jpeg' })] })

/** True where pictures can only be saved by a long press. */
export const needsLongPress = () => !shell() && !onDesktop() && !canShare()

async function saveInBrowser(picture: PictureFile) {
  if (needsLongPress()) return showForLongPress(picture)
  const isHere = presence()
  const file = await fetchOnce(picture)
  if (!file || !isHere()) return false
  if (!onDesktop()) return shareFile(file, picture)
  download(file)
  return true
}

const { run: fetchOnce } = useExclusive((picture: PictureFile) => withinLimits(() => fetchFile(picture)))

async function fetchFile({ address, name }: PictureFile) {
  // A CDN can leave out its CORS headers for a picture that is only shown. With such a stored copy, `fetch` fails.
  const reply = await fetch(address).catch(() => fetch(address, { cache: 'reload' }))
  if (!reply.ok) throw new Error(`${reply.status}`)
  const data = await reply.blob()
  return new File([data], name, { type: data.type })
}

/** Returns the name of the error, if any. */
const share = (file: File) =>
  navigator.share({ files: [file] }).then(
    () => '',
    ({ name }: Error) => name,
  )

async function shareFile(file: File, picture: PictureFile) {
  let error = await share(file)
  // browsers only share shortly after a tap, and loading the picture took longer
  if (error === 'NotAllowedError') {
    if (!(await confirm({ content: '照片已经准备好了', confirmText: '保存照片' }))) return false
    error = await share(file)
  }
  if (error === 'AbortError') return false
  return !error || showForLongPress(picture)
}

function showForLongPress({ address }: PictureFile) {
  notices.picture = address
  return false
}

function download(file: File) {
  const address = URL.createObjectURL(file)
  Object.assign(document.createElement('a'), { href: address, download: file.name }).click()
  setTimeout(() => URL.revokeObjectURL(address), 10_000)
}
