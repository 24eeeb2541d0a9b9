import type { PlainRouteName } from '@/core/navigation/table'
import { settings } from '@/core/settings'
import { useHome } from '../home/store'

export interface Tab {
  route: PlainRouteName
  icon: string
  text: string
}

export const TABS: Tab[] = [
  { route: 'home', icon: 'home', text: '首页' },
  { route: 'allProdList', icon: 'product', text: '全部产品' },
  { route: 'orderList', icon: 'order', text: '订单' },
  { route: 'profile', icon: 'mine', text: '我的' },
]

/** Replaces the home tab's icon after scrolling far. The festival skin has none of its own. */
export const TOP_ICON = 'custom-topping'

export function tabIcon(name: string) {
  const isFestive = useHome().showThemeSkin && name !== TOP_ICON
  const folder = isFestive ? `${settings.imageHost}/2024spring/tabbar` : settings.tabIcons
  return `${folder}/${name}.png`
}

/** Loads the icons of the other tabs, in case the network fails later. */
export function preloadTabIcons() {
  const names = [TOP_ICON, ...TABS.flatMap(({ icon }) => [icon, `${icon}_cur`])]
  for (const name of names) new Image().src = tabIcon(name)
}
