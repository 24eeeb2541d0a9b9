/** The order services' values. They are sent exactly as written here. */

/** "submitted": created but unpaid; "working": from the day of the shoot on. */
export type OrderState =
  | 'no_submit'
  | 'submitted'
  | 'wait_shooting'
  | 'working'
  | 'finished'
  | 'refunding'
  | 'closed_by_refund'
  | 'closed_by_turn_out'
  | 'closed'
  | 'canceled'

export const ORDER_STATE_TEXTS: Partial<Record<OrderState, string>> = {
  closed_by_refund: '退款',
  closed: '已关闭',
  submitted: '未付款',
  wait_shooting: '等待拍摄',
  working: '当日拍摄',
  finished: '已完成',
  closed_by_turn_out: '转门店',
  refunding: '退款中',
}

/** The progress of an order from the store's queue to the finished photos. */
export const PENDING_STATE_TEXTS = {
  signed_in_queue: '排队签到中',
  wait_make_up: '等待化妆',
  make_up: '化妆中',
  wait_photography: '等待摄影',
  photography: '摄影中',
  select_photo: '摄影选片中',
  repair_photo: '修图中',
  wait_review_audit: '修图中',
  review_auditing: '修图中',
  wait_looking: '待看片确认',
  picture_online: '在线看片中',
  wait_look_photo: '看片排队中',
  looking_photo: '看片中',
  finish_look_photo: '看片完成',
}
export type PendingState = keyof typeof PENDING_STATE_TEXTS

/** The lists of the orders tab. */
export const TABS = [
  { status: 'total', name: '全部' },
  { status: 'wait', name: '待拍摄' },
  { status: 'process', name: '进行中' },
  { status: 'complete', name: '已完成' },
  { status: 'close', name: '已关闭' },
] as const
export type TabStatus = (typeof TABS)[number]['status']

/** The menu of an order. */
export const OPERATE_TYPE_TXT = {
  contact: '联系电话',
  question: '其它问题',
  modify: '修改预约',
  refund: '订单退款',
  delete: '删除订单',
  cancel: '取消看片预约',
  help: '付款帮助',
  share: '去晒单',
  advice: '拍摄建议',
  retailTake: '零售提货',
}
export type OperateType = keyof typeof OPERATE_TYPE_TXT

/** The stages of the current order on the home page. */
export const HOME_USE_ORDER_STATUS_DIC = {
  submitted: '等待支付',
  wait_shooting: '等待拍摄',
  wait_shooting_sign: '待签到',
  wait_make_up: '等待化妆',
  make_up: '化妆中',
  wait_photography: '等待摄影',
  repair_photo: '修图中',
  finish_repair_photo: '修图完成',
  wait_looking: '待前往门店看片',
  look_photo_reserve: '待看片签到',
  wait_look_photo: '看片排队中',
  over_look_photo: '看片已过号',
  picture_online: '在线看片中',
  finished: '去评价',
}
export type HomeOrderStage = keyof typeof HOME_USE_ORDER_STATUS_DIC

/** Sales channels; "meituan…" are outside platforms. */
export type OrderChannel =
  | 'meituan_online'
  | 'meituan_bms'
  | 'meituan_store'
  | 'wechat'
  | 'wx_mini_program'
  | 'alipay_mini_program'
  | 'douyin'
  | 'xhs'

/** A store's order for a group. It cannot be refunded in the app. */
export const ORDER_TYPE_STORE_GROUP = 'store_group'

/** Where an order was created. */
export type OrderPlatform =
  'wx_mini_program' | 'alipay_mini_program' | 'douyin' | 'xhs' | 'wechat' | 'wx_live'

/** 1: a campaign of customer service. */
export enum OrderSource {
  DEFAULT = 0,
  CRM = 1,
  OTHER = 2,
}

/** States of goods orders. */
export type RetailState =
  | 'no_submit'
  | 'submitted'
  | 'paid'
  | 'canceled'
  | 'close'
  | 'closed_by_refund'
  | 'transporting'
  | 'finished'
  | 'refunding'
  | 'closed'
  | 'after_sale_closed'
  | 'finance_closed'

/**
 * For lists of goods orders. "success" is a completed refund.
 * @unused
 */
export const RETAIL_STATE_TEXTS = {
  no_submit: '未付款',
  submitted: '未付款',
  paid: '已付款',
  canceled: '已取消',
  close: '已关闭',
  success: '已退款',
  finished: '已收货',
}

export const RETAIL_REFUND_TEXTS = {
  finished: '已完成',
  paid: '申请退款',
  closed: '已关闭',
  after_sale_closed: '已关闭',
  finance_closed: '已关闭',
  refunding: '退款中',
  pending: '',
  part_refund: '',
}

/** Customized goods are sent by post, standard ones wait in the store. */
export type RetailSkuType = 'standard' | 'customized'

export type BirthGiftState = 'none' | 'waiting' | 'exchanged'

/** Kinds of orders that can be paid. Group orders are paid at once or in two parts. */
export type PayOrderType =
  | 'order'
  | 'gift_card_order'
  | 'retail_order'
  | 'offline_order'
  | 'group_order_d'
  | 'group_order_b'
  | 'group_order_f'

/** Ways to pay, in the payment service's spelling. */
export type PayType = 'PaymaxWechat' | 'PaymaxAlipay' | 'PaymaxWXApp' | 'PaymaxAlipayMiniApp' | 'Douyin'

export type GroupPayState =
  | 'no_pay'
  | 'down_payment_pass'
  | 'down_payment_check'
  | 'balance_payment_pass'
  | 'balance_payment_check'
  | 'full_payment_pass'
  | 'full_payment_check'

/** States of a music membership that was sold with a shoot. */
export type MusicExchangeState = 'wait_exchange' | 'exchanging' | 'exchanged' | 'exchange_failed'

/** The questions of the rating. */
export const RATING_TEXTS = {
  main: '总体体验',
  reception: '前台',
  dresser: '化妆师',
  photographer: '摄影师',
  retoucher: '看片师',
  retoucherCommunication: '看片沟通体验',
  retoucherResponse: '看片响应速度',
  photoSatisfaction: '照片满意度',
  styleConsultant: '造型顾问',
}
/** Lower ratings open the detailed questions. */
export const BEST_RATING = 5

/**
 * Questions about the staff for the back end's surveys. The app's own rating uses `RATING_TEXTS`.
 * @unused
 */
export const STAFF_TEXTS = {
  qt: '前台',
  hzs: '造型顾问',
  sys: '摄影师',
  kps: '看片师',
  photoSatisfaction: '照片满意度',
}
