import type { GuessedQuestion, Question } from '../../src/studio/faq/api'
import { REFUND_RULE } from './refunds'

const { refundChangeTime, refundRate, refundMaxMoney } = REFUND_RULE

const inCategory = (category: string, rows: [_id: string, title: string, content: string][]) =>
  rows.map(([_id, title, content]) => ({ _id, category, title, content }))

export const QUESTIONS: (Question & { content: string })[] = [
  ...inCategory('category_hot', [
    [
      'book',
      '如何预约拍摄？',
      '只要四步：<ol><li>在“全部产品”里选好产品</li><li>选择背景、人数和服务</li><li>选择门店和时间</li><li>提交订单并付款</li></ol>',
    ],
    [
      'change',
      '预约的时间可以改吗？',
      '可以。<b>拍摄日之前</b>，在订单的“更多”里点“修改预约”，选择新的时间或门店就好。\n拍摄当天请直接联系门店。',
    ],
    [
      'refund',
      '不想拍了，可以退款吗？',
      `可以，在订单的“更多”里点“订单退款”。<ul><li>距到店 ${refundChangeTime} 小时以上：<b>全额退款</b></li><li>不足 ${refundChangeTime} 小时：收取 ${refundRate}% 的费用，最高 ${refundMaxMoney} 元</li></ul>详见<a href="#/refundRule">取消和退款规则</a>。`,
    ],
    [
      'download',
      '照片在哪里下载？',
      '订单完成后，在订单上点<b>下载成片</b>。\n拍过的照片都在“我的客服”的“下载照片”里。',
    ],
    ['invoice', '如何开发票？', '在“我的客服”里点<b>开发票</b>，选择订单，填写抬头后提交。'],
  ]),
  ...inCategory('category_other', [
    [
      'unpaid',
      '下单后多久要付款？',
      '请在 <b>30 分钟</b>内付款。\n超时订单会自动关闭，用掉的优惠券和礼品卡余额会退回。',
    ],
    [
      'store',
      '可以换一家门店拍吗？',
      '多数订单可以，在“我的客服”里点“修改门店”。\n个别订单只能在原门店拍摄，页面会有提示。',
    ],
    [
      'clothes',
      '需要自己带衣服吗？',
      '门店备有服装，也欢迎带上自己喜欢的。\n订单上的<b>拍前提醒</b>里有更多建议。',
    ],
    [
      'refund-way',
      '退款会退到哪里？',
      '提交退款时可以选择：<ul><li>原路退回</li><li>退到礼品卡账户</li></ul>用礼品卡支付的部分总是退回礼品卡。',
    ],
    ['meituan', '美团的订单怎么改期或退款？', '在美团购买的订单，请回到<b>美团</b>办理。'],
    [
      'viewing',
      '拍完之后怎么看片？',
      '照片修好后，订单上会出现<b>预约看片</b>，选一个时间到店即可。\n部分订单也可以在线看片。',
    ],
    ['crop', '证件照可以改成别的尺寸吗？', '可以。在“我的客服”里点<b>裁剪照片</b>，选好照片和尺寸就能下载。'],
    ['invoice-title', '发票可以开公司抬头吗？', '可以。请准备好<b>公司名称</b>和<b>税号</b>。'],
    [
      'gift-card',
      '礼品卡怎么用？',
      '先在“我的”里绑定礼品卡。\n提交订单时选择用礼品卡抵扣，不够的部分另行支付。',
    ],
  ]),
  ...inCategory('category_account', [
    [
      'phone',
      '换了手机号怎么办？',
      '在“设置”的账号安全里更换手机号，订单和照片都会保留。\n旧号码收不到短信时，可以提交申诉。',
    ],
  ]),
]

const guessed = (
  question: string,
  mainTitle: string,
  title: string,
  sheets = [question],
): GuessedQuestion => ({
  question,
  mainTitle,
  title,
  images: sheets.map(name => `/customerService/${name}.png`),
})

export const GUESSED_QUESTIONS = [
  guessed(
    'aboutAppointment',
    '如何预约',
    '四步约好一次拍摄',
    [1, 2, 3, 4].map(step => `aboutAppointment_${step}`),
  ),
  guessed('aboutShootingReady', '拍前准备', '拍摄前要准备什么？', [
    'aboutShootingReady_1',
    'aboutShootingReady_2',
  ]),
  guessed('aboutRefund', '退款规则', '退款会扣费用吗？'),
  guessed('aboutDownload', '何时取片', '什么时候能拿到照片？'),
  guessed('aboutCoupon', '优惠券使用', '优惠券怎么用？'),
]
