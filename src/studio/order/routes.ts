import { openAddress } from '@/core/address'
import { appRouter } from '@/core/navigation/appRouter'
import { unlessLeft } from '@/core/navigation/presence'
import { confirm, toast, withLoading } from '@/core/notices'
import { settings } from '@/core/settings'
import { showJumpMiniPop } from '../links/showJumpMiniPop'
import { useReservation } from '../reservation/store'
import { judgeReservationTime } from './api'
import type { Order } from './records'
import type { MoveRoute, RefundRoute } from './rules'
import { useOrders } from './store'

// The action for each route that `rules.ts` returns.

type Actions<Route extends string> = Record<Route, (order: Order) => unknown>

/** Prepares the booking pages to change the order's time. Campaign orders may be limited to weekdays. */
export async function prepareTimeChange(order: Order) {
  const { activityId } = order.extend
  const onlyWorkDay = !!activityId && !(await unlessLeft(judgeReservationTime({ activity_id: activityId })))
  useReservation().setOrderDataToReserveOrder({ ...order, onlyWorkDay }, { purpose: 'shoot', modify: true })
}

export const NO_MOVES_LEFT = '您修改预约已超出限制，请联系客服或门店进行修改～'

const MOVES: Actions<MoveRoute> = {
  meituan: () => showJumpMiniPop('mt_reserve'),
  familyLimit: () => toast(NO_MOVES_LEFT),
  familyToday: () => toast('拍摄当天不支持修改预约，请联系客服或门店～'),
  familyPast: () => toast('订单已超过预约时间请联系客服或门店修改～'),
  family: () => showJumpMiniPop(),
  async reserveTime(order) {
    await withLoading('加载中', () => prepareTimeChange(order))
    const { num: orderNum, isLimitBuy, storeType: brand } = order
    await appRouter.push('reserveTime', { orderNo: orderNum, isLimitBuy, brand, isModify: true })
  },
}

export const followMove = async (order: Order, route: MoveRoute) => void (await MOVES[route](order))

async function offerCall(text: string, phone: string, confirmText = '拨打电话') {
  if (await confirm({ content: text + phone, confirmText })) openAddress(`tel:${phone}`)
}

const RETAKE = '重拍订单退款请联系门店: '
const NO_REFUND = '当前订单不可退款，详情可咨询客服'

const REFUNDS: Actions<RefundRoute> = {
  meituan: () => showJumpMiniPop('mt_refund'),
  familyToday: () => toast('拍摄当天不支持退款，请联系客服或门店～'),
  familyPast: () => toast('该订单已超过预约时间请联系客服或门店进行退款～'),
  family: () => showJumpMiniPop(),
  async shootDay({ storePhone }) {
    const answer = await confirm({
      content: '拍摄当天退款需扣除15%手续费，且无法为您进行自动退款，如需继续退款，请联系门店或小青禾操作。',
      confirmText: '联系小青禾',
      cancelText: '联系门店',
      cancelColor: 'var(--accent-ink)',
      maskClosable: true,
    })
    if (answer) await appRouter.push('customerService')
    if (answer === false) openAddress(`tel:${storePhone || settings.hotline}`)
  },
  retake: ({ storePhone }) => offerCall(RETAKE, storePhone || settings.hotline),
  hotline: () => offerCall(NO_REFUND, settings.hotline),
  retakeHotline: () => offerCall(RETAKE, settings.hotline, '确认'),
  shootHotline: () => offerCall(NO_REFUND, settings.hotline, '确认'),
  refund: ({ num: orderNum }) => appRouter.push('refund', { onum: orderNum }),
  retailRefundList: ({ num: orderNum }) => appRouter.push('retailRefundList', { onum: orderNum }),
}

export const followRefund = async (order: Order, route: RefundRoute) => void (await REFUNDS[route](order))

/** Loads and shows the code for goods in a store. */
export async function showPickUpCode(orderNum: string, goodsOrderNum: string) {
  await unlessLeft(
    withLoading('', () => useOrders().getRetailTakeCode({ orderNum, retailOrderNo: goodsOrderNum })),
  )
  await appRouter.push('birthGift', { type: 'retail', orderId: 0, onum: orderNum, ronum: goodsOrderNum })
}
