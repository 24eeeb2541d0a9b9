import { sensors } from '@/core/analytics'

export const trackIcon = (area: string, title: string, { id = 0, rank = 0 } = {}) =>
  sensors.track('member_bannerClick', {
    banner_area_type: 'icon',
    banner_area_name: area,
    banner_id: id,
    banner_title: title,
    banner_rank: rank,
  })
