/** Pages of the mini program for viewing photos online. */
export const PICTURE_ONLINE_PATH = {
  CHAT: '/pictureOnlineWxV3/pages/chat/index',
  TAKE_PHOTO: '/pages/cabinet/index',
  SIZE_SELECT: '/pictureOnlineWxV3/pages/crop-module/size-select/index',
}

// What customers choose there.

/** @unused */
export const APPOINTMENT_TYPE = {
  NO_APPOINTMENT: 0,
  STORE_APPOINTMENT: 1,
  ONLINE_APPOINTMENT: 2,
  PROGRESSING: 3,
  FINISHED: 4,
} as const

export const LOOK_PHOTO_TYPE = { OFF_LINE: 'OFF_LINE', ON_LINE: 'ON_LINE' } as const

/** @unused */
// prettier-ignore
export const LOOK_PHOTO_TYPE_LIST = {
  [LOOK_PHOTO_TYPE.OFF_LINE]: { icon: '/order/new-appointment_icon1.png', title: '到店看片', text: '需提前预约到店看片时间，并按时到达门店。', jump: 'toStoreAppointment' },
  [LOOK_PHOTO_TYPE.ON_LINE]: { icon: '/order/new-appointment_icon2.png', title: '在线看片', text: '在线提出修图建议，看片师会尽快为您修改。', jump: 'toOnlineLookPhoto' },
}

/** How prints are delivered. A "chartlet" is a sticker. */
export const TAKE_PHOTO_TYPE = {
  NOT_CONF: 1,
  ONLY_CUT_NOT: 2,
  ONLY_CUT_STAFF: 3,
  ONLY_CUT_AI: 4,
  ONLY_CHARTLET_NOT: 5,
  ONLY_CHARTLET_YES: 6,
  CHARTLET_CUT_NOT: 7,
  CHARTLET_CUT_YES: 8,
} as const

/** Edits that the photos still need. */
export const REPAIR_TYPE = { NOT_CONF: 0, ONLY_CHARTLET: 1, ONLY_CUT: 2, CHARTLET_CUT: 3 } as const

const icon = (number: number) => `/order/new-appointment_repair_icon${number}.png`
const next = (step: string, pause = '，') =>
  `您的照片已确认完成${pause}即将跳转至青禾映·在线看片服务进行【${step}】`
const TAKE = { confirmContent: next('照片取片'), jump: 'toOnlineTakePhoto' }

// prettier-ignore
export const REPAIR_LIST = {
  [REPAIR_TYPE.ONLY_CHARTLET]: [
    { type: TAKE_PHOTO_TYPE.ONLY_CHARTLET_YES, icon: icon(5), title: '需要贴图', desc: '给看片师留言，我们将尽快为您进行贴图', confirmContent: next('照片贴图', ''), jump: 'toOnlineLookPhoto' },
    { type: TAKE_PHOTO_TYPE.ONLY_CHARTLET_NOT, icon: icon(3), title: '无需贴图', desc: '没有贴图需求', ...TAKE },
  ],
  [REPAIR_TYPE.ONLY_CUT]: [
    { type: TAKE_PHOTO_TYPE.ONLY_CUT_AI, icon: icon(1), title: '自动裁剪', desc: '无需等待，根据选择的尺寸需求自动进行裁剪', confirmContent: next('照片裁剪'), jump: 'toOnlineSelectSize' },
    { type: TAKE_PHOTO_TYPE.ONLY_CUT_STAFF, icon: icon(2), title: '看片师裁剪', desc: '给看片师留言，我们将尽快为您进行裁剪', confirmContent: next('照片裁剪'), jump: 'toOnlineLookPhoto' },
    { type: TAKE_PHOTO_TYPE.ONLY_CUT_NOT, icon: icon(3), title: '无需裁剪', desc: '没有尺寸要求', ...TAKE },
  ],
  [REPAIR_TYPE.CHARTLET_CUT]: [
    { type: TAKE_PHOTO_TYPE.CHARTLET_CUT_YES, icon: icon(4), title: '需要尺寸裁剪/贴图', desc: '给看片师留言，我们将尽快为您剪裁&贴图', confirmContent: next('照片尺寸裁剪/贴图'), jump: 'toOnlineLookPhoto' },
    { type: TAKE_PHOTO_TYPE.CHARTLET_CUT_NOT, icon: icon(3), title: '无需尺寸裁剪/贴图', desc: '没有尺寸裁剪和贴图需求', ...TAKE },
  ],
}

/** @unused */
// prettier-ignore
export const REPAIR_INFO = {
  [REPAIR_TYPE.NOT_CONF]: { type: TAKE_PHOTO_TYPE.NOT_CONF, ...TAKE },
  [REPAIR_TYPE.ONLY_CHARTLET]: { title: '照片贴图提示', desc: '您的照片有需要贴图的可以选择以下方式', list: REPAIR_LIST[REPAIR_TYPE.ONLY_CHARTLET] },
  [REPAIR_TYPE.ONLY_CUT]: { title: '裁剪提示', desc: '您的照片有需要裁剪的可以选择以下方式', list: REPAIR_LIST[REPAIR_TYPE.ONLY_CUT] },
  [REPAIR_TYPE.CHARTLET_CUT]: { title: '尺寸裁剪/贴图提示', desc: '您的照片有需要裁剪&贴图的可以选择已下方式', list: REPAIR_LIST[REPAIR_TYPE.CHARTLET_CUT] },
}
