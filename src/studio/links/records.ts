/** The action of a configured picture or button. */
export interface Action {
  type: ActionType
  content?: string
  id?: string
}

type ActionType =
  | 'jump_h5'
  | 'jump_app_page'
  | 'jump_alipay_app_origin_page'
  | 'jump_wechat_live'
  | 'popup_image'
  | 'close_page'
  | 'jump_outside_app_page'
  | 'popup_toast_content'

/** The target of a content card. */
export interface Jump {
  jumpType: string
  jumpContent?: string
  jumpLinkType?: string
  jumpAppid?: string
  brand?: string
}
