import type { StaffRuleReply } from '../../src/studio/reservation/staffRule'
import { DAY, timeText } from './times'

/** The login token in employees' links, for 林小满. */
export const STAFF_LINK_TOKEN = 'staff-link-1'

/** Bookings that an employee has prepared: one for weekdays only, one with a product off sale. */
export function staffRules(now = Date.now()): StaffRuleReply[] {
  const rule = (id: number, skuId: number, title: string, more: { hidden?: boolean; days?: string }) => ({
    rule_id: id,
    city_id: 330100000,
    available_store_ids: [101, 102, 103, 104],
    store_info: { id: 102, type: 'blue' as const },
    reservation_time: more.days ?? 'any_day',
    product_group_id: Math.floor(skuId / 100),
    buy_product_info: [{ id: skuId, title, people_num: 1, num: 1, c_hidden: !!more.hidden, services: [] }],
    discount_rule_detail: {
      id: 900 + id,
      discountRuleId: 900 + id,
      name: '专属预约立减 50 元',
      decrease: 50,
      discountStartTime: timeText(now - DAY),
      discountEndTime: timeText(now + 90 * DAY),
    },
    order_extend: { activity_id: 700 + id, activity_member_parent_id: 0, activity_type: 'limited_time_buy' },
  })
  return [rule(1, 100401, '职业形象照', { days: 'work_day' }), rule(2, 100502, '毕业照', { hidden: true })]
}
