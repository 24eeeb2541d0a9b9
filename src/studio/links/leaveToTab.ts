import { inAlipay, inDouyin, inWechatMiniProgram } from '@/core/host'
import { openInHost } from '@/core/miniProgramHost'
import { appRouter } from '@/core/navigation/appRouter'

const HOST_TABS = { home: '/pages/index/index', orderList: '/pages/order/index' }

/** `window.my` only exists in Alipay's mini programs, not in its browser. */
const inMiniProgram = () => inWechatMiniProgram || inDouyin || (inAlipay && !!window.my)

/** Opens a tab of the app, or of the mini program around it. */
export const leaveToTab = (name: keyof typeof HOST_TABS) =>
  inMiniProgram() ? openInHost(HOST_TABS[name], true) : void appRouter.push(name)
