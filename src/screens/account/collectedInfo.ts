interface Category {
  key: string
  title: string
  /** Each kind of information, and its use. */
  list: { key: string; value: string }[]
}

const PROFILE = '维护个人信息，完善网络身份标识'
const PROFILE_AND_PUSH = `${PROFILE}，提供个性化推送`

/** The personal information that the app collects. */
export const COLLECTED_INFO: Category[] = [
  {
    key: 'info',
    title: '用户基本信息',
    list: [
      { key: '手机号码', value: '使用手机号进行注册或登录' },
      { key: '邮箱', value: '当用户发起开票，使用邮箱发送相关用户发票内容' },
      { key: '头像', value: PROFILE },
      { key: '昵称', value: PROFILE },
      { key: '性别', value: PROFILE_AND_PUSH },
      { key: '职业', value: PROFILE_AND_PUSH },
      { key: '产品偏好', value: PROFILE_AND_PUSH },
      { key: '主要用途', value: PROFILE_AND_PUSH },
    ],
  },
  {
    key: 'use',
    title: '用户使用过程信息',
    list: [
      {
        key: '订单记录',
        value: '客服与售后服务及争议环节处理；提供用户所购买的商品或服务；个性化推荐',
      },
      { key: '加购信息', value: '提供购物车服务；个性化推荐' },
    ],
  },
  {
    key: 'location',
    title: '位置信息',
    list: [
      {
        key: '设备所在位置想关系（您授权的GPS位置信息）',
        value: '用户启动APP时，为您展示当前位置附近可拍摄门店，提升用户使用体验',
      },
    ],
  },
  {
    key: 'device',
    title: '设备信息',
    list: [
      { key: '设备型号', value: '对相应的界面进行适配以适应您的设备型号' },
      { key: '操作系统', value: '对相应的界面进行适配以适应您的操作系统' },
      { key: '应用程序版本', value: '对相应的界面进行适配以适应您的应用程序版本' },
    ],
  },
]
