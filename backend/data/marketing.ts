import type { PageResource, TouchPicture, TouchReply } from '../../src/studio/marketing/records'
import type { Customer } from './customers'
import { PICTURES } from './pictures'
import { DAY } from './times'

/** A marketing touch point: where, when and to whom it shows what. */
export interface Campaign {
  /** Paths of its pages. */
  pages: string[]
  resourceType: PageResource['resourceType']
  events: PageResource['events']
  content: TouchReply
  /** Default: all customers. */
  isFor?: (customer: Customer) => boolean
}

const isInFirstWeek = ({ joinedAt }: Customer) =>
  Date.now() - joinedAt > DAY && Date.now() - joinedAt < 7 * DAY

const image = (kind: 'poster' | 'badge' | 'question' | 'answer' | 'note', subject: string) =>
  `${PICTURES}/campaign/${kind}/${subject}.png`

const report = (plan_id: number, plan_name: string) => ({
  reportData: JSON.stringify({ plan_id, plan_name, test_flag: 'A', point_id: plan_id * 10 }),
})

/** Identifies the marketing buttons of all orders. */
export const ORDER_BUTTONS = 704

export const createCampaigns = (): Campaign[] => [
  {
    pages: ['pages/index/index'],
    resourceType: 'popup',
    events: [
      {
        eventId: 'loginResult',
        eventConditions: [{ key: 'is_success', comparisonOperator: 'eq', values: ['true'] }],
        priority: 1,
      },
    ],
    content: {
      resourceId: 701,
      resourceTemplate: {
        templateId: 'time_down',
        templateContents: [
          {
            value: image('poster', 'cool/xiaotang/第一次来-从这张开始~形象照 · 工作日立减 30 元'),
            action: { type: 'jump_app_page', content: '/prodDetail/blue/1004' },
          },
        ],
      },
      reportInfo: report(71, '新朋友的第一张'),
    },
    isFor: isInFirstWeek,
  },
  {
    pages: ['pagesA/payment/paySuccess/index'],
    resourceType: 'bubble',
    events: [{ eventId: 'page_begin', priority: 1 }],
    content: {
      resourceId: 702,
      delayAutoCloseTime: 15_000,
      resourceTemplate: {
        templateId: 'qa_bubble',
        templateContents: [
          { value: image('question', '这次预约顺利吗？') },
          answer('很顺利', { value: image('note', '太好了，到店见') }),
          answer('有点麻烦', {
            value: image('note', '说给我们听听 ›'),
            action: { type: 'jump_app_page', content: '/feedbackTransit' },
          }),
        ],
      },
      reportInfo: report(72, '预约体验'),
    },
  },
  {
    pages: ['pages/profile/index'],
    resourceType: 'float_window',
    events: [{ eventId: 'page_begin', priority: 1 }],
    content: {
      resourceId: 703,
      displayIndex: 1,
      resourceTemplate: {
        templateContents: [
          {
            value: image('badge', 'xiaotang/晒照片'),
            action: { type: 'jump_app_page', content: '/communityIndex' },
          },
        ],
      },
      reportInfo: report(73, '晒出你的照片'),
    },
  },
]

function answer(text: string, result: TouchPicture): TouchPicture {
  return {
    value: image('answer', text),
    action: { type: 'popup_image', template: { templateContents: [result] } },
  }
}
