import { beforeEach, expect, it, vi } from 'vitest'
import { notices } from '@/core/notices'
import { openQuestion } from './openQuestion'

const REFUSAL = { success: false, error_msg: '稍后再试' }
const replies: Record<string, unknown> = {}
vi.stubGlobal('fetch', async (url: string) => {
  const call = Object.keys(replies).find(name => url.includes(name))
  return Response.json(call ? replies[call] : { success: true })
})
beforeEach(() => void (notices.toast = null))

it.each([
  {
    rule: { hitGrayRuleType: true, hitGrayRuleActionType: true },
    outcome: 'shortRating',
    message: undefined,
  },
  { rule: { hitGrayRuleType: true }, outcome: '稍后再试', message: '稍后再试' },
  { rule: {}, outcome: '稍后再试', message: '稍后再试' },
])('with the rule $rule, two refused questions lead to $outcome', async ({ rule, outcome, message }) => {
  Object.assign(replies, {
    order_hit_gray_rule_detail: { success: true, msg: rule },
    'nps/status': REFUSAL,
    get_need_complete_sku_list: REFUSAL,
  })
  expect(await openQuestion('QH1').catch((failure: Error) => failure.message)).toBe(outcome)
  expect(notices.toast?.text).toBe(message)
})
