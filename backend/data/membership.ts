import { mapValues } from 'es-toolkit'
import type { LevelRule, MemberLevel, RightType } from '../../src/studio/user/records'
import { article, PICTURES, scene, type Setting } from './pictures'

/** What a customer must reach within a year, by level. */
export const LEVEL_RULES: LevelRule[] = [
  { exp: 0, consumeNum: 0 },
  { exp: 1200, consumeNum: 2 },
  { exp: 5000, consumeNum: 4 },
  { exp: 10000, consumeNum: 6 },
]

/** Points per yuan paid for a shoot. */
export const POINTS_PER_YUAN: Record<MemberLevel, number> = { v1: 1, v2: 1, v3: 1.2, v4: 1.5 }

interface Right {
  type: RightType
  name: string
  icon: string
  note: string
  /** The right's value by level. Levels without the right are absent. */
  levels: Partial<Record<MemberLevel, string>>
}

/** Most important first. */
export const RIGHTS: Right[] = [
  {
    type: 'memory_point',
    name: '纪念值',
    icon: 'rights-point',
    note: '每次拍摄都会留下纪念值，可以兑换喜欢的福利。',
    levels: mapValues(POINTS_PER_YUAN, points => `1 元 ${points} 点`),
  },
  {
    type: 'birthday_gift',
    name: '生日礼',
    icon: 'rights-birthday',
    note: '生日前后七天到店拍照，有一份小礼物等你。',
    levels: { v2: '生日相框一个', v3: '生日相框一个', v4: '生日相册一本' },
  },
  {
    type: 'crop',
    name: '改尺寸',
    icon: 'rights-crop',
    note: '拍过的证件照，随时可以改成别的尺寸。',
    levels: { v1: '每年 1 次', v2: '每年 3 次', v3: '不限次数', v4: '不限次数' },
  },
  {
    type: 'retail_gift',
    name: '艺术家礼',
    icon: 'rights-gift',
    note: '每年一份门店礼物，到店领取。',
    levels: { v4: '相框一个' },
  },
  {
    type: 'urgency',
    name: '加急取片',
    icon: 'rights-urgency',
    note: '赶时间的时候，我们先修你的那一张。',
    levels: { v3: '每年 2 次', v4: '每年 4 次' },
  },
  {
    type: 'exclusive_appoint',
    name: '专属预约',
    icon: 'rights-phone',
    note: '热门时段约不上？给我们打个电话。',
    levels: { v4: '电话预约' },
  },
]

/** The gift for birthdays and milestones, collected in a store. */
export const GIFT = {
  productId: 601,
  name: '生日相框',
  size: '六寸',
  money: 59,
  path: article('frame', 'peach/wenxing'),
}

/** The points needed for each milestone. */
export const MILESTONES = [
  { milestoneId: 1, integral: 1000, name: '一千点', description: '谢谢你来过，这个相框送给你' },
  { milestoneId: 2, integral: 5000, name: '五千点', description: '老朋友，有一本手工相册在等你' },
]

export const PROFESSIONS = [
  { professionId: 1, name: '互联网', items: ['产品', '设计', '技术', '运营'] },
  { professionId: 2, name: '教育', items: ['老师', '学生', '研究'] },
  { professionId: 3, name: '医疗', items: ['医生', '护士', '药师'] },
  { professionId: 4, name: '艺术', items: ['音乐', '绘画', '写作', '表演'] },
  { professionId: 5, name: '其他', items: ['自由职业', '全职爸妈', '退休'] },
].map(({ items, ...profession }) => ({
  ...profession,
  items: items.map((name, index) => ({ positionId: profession.professionId * 100 + index + 1, name })),
}))

const preference = (preferenceId: number, name: string, setting: Setting) => ({
  preferenceId,
  name,
  imagePath: PICTURES + scene(setting, 'portrait'),
})

export const PREFERENCES = [
  preference(1, '形象照', 'cool/xiaotang'),
  preference(2, '证件照', 'blue/rong'),
  preference(3, '全家福', 'peach/wan+ying+xue'),
  preference(4, '写真', 'lilac/fei'),
]

export const PURPOSES = ['个人证件', '工作形象', '结婚登记', '签证', '家庭纪念', '个人纪念', '其他'].map(
  (name, index) => ({
    purposeId: index + 1,
    name,
  }),
)
