import { toast } from '../notices'
import { shell } from './bridge'
import { checkPermission, getImageScope } from './permissions'

/** Saves a picture to the phone's album, in a plain browser as a download. Tells whether it worked. */
export async function savePicture(address: string): Promise<boolean> {
  if (!(await checkPermission('Album'))) return false
  // on Android the first save starts while the system is still asking
  const lackedPermission = !(await albumIsOpen())
  try {
    await saveFile(address, fileNameIn(address))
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

const fileNameIn = (address: string) =>
  new URL(address, location.href).pathname.match(/[^/]+\.\w{3,4}$/)?.[0] ?? 'photo.png'

/** Hands a picture to the phone's album, in a plain browser to the downloads. Rejects when that fails. */
export async function saveFile(address: string, fileName: string) {
  await (shell()?.saveToAlbum(new URL(address, location.href).href) ?? download(address, fileName))
}

/** A link to another host would open the picture instead of saving it, so its data is fetched first. */
async function download(address: string, fileName: string) {
  const reply = await fetch(address)
  if (!reply.ok) throw new Error(`${reply.status}`)
  const data = URL.createObjectURL(await reply.blob())
  const link = document.createElement('a')
  link.href = data
  link.download = fileName
  link.click()
  setTimeout(() => URL.revokeObjectURL(data), 10_000)
}
