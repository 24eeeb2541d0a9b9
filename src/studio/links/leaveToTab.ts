import { inAlipay, inDouyin, inWechatMiniProgram } from '@/core/host'
import { openInHost } from '@/core/miniProgramHost'
import { appRouter } from '@/core/navigation/appRouter'

const HOST_TABS = { home: '/pages/index/index', orderList: '/pages/order/index' }

/** Alipay's own browser shows pages, too: only a mini program brings the bridge. */
const inMini = () => inWechatMiniProgram || inDouyin || (inAlipay && !!window.my)

/** Ends a road on a tab: that of the mini program around the app, where there is one. */
export const leaveToTab = (name: keyof typeof HOST_TABS) =>
  inMini() ? openInHost(HOST_TABS[name], true) : void appRouter.push(name)
