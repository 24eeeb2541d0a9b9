import { toast } from '../notices'
import { shell, type ShareCard } from './bridge'
import { checkPermission, getImageScope } from './permissions'

/** Saves a picture to the phone's album, in a plain browser as a download. Tells whether it worked. */
export async function savePicture(address: string): Promise<boolean> {
  if (!(await checkPermission('Album'))) return false
  // on Android the first save starts while the system is still asking
  const lackedPermission = !(await albumIsOpen())
  try {
    await (shell()?.saveToAlbum(address) ?? download(address))
    toast('照片保存成功', { icon: 'success' })
    return true
  } catch {
    const mayTryAgain = lackedPermission && (await getImageScope().catch(() => false))
    toast(mayTryAgain ? '获取权限成功，请再次点击保存' : '照片保存失败')
    return false
  }
}

async function albumIsOpen() {
  const state = await shell()
    ?.permissionState('GALLERY')
    .catch(() => 'undetermined')
  return !state || state === 'authorized'
}

/** A link to another host would open the picture instead of saving it, so its data is fetched first. */
async function download(address: string) {
  const reply = await fetch(address)
  if (!reply.ok) throw new Error(`${reply.status}`)
  const data = URL.createObjectURL(await reply.blob())
  const link = document.createElement('a')
  link.href = data
  link.download = new URL(address, location.href).pathname.split('/').pop() || 'photo.jpg'
  link.click()
  setTimeout(() => URL.revokeObjectURL(data), 10_000)
}

/** Shares a card through the shell, else through the browser's own sharing. */
export async function share(card: ShareCard): Promise<boolean> {
  try {
    const bridge = shell()
    if (bridge) await bridge.share(card)
    else await navigator.share({ title: card.title, text: card.content, url: card.webAddress })
    return true
  } catch (failure) {
    const closedByCustomer = failure instanceof DOMException && failure.name === 'AbortError'
    if (!closedByCustomer) toast('分享失败')
    return false
  }
}
