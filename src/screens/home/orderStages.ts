import { appRouter } from '@/core/navigation/appRouter'
import { isGoldLine } from '@/studio/brands/records'
import type { HomeOrder } from '@/studio/order/records'
import { useOrders } from '@/studio/order/store'
import { bookViewing, changeViewing, viewingStore } from '@/studio/order/viewing'
import { type HomeOrderStage, TABS } from '@/studio/order/vocabulary'

export interface Stage {
  /** The next step as text; every second part is highlighted. */
  hint?: (order: HomeOrder) => string[]
  /** Opens the page for the next step. */
  open?: (order: HomeOrder) => unknown
}

const queue = ({ pendingSort }: HomeOrder) =>
  pendingSort ? ['您前方还有', String(pendingSort), '个订单'] : []

/** Date and time of the viewing: "12月28日", "10:30". */
function viewing({ orderInfo }: HomeOrder) {
  const start = orderInfo.lookPhotoAppointment.appointmentInfo?.startTime ?? ''
  const [, month, day, time] = start.split(/[- ]/)
  return { day: start && `${month}月${day}日`, time: time ?? '' }
}

const toViewing = ({ orderInfo }: HomeOrder) =>
  appRouter.push('waitShooting', { page: 2, onum: orderInfo.num })
const toReminder = ({ orderInfo }: HomeOrder) =>
  appRouter.push('shootingRemind', { page: 1, onum: orderInfo.num })
const toMakeUp = ({ orderInfo }: HomeOrder) =>
  appRouter.push('chooseClothes', { onum: orderInfo.num, mark: 0 })

/** Texts and links of the order card by stage. The card itself shows the time to pay. */
export const ORDER_STAGES: Record<HomeOrderStage, Stage> = {
  submitted: {
    // only shown for orders from a store's counter
    hint: () => ['请在门店完成支付'],
    open: ({ orderInfo: { isPc, num: orderNum } }) =>
      isPc ? appRouter.push('orderList') : appRouter.push('repayment', { onum: orderNum }),
  },
  wait_shooting: { hint: () => ['您有一个待拍摄订单哦'], open: toReminder },
  wait_shooting_sign: {
    hint: ({ orderInfo }) => ['请在', orderInfo.reserveTime.slice(11, 16), '前到店签到'],
    open: toReminder,
  },
  wait_make_up: { hint: queue, open: toMakeUp },
  make_up: { open: toMakeUp },
  wait_photography: { hint: queue, open: toPoses },
  repair_photo: { open: () => appRouter.push('photoDealing') },
  finish_repair_photo: { hint: () => ['立即前往预约看片'], open: ({ orderInfo }) => bookViewing(orderInfo) },
  wait_looking: { hint: order => ['请在', viewing(order).day, '到店看片'], open: toViewing },
  look_photo_reserve: { hint: order => ['请在', viewing(order).time, '前到店看片'], open: toViewing },
  wait_look_photo: { hint: queue },
  over_look_photo: {
    hint: () => ['请重新预约看片时间'],
    open: ({ orderInfo }) => changeViewing(orderInfo, { expires: true }),
  },
  picture_online: {
    hint: ({ orderInfo }) => [orderInfo.lookPhotoOnlineInfo.onlineLookPhotoNoticeText],
    open: toOrdersInProgress,
  },
  finished: {
    hint: () => ['立即下载成片'],
    open({ orderInfo }) {
      const orders = useOrders()
      // so that the page need not load the order before its photos
      orders.orderMap[orderInfo.num] = orders.withButtons(orderInfo)
      return appRouter.push('orderPhoto', {
        onum: orderInfo.num,
        isGold: isGoldLine(viewingStore(orderInfo).storeType),
      })
    },
  },
}

function toPoses({ orderInfo: { num: orderNum, selectPosesStatus } }: HomeOrder) {
  return Number(selectPosesStatus) === 2
    ? appRouter.push('clothesPreview', { onum: orderNum, activeIndex: 0, pageFrom: 'posesPreview' })
    : appRouter.push('chooseClothes', { onum: orderNum, mark: 1 })
}

function toOrdersInProgress() {
  useOrders().currentTab = TABS.findIndex(({ status }) => status === 'process')
  return appRouter.push('orderList')
}
