import './phone.css'
import type { Shell } from '@/core/shell/bridge'
import { choosePictureFiles } from '@/core/fileInput'
import { settings } from '@/core/settings'
import { closeCashier, openCashier, openWechat } from './otherApps'
import { openScanner } from './scanner'
import { phone } from './state'
import { add, DrawnView, FramedView, webViews } from './webView'

// A phone in a browser: replaces the native shell's runtime with frames and a few elements.

const screen = document.getElementById('screen')!

function toast(text: string) {
  const box = add('div', 'toast', screen)
  box.role = 'status'
  box.textContent = text
  setTimeout(() => box.remove(), 2500)
}

const confirm: Shell['confirm'] = ({ title = '', content, buttons }) =>
  new Promise(resolve => {
    const dialog = add('dialog', '', screen)
    add('h3', '', dialog).textContent = title
    add('p', '', dialog).textContent = content
    const row = add('footer', '', dialog)
    buttons.forEach((text, index) => {
      const button = add('button', '', row)
      button.textContent = text
      button.onclick = () => {
        dialog.remove()
        resolve(index)
      }
    })
    dialog.showModal()
  })

/** Each page gets its own shell object, which is bound to its web view. */
const shellOf = (view: FramedView): Shell => ({
  isAndroid: /android/i.test(navigator.userAgent),
  deviceId: 'stand-in',
  xStreamId: '',
  statusBarHeight: 0,
  get networkType() {
    return phone.network
  },
  onNetworkChange(run) {
    addEventListener('networkchange', run)
    return () => removeEventListener('networkchange', run)
  },

  webView: view,
  launchView: webViews[0],
  webViews: () => [...webViews],
  createWebView(id, address, top) {
    const created = new FramedView(id, address, shellOf)
    created.setTop(top)
    return created
  },
  openWindow(id, page, extras) {
    // on a phone, this link opens the Alipay app
    const { path } = extras as { path?: string }
    if (path?.startsWith(settings.alipayStartApp)) return openCashier(path)

    const opened = new FramedView(id, page, shellOf, extras)
    screen.append(opened.element)
    const edge = add('div', 'edge', opened.element)
    edge.onpointerdown = event => edge.setPointerCapture(event.pointerId)
    edge.onpointerup = event => event.clientX - edge.getBoundingClientRect().left > 80 && opened.close()
  },
  createTitleView: (top, height) => new DrawnView(top, height),
  onBackKey: run => void (view.onBackKey = run),
  leaveApp: () => toast('桌面'),

  toast,
  confirm,
  permissionState: async permission => phone.permissions[permission] ?? 'authorized',
  openAppSettings: () => toast('系统设置'),
  requestPermission: async () => true,
  askFor: async permission => phone.permissions[permission] ?? 'authorized',
  position: () =>
    new Promise((resolve, reject) =>
      navigator.geolocation.getCurrentPosition(({ coords }) => resolve(coords), reject),
    ),
  saveToAlbum: async picture => toast(`相册：${picture.slice(0, 80)}`),
  pickFromGallery: choosePictureFiles,
  share: async ({ title, webAddress }) => toast(`分享：${title} ${webAddress}`),
  startScanner: (kinds, handlers) => openScanner(view, kinds, handlers),
  navigateToWxMiniprogram: async ({ appPath }) => openWechat(appPath),

  async download(address) {
    const { status } = await fetch(address)
    return { status, file: address.split('/').pop()! }
  },
  async install(file) {
    phone.installed.push(file)
  },
  restart: () => location.reload(),
})

/** Called by every page of the package before its first script. */
function enterPage(page: Window & typeof globalThis) {
  const userAgent = `${navigator.userAgent} ${settings.shellMarker}`
  Object.defineProperty(page.navigator, 'userAgent', { value: userAgent })
  page.document.addEventListener('DOMContentLoaded', () =>
    webViews.find(({ shows }) => shows(page))?.onPageLoaded(page),
  )
}
Object.assign(window, { enterPage, phone })

document.getElementById('back-key')!.onclick = () =>
  closeCashier() ||
  [...webViews]
    .reverse()
    .find(({ onBackKey }) => onBackKey)
    ?.onBackKey?.()

screen.append(new FramedView('launch', 'launch.html', shellOf).element)
