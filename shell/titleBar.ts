import { type Drawn, shell, type TitleView } from '@/core/shell/bridge'
import { callIn, type GlobalRouter, type HeaderIcon } from '@/core/shell/contract'
import { globalConfig } from './globalConfig'
import { mayLeave, oncePerTap, rootView } from './webViews'

const HEIGHT = 50
const ICON_POSITION = { top: '13px', right: '10px', width: '24px', height: '24px' }

let bar: TitleView | undefined
let currentTitle = ''
/** Icons in the title bar by id. */
const titleBarList = new Map<string, HeaderIcon>()
let stopListening = () => {}

/** The default title is the page's address, which is hidden. */
const readable = (title: string) => (title.includes('#/') ? '' : title)

const isTabPage = (address: string) => {
  const path = address.split('?')[0] || '/'
  return globalConfig.tabBar.some(({ aliasPath, pagePath, offlinePath, name }) =>
    [aliasPath, pagePath, offlinePath, name].includes(path),
  )
}

export const setHeader: GlobalRouter['setHeader'] = path => {
  stopListening()
  if (isTabPage(path)) return closeTitleView()
  const root = rootView()
  if (!bar) createNavBar(root.title)
  stopListening = root.onTitleChange(updateTitle)
}

function createNavBar(title: string) {
  const native = shell()!
  const top = native.statusBarHeight
  currentTitle = readable(title)
  bar = native.createTitleView(top, HEIGHT)
  bar.onTap(tap)
  draw()
  native.webView.attach(bar)
  rootView().setTop(top + HEIGHT)
}

export function closeTitleView() {
  if (!bar) return
  bar.close()
  bar = undefined
  currentTitle = ''
  titleBarList.clear()
  rootView().setTop(shell()!.statusBarHeight)
}

function updateTitle(title: string) {
  currentTitle = readable(title)
  draw()
}

function draw() {
  const icons = [...titleBarList.values()].map(({ image, position = ICON_POSITION }): Drawn => ({
    image,
    ...position,
  }))
  bar?.draw([
    { ground: '#ffffff' },
    { text: currentTitle, size: '20px', color: '#000000', bold: true, font: 'monospace' },
    { image: 'images/bar_back.png', top: '13px', left: '10px', width: '24px', height: '24px' },
    ...icons,
  ])
}

function tap(x: number) {
  if (x < 60) return tapBack()
  const tapped = [...titleBarList.values()].find(({ position = ICON_POSITION }) => {
    const right = innerWidth - parseFloat(position.right)
    return x <= right && x >= right - parseFloat(position.width)
  })
  if (tapped) clickHeaderIcon(tapped.id)
}

/** Goes back one page, unless the page refuses. */
async function goBack(fromFirstPage: () => void) {
  const root = rootView()
  if (!(await mayLeave(root))) return
  if (await root.canGoBack()) root.back()
  else fromFirstPage()
}

const tapBack = oncePerTap(
  () => void goBack(() => void callIn(rootView(), 'appRouter.replaceAll', { path: '/' })),
)
export const pressBackKey = () => void goBack(() => shell()!.leaveApp())

/** An icon can be set before its page has a title bar. */
export const setHeaderIcon: GlobalRouter['setHeaderIcon'] = icon => {
  if (!icon || typeof icon === 'string') return
  titleBarList.set(icon.id, icon)
  draw()
}

export const removeHeaderIcon: GlobalRouter['removeHeaderIcon'] = ids => {
  for (const id of Array.isArray(ids) ? ids : [ids]) titleBarList.delete(id)
  draw()
}

export const clickHeaderIcon: GlobalRouter['clickHeaderIcon'] = id =>
  void callIn(rootView(), 'window.onAppMessage?.', id)
