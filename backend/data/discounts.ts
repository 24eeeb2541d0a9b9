import type { StoreType } from '../../src/studio/brands/records'
import type { DiscountRule } from '../../src/studio/discount/records'
import { DAY, timeText } from './times'

interface Discount extends DiscountRule {
  name: string
  storeType: StoreType
  spuIds: number[]
  /** In yuan per product. */
  decrease: number
  workdaysOnly?: boolean
}

export const createDiscounts = (now: number): Discount[] => [
  {
    discountRuleId: 1,
    name: '工作日立减 30 元',
    storeType: 'blue',
    spuIds: [1004],
    decrease: 30,
    workdaysOnly: true,
    discountStartTime: timeText(now - 30 * DAY),
    discountEndTime: timeText(now + 60 * DAY),
  },
  {
    discountRuleId: 2,
    name: '两个人，每人立减 20 元',
    storeType: 'blue',
    spuIds: [1008],
    decrease: 20,
    metadata: { isHeaderDiscount: true, pick_desc: '每位拍摄人已减 20 元' },
    discountStartTime: timeText(now - 10 * DAY),
    discountEndTime: timeText(now + 80 * DAY),
  },
  {
    discountRuleId: 3,
    name: '大师形象月立减 100 元',
    storeType: 'gold',
    spuIds: [2003],
    decrease: 100,
    discountStartTime: timeText(now - 10 * DAY),
    discountEndTime: timeText(now + 20 * DAY),
  },
]
