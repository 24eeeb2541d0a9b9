import { type Properties, sensors } from '@/core/analytics'
import { useCity } from '@/studio/city/store'

/** A selection in the catalogue, by the customer or automatic. */
export const trackChoice = (area: '品牌' | '人数' | '筛选' | '标签', title = '', more: Properties = {}) =>
  sensors.track('prdmarksClick', {
    marks_area_name: area,
    marks_title: title,
    second_marks_title: '',
    is_default: false,
    city: useCity().cityText(),
    ...more,
  })
