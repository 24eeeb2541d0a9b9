import type { PopupReply, ResourceReply } from '../../src/studio/home/records'

/** 孕妇写真, whose form asks for the week of pregnancy. */
export const PREGNANCY_PRODUCT = 1010

const tip = (resourceId: number, resourceName: string, more: Partial<ResourceReply>): ResourceReply => ({
  resourceId,
  resourceName,
  resourceType: 'order_confirmation_tips',
  resourceImg: '',
  resourceSort: resourceId,
  ...more,
})

export const ORDER_TIPS = [
  tip(1, '建议自带一件合身的衬衫，门店也备有西装。', { productIds: [100401, 100402, 100403] }),
  tip(2, '想带宠物或自己的道具，请先和门店说一声。', {
    productIds: [100801, 100802],
    resourceScene: 'call_store_phone',
  }),
  tip(3, '套餐里的产品需要在同一天拍完。', { packageIds: [7011, 7012, 7021] }),
]

export const RISK_NOTICE: PopupReply = {
  popupId: 1,
  popupName: '账号异常提醒',
  popupImg: '',
  popupScene: 'orderPay',
  jump: { content: '您的账号近期为多人代下订单。会员权益仅限本人使用，请勿转售。', url: '/official/' },
}
