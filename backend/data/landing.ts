import type { Amount } from '../../src/core/replies'
import type { LandingItemReply, LandingKey } from '../../src/studio/landing/records'
import type { Article } from '../pictures/goods'
import { PICTURES, type Setting } from './pictures'

interface Offer {
  name: string
  setting: Setting
  /** For goods: what the photo is printed on. */
  kind?: Article
  price?: Amount
  text?: string
  /** For gift cards: the topic of the cover. */
  topicId?: number
}

interface Landing {
  banners: { title: string; setting: Setting }[]
  tiles?: { title: string; text: string; setting: Setting }[]
  groups: { name: string; offers: Offer[] }[]
}

/** Landing pages: gifts, goods, the retouching service, services for companies. */
export const LANDINGS: Record<Exclude<LandingKey, 'personal_center'>, Landing> = {
  gift_card: {
    banners: [
      { title: '送一张-好照片~ZEVA 礼品卡', setting: 'blush/shan+fei' },
      { title: '请爸妈-也来坐一坐~写上你想说的话', setting: 'peach/xiaowan+jiaming' },
    ],
    tiles: [
      { title: '当天送达', text: '发到 TA 的微信里', setting: 'lilac/fei' },
      { title: '三年有效', text: '挑个好日子再来拍', setting: 'sunny/cheng' },
    ],
    groups: [
      {
        name: '礼品卡',
        offers: [
          { name: '生日快乐', setting: 'sunny/wenxing', topicId: 1 },
          { name: '给妈妈', setting: 'blush/xiaowan', topicId: 2 },
          { name: '新婚', setting: 'red/wan+hao', topicId: 3 },
          { name: '毕业了', setting: 'film/qing', topicId: 4 },
          { name: '欢迎小朋友', setting: 'peach/dan', topicId: 5 },
          { name: '谢谢你', setting: 'cool/hua', topicId: 6 },
        ],
      },
    ],
  },
  zeva_retail: {
    banners: [{ title: '把照片-带在身边~青禾映周边', setting: 'cool/rong+xing' }],
    groups: [
      {
        name: '相框',
        offers: [
          { name: '胡桃木桌面相框', kind: 'frame', setting: 'taupe/jia', price: 99 },
          { name: '双面亚克力相框', kind: 'block', setting: 'cool/ayin', price: 69 },
          { name: '全家福墙面相框', kind: 'wallFrame', setting: 'peach/wan+ying+xue', price: '259起' },
        ],
      },
      {
        name: '相册',
        offers: [
          { name: '布面成长相册', kind: 'album', setting: 'sunny/dan', price: 199 },
          { name: '十张小册', kind: 'album', setting: 'film/fei+hua', price: 39 },
        ],
      },
      {
        name: '小物',
        offers: [
          { name: '证件照收纳夹', kind: 'wallet', setting: 'blue/rong', price: 19 },
          { name: '头像徽章', kind: 'badge', setting: 'lilac/qian', price: 25 },
          { name: '照片冰箱贴', kind: 'magnet', setting: 'blush/cheng', price: 29 },
        ],
      },
    ],
  },
  show_pic: {
    banners: [{ title: '让照片-再好一点~汀朵兽修图', setting: 'lilac/yi' }],
    groups: [
      {
        name: '修照片',
        offers: [
          { name: '自然精修', setting: 'cool/xiaotang', price: 29, text: '皮肤还是皮肤，只是睡得好了一点。' },
          { name: '合影补人', setting: 'peach/yi+cheng+hao', price: 59, text: '那天没到场的人，也站进来。' },
        ],
      },
      {
        name: '老照片',
        offers: [
          { name: '老照片修复', setting: 'film/wenyu', price: 89, text: '折痕、褪色、缺角，慢慢补回来。' },
        ],
      },
    ],
  },
  zeva_business: {
    banners: [{ title: '一起工作的人-站在一起~企业团体拍摄', setting: 'cool/ling+hao+hua' }],
    groups: [],
  },
}

/** Banners of the profile tab. */
export const PROFILE_BANNERS = [
  {
    title: '送TA礼物',
    subheading: '一张礼品卡',
    imgPath: '/spot/fbd2cd/gift.png',
    jumpValue: '/homeGiveGifts',
  },
  {
    title: '青禾映周边',
    subheading: '把照片带回家',
    imgPath: '/spot/cbf5cb/book-image.png',
    jumpValue: '/homeRetailPage',
  },
].map((banner): LandingItemReply => ({
  ...banner,
  imgOriginalHost: PICTURES,
  jumpType: 'url',
  jumpLinkType: 'h5',
}))

/** A story's category follows from its position in the list. */
export const STORY_CATEGORIES = ['家人', '成长', '我们俩']
