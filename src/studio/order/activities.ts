/** A marketing button on an order. A tap opens a dialog or a link. */
export interface ActivityInfo {
  orderId: number
  orderNum: string
  /** Analytics properties as JSON. */
  reportData?: string
  activityType: string
  activityScene?: string
  activityName: string
  buttonTip?: string
  popTip?: string
  floatImg?: string
  popImg?: string
  jumpUrl?: string
  jumpAppid?: string
  isImgAlert: boolean
  isContentAlert: boolean
  isRedirect: boolean
  isMiniAppRedirect: boolean
}

export interface ActivityReply {
  activityType: string
  activityScene?: string
  activityName: string
  reportData?: string
  element: {
    jumpType: 'alert' | 'alertImage' | 'redirect' | 'mini_app_redirect' | 'show'
    content?: string
    img?: string
    jumpContent?: string
    jumpImg?: string
    jumpUrl?: string
    jumpAppid?: string
    confirmButton?: { jumpUrl?: string }
  }
}

export const handleActivityList = (order: {
  orderId: number
  orderNum: string
  marketingActivityList?: ActivityReply[]
}): ActivityInfo[] =>
  (order.marketingActivityList ?? []).map(({ element, ...activity }) => ({
    ...activity,
    orderId: order.orderId,
    orderNum: order.orderNum,
    buttonTip: element.content,
    popTip: element.jumpContent,
    floatImg: element.img,
    popImg: element.jumpImg,
    jumpUrl: element.jumpUrl || element.confirmButton?.jumpUrl,
    jumpAppid: element.jumpAppid,
    isImgAlert: element.jumpType === 'alertImage' || (element.jumpType === 'alert' && !!element.jumpImg),
    isContentAlert: element.jumpType === 'alert' && !!element.jumpContent,
    isRedirect: element.jumpType === 'redirect',
    isMiniAppRedirect: element.jumpType === 'mini_app_redirect',
  }))
