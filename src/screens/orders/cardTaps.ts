import { debounce } from 'es-toolkit'
import { openAddress, withQuery } from '@/core/address'
import { appRouter } from '@/core/navigation/appRouter'
import { confirm, toast } from '@/core/notices'
import { settings } from '@/core/settings'
import { moduleOf } from '@/studio/brands/records'
import { openContent } from '@/studio/links/content'
import { openOutside } from '@/studio/links/links'
import { openMiniProgram, startPageOf } from '@/studio/links/miniPrograms'
import { showJumpMiniPop } from '@/studio/links/showJumpMiniPop'
import type { ActivityInfo } from '@/studio/order/activities'
import type { CardButton, MenuRow, StageLink } from '@/studio/order/offers'
import { PICTURE_ONLINE_PATH } from '@/studio/order/onlineViewing'
import type { Order } from '@/studio/order/records'
import { isFamily } from '@/studio/order/rules'
import { useOrders } from '@/studio/order/store'
import { useOrderActions } from '@/studio/order/useOrderActions'
import { callStore } from '@/studio/store/callStore'
import { openMap } from '@/studio/store/openMap'
import { PAGE_NAME, trackActivity, trackBanner, trackOnPage } from './tracking'

/** Pop-ups that all cards share. */
export interface Popups {
  showAdvice(): void
  showActivity(activity: ActivityInfo): void
  chooseFamilyViewing(order: Order): Promise<void>
}

/** Returns an `Outcome` if the order has changed. */
export type Tap = (order: Order) => unknown

const tracked =
  (name: string, tap: Tap): Tap =>
  order => {
    trackBanner('button', name)
    return tap(order)
  }

/** The family line uses a mini program for this. */
const unlessFamily =
  (tap: Tap): Tap =>
  order =>
    isFamily(order) ? showJumpMiniPop() : tap(order)

const debounced = (tap: Tap): Tap => debounce(tap, 1000, { edges: ['leading'] })

function pay({ platform, orderChannel, num: orderNum }: Order) {
  if (platform === 'wx_live') return toast('当前小程序不可支持此订单，请前往青禾映微信小程序支付')
  if (orderChannel === 'xhs') return showJumpMiniPop('xhs_pay')
  trackBanner('button', '去付款')
  return appRouter.push('repayment', { onum: orderNum, name: '去付款' })
}

const viewOnline = ({ lookPhotoOnlineInfo: { hitLookPhotoGray, watchPicOrderNum = '' } }: Order) =>
  hitLookPhotoGray
    ? openMiniProgram('picture_online', PICTURE_ONLINE_PATH.CHAT, `watchPicOrderNum=${watchPicOrderNum}`)
    : openAddress(startPageOf(settings.miniProgramIds.PICTURE_ONLINE))

const explainTindra = ({ state, serviceComplete }: Order) =>
  confirm(
    state === 'finished' && serviceComplete
      ? {
          content: '当前环境不支持使用，请前往青禾映照相馆小程序点击使用哦',
          confirmText: '我知道了',
          showCancel: false,
        }
      : { content: '您当前成片还未上传，上传后可跳转至汀朵兽选片~', confirmText: '确定' },
  )

/** The action of each button, link and menu row. */
export function cardTaps(popups: Popups) {
  const actions = useOrderActions()

  const buttons: Record<CardButton, Tap> = {
    拍前提醒: ({ num: orderNum }) => appRouter.push('shootingRemind', { page: 3, onum: orderNum }),
    修改看片时间: tracked('修改看片时间', actions.changeViewing),
    修改看片: debounced(tracked('修改看片', actions.bookViewing)),
    付款帮助: tracked('付款帮助', ({ storeType }) =>
      appRouter.push('paymentHelp', { name: '付款帮助', storeType }),
    ),
    门店导航: tracked('门店导航', order =>
      openMap({ name: order.storeName, address: order.storeAddress, location: order.storeLocation.join() }),
    ),
    取消订单: tracked('取消订单', actions.cancel),
    去付款: pay,
    晒照片() {
      trackOnPage('to_publish_click', '发布vu')
      return appRouter.push('communityPublish', { from_page_name: PAGE_NAME })
    },
    评价: unlessFamily(({ id }) =>
      openOutside(encodeURI(`${settings.mobileSite}evaluate/index/${id}?from=order&blockReturn=true`)),
    ),
    发布故事: () => showJumpMiniPop(),
    查看我的故事: () => showJumpMiniPop(),
    订单评价(order) {
      if (!isFamily(order)) return appRouter.push('snIndex', { onum: order.num })
      trackOnPage('button_click', '订单评价')
      showJumpMiniPop()
    },
    下载成片: unlessFamily(
      tracked('下载成片', ({ num: orderNum, goldStore }) =>
        appRouter.push('orderPhoto', { onum: orderNum, isGold: goldStore, name: '下载成片' }),
      ),
    ),
    在线看片: tracked('在线看片', viewOnline),
    预约看片: debounced(tracked('预约看片', actions.bookViewing)),
    // not debounced, so that the button waits for the answer
    选择看片方式: tracked('预约看片', popups.chooseFamilyViewing),
  }

  const links: Record<StageLink, Tap> = {
    提货码({ id }) {
      // remove the code of another order
      useOrders().retailTakeInfo = {}
      return appRouter.push('birthGift', { type: 'birth', orderId: id })
    },
    填写职场魅力: ({ id, storeType }) =>
      appRouter.push('workplaceCharm', { orderId: id, brand: moduleOf(storeType) }),
    选择动作: ({ num: orderNum }) => appRouter.push('selectClothes', { onum: orderNum }),
    查看动作: ({ num: orderNum }) =>
      appRouter.push('clothesPreview', { onum: orderNum, activeIndex: 0, pageFrom: 'orderList' }),
    去使用汀朵兽: explainTindra,
    送你汀朵兽优惠: () =>
      openOutside(withQuery(settings.tindraCouponPage, { code: settings.tindraCouponCode })),
  }

  const rows: Record<MenuRow, Tap> = {
    contact: ({ storePhone, showGlobalPhone }) => callStore({ phone: storePhone, showGlobalPhone }),
    advice: popups.showAdvice,
    question: order => isFamily(order) || appRouter.push('questions'),
    modify: actions.changeShootTime,
    retailTake: actions.takeRetail,
    refund: actions.refund,
    delete: actions.remove,
    cancel: actions.cancelViewing,
  }

  function openActivity(activity: ActivityInfo) {
    const { popTip = '', jumpUrl, jumpAppid } = activity
    trackActivity(activity)
    if (activity.isContentAlert) void confirm({ content: popTip, confirmText: '确定', showCancel: false })
    if (activity.isImgAlert) return popups.showActivity(activity)
    const jumpLinkType = activity.isRedirect ? 'h5' : activity.isMiniAppRedirect ? 'mini_program' : ''
    openContent({ jumpType: jumpUrl ? 'url' : 'null', jumpLinkType, jumpAppid, jumpContent: jumpUrl })
  }

  return { buttons, links, rows, openActivity }
}
