import type { MedalGroupReply, MedalReply } from '../../src/studio/medal/records'
import type { Customer } from '../data/customers'
import { type Medal, MEDAL_SERIES, type MedalSeries, SINGLE_MEDALS } from '../data/medals'
import { PICTURES } from '../data/pictures'
import { customerOf, Refusal, type Replies } from '../reply'

export const medals: Replies = {
  'GET /appointment_platform/user/medal/list': call => {
    const customer = customerOf(call)
    const onlyLit = call.data.withAllLight === 'true'
    return {
      medalData: medalGroupsOf(customer).map(({ name, medals }, index): MedalGroupReply => ({
        name,
        sort: index + 1,
        status: 'enable',
        medals: medals.filter(({ isLight }) => isLight || !onlyLit),
      })),
      medalNum: Object.keys(customer.medals).length,
    }
  },
  'GET /appointment_platform/user/medal/detail': call => {
    const customer = customerOf(call)
    const id = Number(call.data.parentId || call.data.id)
    const all = [...MEDAL_SERIES.map(series => seriesAsMedal(series, customer)), ...medalsOf(customer)]
    const medal = all.find(({ medalId }) => medalId === id)
    if (!medal) throw new Refusal('没有找到这枚勋章')
    return medal
  },
  'GET /appointment_platform/user/medal/showList': call => {
    const customer = customerOf(call)
    return medalsOf(customer).filter(({ medalId }) => customer.newMedals.includes(medalId))
  },
  'POST /appointment_platform/user/medal/cancelAlert': call => {
    const customer = customerOf(call)
    customer.newMedals = customer.newMedals.filter(id => !call.data.recordIds.includes(recordIdOf(id)))
    return true
  },
}

const recordIdOf = (medalId: number) => 9000 + medalId

const medalGroupsOf = (customer: Customer) => [
  ...MEDAL_SERIES.map(series => ({ name: series.name, medals: stepsOf(series, customer) })),
  { name: '小小纪念', medals: SINGLE_MEDALS.map(medal => toReply(medal, customer)) },
]

const medalsOf = (customer: Customer) => medalGroupsOf(customer).flatMap(({ medals }) => medals)

const stepsOf = ({ medalId, kind, steps }: MedalSeries, customer: Customer) =>
  steps.map((step): MedalReply => ({ ...toReply(step, customer), parentId: medalId, parentType: kind }))

/** The series as one medal, complete once the last step is reached. */
function seriesAsMedal(series: MedalSeries, customer: Customer): MedalReply {
  const children = stepsOf(series, customer)
  const isLight = children.every(step => step.isLight)
  return {
    ...toReply(series, customer),
    type: series.kind,
    isLight,
    receiveTime: isLight
      ? children
          .map(step => step.receiveTime)
          .sort()
          .at(-1)
      : undefined,
    ...(series.kind === 'ladder' && {
      count: customer.consumeNum,
      text: `已完成${customer.consumeNum}次拍摄`,
    }),
    children,
  }
}

const toReply = (
  { medalId, name, description, look, jump, reward }: Medal,
  { medals }: Customer,
): MedalReply => ({
  medalId,
  recordId: recordIdOf(medalId),
  sort: medalId,
  name,
  status: 'enable',
  type: 'single',
  isLight: medalId in medals,
  parentId: 0,
  count: medalId in medals ? 1 : 0,
  receiveTime: medals[medalId],
  content: {
    description,
    medalImg: `${PICTURES}/medal/${look}.png`,
    unlitMedalImg: `${PICTURES}/medal/unlit/${look.split('/')[1]}.png`,
    jump,
    reward,
  },
})
