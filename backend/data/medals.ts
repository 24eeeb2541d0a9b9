import type { MedalJump, MedalReward, MedalType } from '../../src/studio/medal/records'
import type { Enamel } from '../pictures/medals'

export interface Medal {
  medalId: number
  name: string
  description: string
  /** Colour and glyph. */
  look: `${Enamel}/${string}`
  jump?: MedalJump
  reward?: MedalReward
}

export interface MedalSeries extends Medal {
  kind: MedalType
  steps: Medal[]
}

const medal = (
  medalId: number,
  name: string,
  description: string,
  look: Medal['look'],
  jump?: MedalJump,
  reward?: MedalReward,
): Medal => ({ medalId, name, description, look, jump, reward })

const product = (brand: string, prodId: number): MedalJump => ({ type: 'product', prod: { brand, prodId } })
const points = (count: number): MedalReward => ({ type: 'point', count })
const yuanOff = (discount: number): MedalReward => ({
  type: 'coupon',
  couponType: 'decrease_coupon',
  discount,
  count: 1,
})

export const MEDAL_SERIES: MedalSeries[] = [
  {
    ...medal(10, '常来常往', '每来拍一次，就离下一枚近一点。', 'green/camera'),
    kind: 'ladder',
    steps: [
      medal(11, '初次见面', '完成第一次拍摄', 'green/sprout', product('blue', 1001), points(50)),
      medal(12, '老朋友', '完成五次拍摄', 'green/camera', product('blue', 1004), yuanOff(30)),
      medal(
        13,
        '看着你长大',
        '完成十次拍摄',
        'green/tree-deciduous',
        { type: 'none' },
        {
          type: 'coupon',
          couponType: 'discount_coupon',
          discount: 8,
          count: 1,
        },
      ),
    ],
  },
  {
    ...medal(20, '人生相册', '把重要的日子，都留一张。', 'rose/book-heart', {}, points(500)),
    kind: 'composite',
    steps: [
      medal(21, '人都齐了', '拍一张全家福', 'amber/house-heart', { type: 'link', link: '/official/' }),
      medal(22, '我愿意', '拍一张结婚登记照', 'rose/heart', product('blue', 1003)),
      medal(23, '毕业快乐', '拍一张毕业照', 'blue/graduation-cap', product('blue', 1005)),
      medal(24, '走马上任', '拍一张职业形象照', 'blue/briefcase-business', product('blue', 1004)),
      medal(25, '去远方', '拍一张签证照', 'amber/plane', product('blue', 1002), {}),
    ],
  },
  {
    ...medal(
      30,
      '光影三重奏',
      '在青禾映大师拍完三个角色。',
      'violet/drama',
      product('gold', 2001),
      yuanOff(50),
    ),
    kind: 'composite',
    steps: [
      medal(31, '晨光', '拍一次「晨光」角色', 'amber/sunrise', product('gold', 2001)),
      medal(32, '暮色', '拍一次「暮色」角色', 'rose/sunset', product('gold', 2001)),
      medal(33, '星夜', '拍一次「星夜」角色', 'violet/moon-star', { type: 'none' }),
    ],
  },
]

/** Medals without a series. */
export const SINGLE_MEDALS: Medal[] = [
  medal(41, '认识一下', '完善个人信息', 'blue/smile', { type: 'person' }, points(50)),
  medal(42, '开业见证人', '在新店开业当天到店', 'violet/party-popper'),
]
