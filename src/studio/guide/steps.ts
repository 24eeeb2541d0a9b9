import { rpx } from '@/ui/rpx'

interface GuidePicture {
  file: string
  alt: string
  width: number
  top?: string
  bottom?: string
  left?: string
  right?: string
  paddingTop?: string
  marginTop?: string
}

export interface GuideStep {
  pictures: GuidePicture[]
  /** Default: near the bottom. */
  buttonTop?: number
  /** The button of the last step. */
  confirmText?: string
}

const centred = (width: number) => rpx((750 - width) / 2)

export type GuideType = 'index' | 'profile' | 'allProduct' | 'milestone' | 'community' | 'service'

const guides: Record<GuideType, GuideStep[]> = {
  index: [
    {
      pictures: [
        { file: 'index_step_1_1', alt: '', width: 798, top: rpx(658), left: rpx(-16) },
        { file: 'index_step_1_2', alt: '常用的服务在这里', width: 476, top: rpx(476), left: rpx(116) },
      ],
      buttonTop: 328,
    },
    {
      pictures: [
        { file: 'index_step_2_1', alt: '', width: 108, bottom: rpx(100), right: rpx(40) },
        { file: 'index_step_2_2', alt: '有问题找客服', width: 378, bottom: rpx(360), right: rpx(150) },
        { file: 'index_step_2_3', alt: '选好的在购物车', width: 378, bottom: rpx(190), right: rpx(150) },
      ],
      buttonTop: 540,
    },
  ],
  profile: [
    {
      pictures: [
        { file: 'profile_step_1_1', alt: '', width: 708, top: rpx(640), left: centred(708) },
        { file: 'profile_step_1_2', alt: '你的卡券在这里', width: 485, top: rpx(400), left: rpx(116) },
      ],
      buttonTop: 248,
    },
    {
      pictures: [
        { file: 'profile_step_2_1', alt: '更多服务在这里', width: 435, top: rpx(600), left: rpx(66) },
        { file: 'profile_step_2_2', alt: '', width: 670, top: rpx(860), left: centred(670) },
      ],
      buttonTop: 248,
    },
  ],
  allProduct: [
    {
      pictures: [
        { file: 'allproduct_step_1_1', alt: '', width: 750, top: rpx(88), left: '0' },
        { file: 'allproduct_step_1_2', alt: '在这里切换品牌', width: 465, top: rpx(370), left: rpx(102) },
      ],
      buttonTop: 1000,
    },
    {
      pictures: [
        { file: 'allproduct_step_2_1', alt: '', width: 176, top: rpx(88), paddingTop: rpx(192), left: '0' },
        { file: 'allproduct_step_2_2', alt: '按分类找产品', width: 465, top: rpx(370), left: rpx(186) },
      ],
      buttonTop: 1000,
    },
  ],
  milestone: [
    {
      pictures: [
        { file: 'milestone_step_1_1', alt: '这是你的会员等级', width: 434, top: rpx(32), left: rpx(218) },
        { file: 'milestone_step_1_2', alt: '', width: 188, top: rpx(130), left: rpx(26) },
      ],
    },
    {
      pictures: [
        { file: 'milestone_step_3_1', alt: '每次拍摄都在成长', width: 502, top: rpx(106), left: rpx(218) },
        { file: 'milestone_step_2_2', alt: '', width: 750, top: rpx(294), left: '0' },
      ],
    },
    {
      pictures: [
        { file: 'milestone_step_2_1', alt: '达成后来领取奖励', width: 490, top: rpx(246), left: rpx(218) },
        { file: 'milestone_step_3_2', alt: '', width: 324, top: rpx(424), left: rpx(40) },
      ],
    },
  ],
  community: [
    {
      pictures: [
        { file: 'community_step_1', alt: '这里是大家的照片和故事', width: 584, bottom: '0', right: '0' },
      ],
      buttonTop: 500,
    },
    {
      pictures: [{ file: 'community_step_2', alt: '按话题看照片', width: 750, top: rpx(130), left: '0' }],
      buttonTop: 600,
    },
    {
      pictures: [
        { file: 'community_step_3', alt: '发布你的照片', width: 434, bottom: rpx(248), right: rpx(30) },
      ],
      buttonTop: 400,
    },
    {
      pictures: [
        { file: 'community_step_4', alt: '你发布的照片在这里', width: 515, bottom: rpx(110), right: rpx(30) },
      ],
      buttonTop: 500,
      confirmText: '立即进入vu',
    },
  ],
  service: [
    {
      pictures: [
        { file: 'service_step_1_1', alt: '这些事可以自己办', width: 670, top: rpx(244), left: centred(670) },
        { file: 'service_step_1_2', alt: '大家常问的问题', width: 699, top: rpx(620), left: rpx(18) },
      ],
      buttonTop: 100,
    },
  ],
}

/** The steps of a guide. A navigation bar moves some of their pictures down. */
export function stepsOf(type: GuideType, navBarHeight = 0): GuideStep[] {
  if (!navBarHeight) return guides[type]
  const shift = (index: number) => {
    if (type === 'profile') return { paddingTop: `${navBarHeight / 2}px` }
    if (type === 'milestone') return { marginTop: `${-navBarHeight}px` }
    if (type === 'allProduct' && index === 0) return { top: `${navBarHeight}px` }
  }
  return guides[type].map(step => ({
    ...step,
    pictures: step.pictures.map((picture, index) => ({ ...picture, ...shift(index) })),
  }))
}
