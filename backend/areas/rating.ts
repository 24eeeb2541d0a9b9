import type { Call, Replies } from '../reply'
import { orderOf } from './ownOrders'

const NPS = '/appointment_platform/question/nps'
const SKUS = '/appointment_platform/order_sales_sku/order_sales_sku'

const confirmService = (call: Call) => (orderOf(call).serviceConfirmed = true)

export const rating: Replies = {
  [`GET ${NPS}/status`]: call => !!orderOf(call).rated,
  [`GET ${NPS}/get_nps_question`]: () => ({ questions: [], staff: [] }),
  [`POST ${NPS}/create_nps`]: call => {
    // the rating sheet also confirms the service
    Object.assign(orderOf(call), { rated: true, serviceConfirmed: true })
  },
  'GET /appointment_platform/order/order/order_hit_gray_rule_detail': call => {
    const { delivery, serviceConfirmed } = orderOf(call)
    return {
      hitGrayRuleType: !!delivery?.shortForm,
      hitGrayRuleActionType: delivery?.shortForm === 'ask' && !serviceConfirmed,
    }
  },

  [`GET ${SKUS}/get_need_complete_sku_list`]: call => {
    const { serviceConfirmed, lines } = orderOf(call)
    return serviceConfirmed ? [] : lines.map(({ skuId }) => ({ skuId }))
  },
  [`POST ${SKUS}/set_service_completed`]: confirmService,
  'POST /appointment_platform/order/order/confirm_service_completed': confirmService,
  'POST /bsc-support/order/serviceCompleted/isConfirm': call => !!orderOf(call).serviceConfirmed,
  'POST /bsc-support/order/serviceCompleted/confirm': confirmService,
}
