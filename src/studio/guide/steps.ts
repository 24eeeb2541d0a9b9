import { rpx } from '@/ui/rpx'

interface GuidePicture {
  file: string
  alt: string
  width: number
  top?: string
  bottom?: string
  left?: string
  right?: string
}

interface GuideStep {
  pictures: GuidePicture[]
  buttonTop: number
  /** On the last step's button. */
  confirmText?: string
}

const centred = (width: number) => rpx((750 - width) / 2)

/** The pages that show one. */
export type GuideType = 'community' | 'service'

export const guides: Record<GuideType, GuideStep[]> = {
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
        { file: 'service_step_1_1', alt: '按主题找答案', width: 670, top: rpx(244), left: centred(670) },
        { file: 'service_step_1_2', alt: '大家常问的问题', width: 699, top: rpx(620), left: rpx(18) },
      ],
      buttonTop: 100,
    },
  ],
}
