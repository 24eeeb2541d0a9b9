import { type Properties, sensors } from '@/core/analytics'

/** A search or a tap on a result, with the area of the page. */
export const trackSearch = (area: '搜索框' | '历史搜索' | '热门搜索' | '猜你喜欢', properties: Properties) =>
  sensors.track('searchColumClick', {
    banner_area_type: area,
    banner_area_name: area,
    product_id: 0,
    banner_title: '',
    ...properties,
  })
