import type { MedalGroupReply, MedalReply } from '../../src/studio/medal/records'
import type { Customer } from '../data/customers'
import { type Medal, MEDALS, type MedalSeries } from '../data/membership'
import { PICTURES, scene } from '../data/pictures'
import { customerOf, Refusal, type Replies } from '../reply'

/** Medals for what the customer has had photographed. */
export const medals: Replies = {
  'GET /appointment_platform/user/medal/list': call => {
    const customer = customerOf(call)
    return {
      medalData: MEDALS.map((series, index): MedalGroupReply => ({
        name: series.name,
        sort: index + 1,
        status: 'enable',
        medals: series.steps.map(medal => stepOf(series, medal, customer)),
      })),
      medalNum: Object.keys(customer.medals).length,
    }
  },
  'GET /appointment_platform/user/medal/detail': call => {
    const customer = customerOf(call)
    const id = Number(call.data.parentId || call.data.id)
    const medal = MEDALS.flatMap(series => [
      wholeOf(series, customer),
      ...series.steps.map(step => stepOf(series, step, customer)),
    ]).find(({ medalId }) => medalId === id)
    if (!medal) throw new Refusal('没有找到这枚勋章')
    return medal
  },
  'GET /appointment_platform/user/medal/showList': call => {
    const customer = customerOf(call)
    return MEDALS.flatMap(series => series.steps.map(step => stepOf(series, step, customer))).filter(
      ({ medalId }) => customer.newMedals.includes(medalId),
    )
  },
  'POST /appointment_platform/user/medal/cancelAlert': call => {
    const customer = customerOf(call)
    customer.newMedals = customer.newMedals.filter(id => !call.data.recordIds.includes(id))
    return true
  },
}

/** A series with all its steps; it is complete when they are. */
function wholeOf(series: MedalSeries, customer: Customer): MedalReply {
  const children = series.steps.map(step => stepOf(series, step, customer))
  const count = children.filter(({ isLight }) => isLight).length
  return {
    ...toReply(series, customer),
    parentId: 0,
    parentType: '',
    type: series.kind,
    isLight: count === children.length,
    count,
    text: `已点亮 ${count} 枚`,
    children,
  }
}

const stepOf = (series: MedalSeries, medal: Medal, customer: Customer): MedalReply => ({
  ...toReply(medal, customer),
  parentId: series.medalId,
  parentType: series.kind,
})

const toReply = ({ medalId, name, description, setting }: Medal, { medals }: Customer): MedalReply => ({
  medalId,
  // each medal is earned once: its record goes by its own id
  recordId: medalId,
  sort: medalId,
  name,
  status: 'enable',
  type: 'single',
  isLight: medalId in medals,
  parentId: 0,
  parentType: '',
  count: medalId in medals ? 1 : 0,
  receiveTime: medals[medalId] ?? '',
  text: '',
  content: {
    description,
    medalImg: PICTURES + scene(setting, 'avatar'),
    unlitMedalImg: PICTURES + scene(`film/${setting.split('/')[1]}`, 'avatar'),
  },
})
