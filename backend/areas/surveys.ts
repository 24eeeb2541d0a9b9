import type { Evaluation, LabelMap, SurveyQuestion } from '../../src/studio/survey/records'
import { QUESTIONNAIRE, TICKET_LABELS } from '../data/surveys'
import { DAY, timeText } from '../data/times'
import { type Call, customerOf, Refusal, type Replies } from '../reply'
import { orderOf } from './ownOrders'

const SN = '/appointment_platform/question/sn'
const TICKETS = '/zeva_product/extend/zhichi'

/** The questionnaire after a shoot, and the rating of a complaint. */
export const surveys: Replies = {
  [`GET ${SN}/status`]: call => call.chain.inbox.questionnaires.has(finishedOrderOf(call).orderNo),
  [`GET ${SN}/questions`]: (call): SurveyQuestion[] => finishedOrderOf(call) && QUESTIONNAIRE,
  [`POST ${SN}/create`]: call => {
    const order = finishedOrderOf(call)
    const { questionnaires } = call.chain.inbox
    if (questionnaires.has(order.orderNo)) throw new Refusal('这个订单的问卷已经提交过了')
    questionnaires.set(order.orderNo, call.data.answers)
    order.asksSurvey = false
    customerOf(call).coupons.unshift({
      couponId: 600_000 + order.orderId,
      name: '问卷答谢券',
      discount: 10,
      bindAt: timeText(Date.now()),
      stopUsage: timeText(Date.now() + 90 * DAY),
    })
    return true
  },

  [`GET ${TICKETS}/get_satisfaction_level_labels`]: (): LabelMap => TICKET_LABELS,
  [`POST ${TICKETS}/add_ticket_evaluation`]: ({ chain, data }) =>
    chain.inbox.ticketRatings.push(data as Evaluation) > 0,
}

function finishedOrderOf(call: Call) {
  const order = orderOf(call)
  if (order.status !== 'finished') throw new Refusal('订单完成后才能填写问卷')
  return order
}
