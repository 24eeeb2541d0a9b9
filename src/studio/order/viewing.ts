import { openAddress } from '@/core/address'
import { appRouter } from '@/core/navigation/appRouter'
import { unlessLeft } from '@/core/navigation/presence'
import { confirm, toast } from '@/core/notices'
import { tellFailure } from '@/core/tellFailure'
import { now } from '@/core/time'
import { openMiniProgram } from '../links/miniPrograms'
import { isTooLateToView } from './lookPhoto'
import type { Order } from './records'

// Also used by the home tab, so keep its imports light.

/** The store of the viewing; default: that of the shoot. */
export const viewingStore = (order: Order) => order.lookPhotoAppointment.appointmentInfo ?? order

/** Customers of the trial group use the mini program. */
export const bookViewing = ({ num: orderNum, lookPhotoOnlineInfo }: Order) =>
  lookPhotoOnlineInfo.hitLookPhotoGray
    ? openMiniProgram('zeva_app', '/pagesA/lookPhoto/newAppointment/index', `onum=${orderNum}`)
    : void appRouter.push('lookPhotoAppointment', { onum: orderNum })

export function confirmViewing({ lookPhotoAppointment }: Order, verb: '修改' | '取消') {
  const time = lookPhotoAppointment.appointmentInfo?.startTime ?? ''
  const content = `确认${verb}${time}门店看片预约`
  return confirm({ title: `${verb}看片预约`, content, highlight: time, confirmText: '确定' })
}

interface Options {
  /** The button that calls the store about a large order. */
  dialText?: string
  /** Refuse when the photos have waited too long. */
  expires?: boolean
  /** Confirm before opening the booking page. */
  asks?: boolean
}

export async function changeViewing(order: Order, { dialText = '拨打电话', expires, asks }: Options = {}) {
  if (order.isBigOrder) {
    const { storePhone } = viewingStore(order)
    const content = `您的订单照片张数较多，请致电门店修改，电话:${storePhone}`
    if (await confirm({ content, confirmText: dialText, maskClosable: !asks }))
      openAddress(`tel:${storePhone}`)
    return
  }
  if (expires && isTooLateToView(order.lookPhotoAppointment, now()))
    return toast('订单已服务完成，如需重返看片请联系门店～')
  if (asks && !(await confirmViewing(order, '修改'))) return

  const { useReservation } = await unlessLeft(import('../reservation/store').catch(tellFailure))
  useReservation().setOrderDataToReserveOrder(order, { purpose: 'lookPhoto', modify: true })
  await appRouter.push('reservation')
}
