import { sensors } from '@/core/analytics'

/** A tap on one of the tab's icons. */
export const trackIcon = (area: string, title: string, { id = 0, rank = 0 } = {}) =>
  sensors.track('member_bannerClick', {
    banner_area_type: 'icon',
    banner_area_name: area,
    banner_id: id,
    banner_title: title,
    banner_rank: rank,
  })
