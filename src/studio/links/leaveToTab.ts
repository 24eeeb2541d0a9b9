import { inAlipay, inDouyin, inWechatMiniProgram } from '@/core/host'
import { openInHost } from '@/core/miniProgramHost'
import { appRouter } from '@/core/navigation/appRouter'

const HOST_TABS = { home: '/pages/index/index', orderList: '/pages/order/index' }

/** `window.my` tells the mini program from Alipay's own browser. */
const inMini = () => inWechatMiniProgram || inDouyin || (inAlipay && !!window.my)

/** Opens a tab; inside a mini program, the mini program's own one. */
export const leaveToTab = (name: keyof typeof HOST_TABS) =>
  inMini() ? openInHost(HOST_TABS[name], true) : void appRouter.push(name)
