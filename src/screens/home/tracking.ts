import { type Properties, sensors } from '@/core/analytics'

export const trackModuleClick = (properties: Properties) =>
  sensors.track('home_moduleClick', {
    module_id: 0,
    module_title: '',
    brand_name: '',
    page_url: '',
    test_flag: '',
    content_id: '',
    cur_spm: '',
    ...properties,
  })
