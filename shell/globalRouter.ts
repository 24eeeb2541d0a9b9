import { shell } from '@/core/shell/bridge'
import { callIn, type GlobalRouter } from '@/core/shell/contract'
import { appAddress } from './globalConfig'
import { checkPermission, showPermissionDialog } from './permissions'
import { clickHeaderIcon, closeTitleView, removeHeaderIcon, setHeader, setHeaderIcon } from './titleBar'
import { findView, rootView } from './webViews'

const openAlone = (path: string, next?: string) =>
  void callIn(rootView(), 'appRouter.replaceAll', { path, next })
const openInApp = (path: string) => callIn(rootView(), 'appRouter.push', { path })

const closesOtherPages = (address: string) =>
  new URLSearchParams(address.split('?').slice(1).join('?')).has('replaceAll')

export const globalRouter: GlobalRouter = {
  checkPermission,
  showPermissionDialog,
  setHeader,
  hideHeader: closeTitleView,
  setHeaderIcon,
  removeHeaderIcon,
  clickHeaderIcon,

  push(path, options) {
    const address = /^https?:/i.test(path) ? path : appAddress(path)
    if (closesOtherPages(address)) openAlone('/')
    const extras = { ...options, path: address }
    const open = findView('router')
    // not awaited, so that a second tap is handled at once
    if (open) void callIn(open, 'window.niRouter?.open', extras)
    else shell()!.openWindow('router', 'router.html', extras)
  },

  navigate(path) {
    findView('router')?.close()
    void openInApp(path)
  },

  replaceAll: (path, backPath) => openAlone(typeof backPath === 'string' ? backPath : '/', path),
}
