import { weekday } from '../../src/studio/reservation/days'
import { PICTURES, scene, type Setting } from './pictures'

const icon = (name: string) => `${PICTURES}/app/colorIcon/${name}.png`
const banner = (text: string) => `${PICTURES}/campaign/ribbon/${text}.png`
const description = (setting: Setting, title: string) => PICTURES + scene(setting, 'portrait', title)

/** A small gift for early afternoons on Tuesdays and Saturdays. */
export const TEA_TIME = {
  activityId: 520,
  storeIds: [101, 104],
  times: ['14:00', '14:30', '15:00'],
  isOn: (date: string) => [2, 6].includes(weekday(date)),
  icon: icon('activity-tag2'),
  banner: banner('下午茶时段 · 到店送加印券'),
  description: description('peach/xiaotang', '下午茶时段~约带爱心的时间，到店送加印券'),
  /** How an order with this activity names it. */
  ofOrder: {
    activityType: 'appointment',
    activityScene: 'appointment',
    activityName: '下午茶时段',
    element: { jumpType: 'show' as const, content: '下午茶时段' },
  },
}

export const activityTimes = (storeId: number, date: string) =>
  TEA_TIME.isOn(date) && TEA_TIME.storeIds.includes(storeId) ? TEA_TIME.times : []

/** Every Friday, for one group of the catalogue. It hides all other activities of the day. */
export const PORTRAIT_FRIDAY = {
  category: '写真',
  storeIds: [101, 103],
  isOn: (date: string) => weekday(date) === 5,
  icon: icon('zhongpai'),
  tag: `${PICTURES}/campaign/answer/周五写真日.png`,
  banner: banner('周五写真日 · 多送一张精修'),
  description: description('lilac/hua', '周五写真日~每周五拍写真，多送一张精修'),
}

export const TIPS = {
  restDay: {
    icon: icon('xianshi'),
    title: '周末和节假日',
    content: '到店的顾客较多，请提前 10 分钟到店，成片可能要到第二天才能取。',
  },
  activity: {
    icon: TEA_TIME.icon,
    title: '下午茶时段',
    content: '按时到店签到，就能领到一张加印券。改到其他时间后不再参与。',
  },
}
