import { openAddress, tokenFor } from '@/core/address'
import { settings } from '@/core/settings'

/** Names of mini programs on the URL-scheme page. */
export type MiniProgramName =
  | 'zeva_app'
  | 'dorve_wx_app'
  | 'family_app'
  | 'dorve_mini_program'
  | 'crm_app'
  | 'show_pic'
  | 'picture_online'
  | 'retail_wx_app'

export const miniProgramLink = (name: MiniProgramName, path = '', query = '') =>
  `${settings.urlSchemePage}?appName=${name}&path=${encodeURIComponent(path)}&query=${encodeURIComponent(query)}`

/** Opens a mini program with the customer logged in. */
export const openMiniProgram = (name: MiniProgramName, path = '', query = '') =>
  openAddress(
    miniProgramLink(name, path, `${query && `${query}&`}x_stream_id=${tokenFor(settings.urlSchemePage)}`),
  )

const ids = settings.miniProgramIds

/** Links to the start pages, by app id. */
const START_PAGES: Record<string, string> = {
  [ids.ZEVA]: miniProgramLink('zeva_app', '/pages/index/index'),
  [ids.FAMILY]: miniProgramLink('family_app', '/pages/home/index'),
  [ids.TINDRASHOU]: miniProgramLink('show_pic', '/pages/product-page/home/home'),
  [ids.DORVEK]: miniProgramLink('dorve_mini_program', '/pages/index/home'),
  [ids.JILAN]: miniProgramLink('retail_wx_app', '/pages/main/index/index'),
  [ids.PICTURE_ONLINE]: miniProgramLink('picture_online', '/pages/watch-record/search/index'),
  [ids.YOUZAN]: settings.youzanLink,
  [ids.DORVEK_STUDIO]: settings.dorvekStudioLink,
}

export const startPageOf = (miniProgramId = '') => START_PAGES[miniProgramId]
