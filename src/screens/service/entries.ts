import { appRouter } from '@/core/navigation/appRouter'
import type { GuessedQuestion } from '@/studio/faq/api'
import type { IconName } from '@/ui/icons/names'

/** A tile or button on the customer service page. */
export interface Entry {
  name: string
  subTitle?: string
  open: () => unknown
}

interface Box {
  title: string
  icon: IconName
  /** Its name in analytics, if different from the title. */
  areaName?: string
  entries: Entry[]
}

export const TILES: (Entry & { icon: IconName })[] = [
  { name: '预约拍摄', icon: 'rights-upgrade', open: () => appRouter.push('home') },
  { name: '门店信息', icon: 'mendianxinxi', open: () => appRouter.push('storeList') },
  { name: '会员权益', icon: 'huiyuanquanyi', open: () => appRouter.push('csMemberBenefits') },
  { name: '意见反馈', icon: 'tousujianyi', open: () => appRouter.push('feedbackTransit') },
]

const orderList = (type: string, title: string) => () =>
  appRouter.push('customerServiceOrderList', { type, title })
const topic = (type: string) => () => appRouter.push('customerServiceDetail', { type })

export const boxesWith = (guessed: GuessedQuestion[]): Box[] => [
  {
    title: '自助办理',
    icon: 'zizhubanli',
    entries: [
      { name: '修改时间', open: orderList('appoint', '修改预约') },
      { name: '修改门店', open: orderList('appoint', '修改预约') },
      { name: '下载照片', open: () => appRouter.push('album') },
      { name: '裁剪照片', open: () => appRouter.push('cutPhotoSelectPhoto') },
      { name: '退款', open: orderList('refund', '退款列表') },
      { name: '开发票', open: () => appRouter.push('invoiceTabs') },
    ],
  },
  {
    title: '修片服务',
    icon: 'jingxiudipian1',
    entries: [{ name: '照片调整', subTitle: '青禾映订单照片', open: topic('aboutPhotoCut') }],
  },
  {
    title: '猜你想问',
    icon: 'caininxiangwen',
    areaName: '猜你喜欢',
    entries: guessed.map(({ mainTitle, question }) => ({ name: mainTitle, open: topic(question) })),
  },
]
