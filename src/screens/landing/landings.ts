import type { LandingKey } from '@/studio/landing/records'

interface Landing {
  key: LandingKey
  /** Its name in analytics. */
  name: string
  /** The layout of its goods: one list, a list per tab, or all groups below each other. */
  layout: 'list' | 'tabs' | 'groups'
}

/** By route. */
export const LANDINGS: Record<string, Landing> = {
  homeGiveGifts: { key: 'gift_card', name: '礼品卡', layout: 'list' },
  homeRetailPage: { key: 'zeva_retail', name: '零售', layout: 'tabs' },
  homeShowPic: { key: 'show_pic', name: '汀朵兽', layout: 'groups' },
}
