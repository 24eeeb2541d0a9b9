import type { GlobalConfig } from '@/core/shell/contract'

const ROOT_PATH = 'app/index.html#'

const tab = (pagePath: string, text: string, name: string, aliasPath: string) => ({
  pagePath,
  text,
  offlinePath: ROOT_PATH + aliasPath,
  name,
  aliasPath,
})

export const globalConfig: GlobalConfig = {
  rootPath: ROOT_PATH,
  tabBar: [
    tab('/pages/index/index', '首页', 'home', '/'),
    tab('/pages/allProduct/index', '全部产品', 'allProdList', '/home/allProdList'),
    tab('/pages/order/index', '订单', 'orderList', '/home/orderList'),
    tab('/pages/profile/index', '我的', 'profile', '/home/profile'),
  ],
  pages: [{ path: '' }],
}

/** The address of a page of the app. */
export const appAddress = (path: string) => `${ROOT_PATH}/${path.replace(/^\/+/, '')}`

/** Defines a global that scripts cannot overwrite. */
export const defineGlobal = <Name extends keyof Window>(name: Name, value: Window[Name]) =>
  Object.defineProperty(window, name, { value })
