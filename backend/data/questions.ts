import type { Question } from '../../src/studio/faq/api'

export const QUESTIONS: (Question & { content: string })[] = [
  {
    _id: 'change',
    category: 'category_hot',
    title: '预约的时间可以改吗？',
    content: '可以。拍摄之前，在订单里选择新的时间或门店就好。',
  },
  {
    _id: 'refund',
    category: 'category_hot',
    title: '不想拍了，可以退款吗？',
    content: '拍摄前 24 小时以上全额退款，之后收取 20% 的手续费。',
  },
  {
    _id: 'clothes',
    category: 'category_other',
    title: '需要自己带衣服吗？',
    content: '门店备有服装，也欢迎带上自己喜欢的。',
  },
]
