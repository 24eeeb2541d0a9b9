import type { MemberLevel } from '../../src/studio/user/records'
import type { WelfareType } from '../../src/studio/welfare/records'
import type { Coupon } from './coupons'
import { article, scene } from './pictures'

export interface Reward {
  rewardId: number
  group: string
  name: string
  points: number
  /** -1 for unlimited. */
  stock: number
  exchangeCount: number
  kind: WelfareType
  description: string
  path: string
  /** Pictures below the description. */
  pictures?: string[]
  /** The brand line that accepts it. */
  line?: 'blue' | 'gold' | 'family'
  coupon?: Pick<Coupon, 'discount' | 'spuIds'>
  /** A partner whose code the customer gets. */
  partner?: { product: string; link?: string }
  /** Default: all levels. */
  levels?: MemberLevel[]
  isWithdrawn?: boolean
}

/** Days from the exchange on. */
export const VALID_DAYS = 90

const voucher = (backdrop: string, amount: string, words: string) =>
  `/voucher/${backdrop}/${amount}~${words}.png`

export const createRewards = (): Reward[] => [
  {
    rewardId: 501,
    group: '拍照福利',
    name: '形象照 30 元券',
    points: 300,
    stock: -1,
    exchangeCount: 2318,
    kind: 'coupon',
    description: '适用于青禾映各店的形象照，一次使用一张。',
    path: voucher('cool', '¥30', '形象照'),
    line: 'blue',
    coupon: { discount: 30, spuIds: [1004, 1005] },
  },
  {
    rewardId: 505,
    group: '拍照福利',
    name: '大师 100 元券',
    points: 1000,
    stock: 420,
    exchangeCount: 580,
    kind: 'coupon',
    description: '适用于青禾映大师各店，一次使用一张。',
    path: voucher('taupe', '¥100', '青禾映大师'),
    line: 'gold',
    coupon: { discount: 100, spuIds: [2001, 2002] },
  },
  {
    rewardId: 502,
    group: '拍照福利',
    name: '全家福 80 元券',
    points: 800,
    stock: -1,
    exchangeCount: 964,
    kind: 'coupon',
    description: '适用于青禾映家庭各店的全家福，一次使用一张。',
    path: voucher('peach', '¥80', '全家福'),
    line: 'family',
    coupon: { discount: 80, spuIds: [3001, 3002] },
  },
  {
    rewardId: 506,
    group: '拍照福利',
    name: '老朋友 200 元券',
    points: 1200,
    stock: 80,
    exchangeCount: 120,
    kind: 'coupon',
    description: '只留给圈内人和艺术家，青禾映和青禾映大师都可以用。',
    path: voucher('lilac', '¥200', '老朋友专享'),
    coupon: { discount: 200 },
    levels: ['v3', 'v4'],
  },
  {
    rewardId: 503,
    group: '带回家的',
    name: '原木桌面相框',
    points: 200,
    stock: 36,
    exchangeCount: 1264,
    kind: 'entity',
    description: '白蜡木，六寸，可以竖着放，也可以横着放。\n填好地址，七天内寄出。',
    path: article('frame', 'taupe/jia'),
    pictures: [article('frame', 'cool/xiaotang'), article('wallFrame', 'peach/wan+ying+xue')],
  },
  {
    rewardId: 504,
    group: '带回家的',
    name: '布面小相册',
    points: 450,
    stock: 0,
    exchangeCount: 300,
    kind: 'retail',
    description: '可以放四十张小照片，凭提货码到店领取。',
    path: article('album', 'sunny/fei+hua'),
  },
  {
    rewardId: 507,
    group: '带回家的',
    name: '照片冰箱贴',
    points: 150,
    stock: 260,
    exchangeCount: 740,
    kind: 'retail',
    description: '用你拍过的任意一张照片来做，凭提货码到店领取。',
    path: article('magnet', 'blush/cheng'),
  },
  {
    rewardId: 508,
    group: '带回家的',
    name: '全家福墙面相框',
    points: 2600,
    stock: 8,
    exchangeCount: 92,
    kind: 'entity',
    description: '二十寸，附挂钩。\n填好地址，十五天内寄出。',
    path: article('wallFrame', 'peach/wan+ying+xue'),
  },
  {
    rewardId: 509,
    group: '朋友的店',
    name: '巷口咖啡一杯',
    points: 180,
    stock: 500,
    exchangeCount: 1500,
    kind: 'other',
    description: '在巷口咖啡的网店输入券码，任选一杯。',
    path: voucher('sunny', '咖啡', '巷口咖啡'),
    partner: { product: '巷口咖啡', link: '/partner/' },
  },
  {
    rewardId: 510,
    group: '朋友的店',
    name: '南窗花店小花束',
    points: 360,
    stock: 45,
    exchangeCount: 155,
    kind: 'other',
    description: '到南窗花店出示券码，领一束当季的花。',
    path: voucher('blush', '花束', '南窗花店'),
    partner: { product: '南窗花店' },
  },
  {
    rewardId: 511,
    group: '带回家的',
    name: '周年纪念徽章',
    points: 100,
    stock: 12,
    exchangeCount: 988,
    kind: 'entity',
    description: '去年的周年纪念款。',
    path: article('badge', 'lilac/qian'),
    isWithdrawn: true,
  },
]

export const SHOP_BANNERS = [
  { path: scene('sunny/fei+hua', 'banner', '好运市集~用纪念值换点喜欢的'), link: '/crm-v2/' },
  { path: scene('taupe/jia', 'banner', '请你喝一杯~巷口咖啡来做客'), link: '/partner/' },
]
