import { isRefunded, type Order } from './records'
import {
  hasGoodsLeft,
  hasGoodsToPay,
  hasShootDayCome,
  isClosed,
  isFamily,
  isMusic,
  isPayable,
  offersRefund,
} from './rules'
import type { OperateType, OrderState } from './vocabulary'

// Buttons, links and menu rows of an order card, each table in the order of the screen.

type Offers<Name extends string> = Record<Name, (order: Order) => unknown>

const offered = <Name extends string>(offers: Offers<Name>, order: Order) =>
  (Object.keys(offers) as Name[]).filter(name => offers[name](order))

const waitsForShoot = ({ state }: Order) => state === 'wait_shooting'
const waitsForViewing = ({ pendingState }: Order) => pendingState === 'wait_looking'
const viewsOnline = ({ pendingState }: Order) => pendingState === 'picture_online'
const inTrial = ({ lookPhotoOnlineInfo }: Order) => lookPhotoOnlineInfo.hitLookPhotoGray
const isViewingBooked = ({ lookPhotoAppointment }: Order) => !!lookPhotoAppointment.appointmentInfo

/** Before this date, stores booked the viewings. */
const VIEWINGS_SINCE = '2020-06-01 00:00:00'

const expectsViewing = (order: Order) =>
  waitsForViewing(order) && isViewingBooked(order) && order.createdAt > VIEWINGS_SINCE
const canChangeViewing = (order: Order) => expectsViewing(order) && !isFamily(order)

const BUTTONS = {
  拍前提醒: waitsForShoot,
  修改看片时间: order => canChangeViewing(order) && !inTrial(order),
  修改看片: order => canChangeViewing(order) && inTrial(order),
  付款帮助: isPayable,
  门店导航: order =>
    waitsForViewing(order)
      ? expectsViewing(order)
      : viewsOnline(order) || ['wait_shooting', 'refunding', 'working'].includes(order.state),
  取消订单: order => isPayable(order) && !order.isRetakeOrder,
  去付款: order => isPayable(order) || hasGoodsToPay(order),
  晒照片: order => order.isShare && !isFamily(order),
  评价: order => order.isShowSatisfactionEvaluation,
  发布故事: order => order.isShare && isFamily(order),
  查看我的故事: order => order.shareOrderId && isFamily(order),
  订单评价: order => order.orderSn?.needSubmit,
  下载成片: order => order.state === 'finished' && order.productInfo.some(line => !line.hasRetakeProduct),
  在线看片: viewsOnline,
  预约看片: order => waitsForViewing(order) && !isViewingBooked(order) && !isFamily(order),
  选择看片方式: order => waitsForViewing(order) && !isViewingBooked(order) && isFamily(order),
} satisfies Offers<string>

export type CardButton = keyof typeof BUTTONS
export const cardButtons = (order: Order) => offered<CardButton>(BUTTONS, order)

const WITHOUT_PHOTOS: OrderState[] = ['submitted', 'closed', 'closed_by_refund', 'canceled', 'refunding']

const hasGiftCode = (order: Order) => order.birthGiftStatus === 'exchanged' && !isRefunded(order)

const LINKS = {
  提货码: hasGiftCode,
  填写职场魅力: order => waitsForShoot(order) && order.hasCharmWorkplaceProduct,
  选择动作: order => waitsForShoot(order) && Number(order.selectPosesStatus) === 1,
  查看动作: order => waitsForShoot(order) && Number(order.selectPosesStatus) === 2,
  去使用汀朵兽: order => order.tindraShou && !WITHOUT_PHOTOS.includes(order.state),
  送你汀朵兽优惠: order => order.isShowShowPicPreferential && order.state !== 'canceled' && !isClosed(order),
} satisfies Offers<string>

export type StageLink = keyof typeof LINKS
export const stageLinks = (order: Order) => offered<StageLink>(LINKS, order)

/** The state for the menu: a shoot counts as begun on its day, and cancelled orders as closed. */
function menuState(order: Order, now: number): OrderState {
  if (waitsForShoot(order) && !isFamily(order) && hasShootDayCome(order, now)) return 'working'
  return order.state === 'canceled' ? 'closed' : order.state
}

const isIn = ({ state }: Order, ...states: OrderState[]) => states.includes(state)

const ROWS = {
  contact: order =>
    isIn(order, 'submitted', 'wait_shooting', 'working', 'refunding') || canChangeViewing(order),
  advice: order => waitsForShoot(order) && isFamily(order),
  question: () => true,
  modify: order =>
    waitsForShoot(order) && (isFamily(order) || (order.canContinueModify && !order.isRetakeOrder)),
  retailTake: order => order.isRetailTake,
  refund: order => offersRefund(order) && isIn(order, 'wait_shooting', 'working', 'closed_by_refund'),
  delete: order => (order.state === 'finished' || isClosed(order)) && !hasGoodsLeft(order),
  cancel: canChangeViewing,
} satisfies Partial<Offers<OperateType>>

export type MenuRow = keyof typeof ROWS
export const menuRows = (order: Order, now: number) =>
  offered<MenuRow>(ROWS, { ...order, state: menuState(order, now) })

const hasMusic = ({ productInfo }: Order) => productInfo.some(isMusic)

/** What the customer can still do with a finished order, apart from its photos. */
const CLAIMS = {
  饰品提货: hasMusic,
  兑换黑胶VIP: hasMusic,
  领取生日礼遇: hasGiftCode,
  开具发票: order => order.invoiceAble,
} satisfies Offers<string>

export const claimsOf = (order: Order) => (order.state === 'finished' ? offered(CLAIMS, order) : [])
