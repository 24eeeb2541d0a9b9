import { hostOf, isOwnHost, isSameHost, isWebAddress, openAddress, tokenFor, withQuery } from '@/core/address'
import { sensors } from '@/core/analytics'
import { decodeOldLink, linkedAddress } from '@/core/decode'
import { openInHost } from '@/core/miniProgramHost'
import { type Instead, launchQuery, type Redirect } from '@/core/navigation/appRouter'
import { topPage } from '@/core/navigation/stack'
import type { Destination } from '@/core/navigation/table'
import { confirmHost, withLoading } from '@/core/notices'
import { settings } from '@/core/settings'
import { storage } from '@/core/storage'
import { useCity } from '@/studio/city/store'
import { needsLoginPages } from '@/studio/login/login'
import { useAuth } from '@/studio/login/store'
import { loginByLink } from '@/studio/login/useLinkLogin'
import { useUser } from '@/studio/user/store'
import type { AppRoute } from './pages'

/** Decides whether a page can open, or what happens instead. */
export async function guard(to: Destination<AppRoute>): Promise<Redirect | Instead | void> {
  const { route, params, address } = to
  const auth = useAuth()

  // a new login starts with new options
  if (route?.name === 'welcome') auth.loginOptions.isSetOptions = false

  // when no answer comes, the page opens and shows a retry
  if (route?.auth && !useUser().isLoggedIn && (await needsLoginPages())) {
    // mini programs log their customer in with the link
    await withLoading('登录中', () => loginByLink(launchQuery))
    if (!useUser().isLoggedIn) {
      auth.rejectRouter = address
      return { name: 'welcome' }
    }
  }

  if (route?.isOldTheme) {
    storage.set('themeOldUrl', decodeOldLink(address).split('#')[0])
    return { name: 'hookTheme' }
  }
  if (route?.movedTo) return { name: route.movedTo, params }
  if (route?.goOrderList) return { name: 'orderList' }

  const city = useCity()
  if (route?.needCity && !city.currentCity().code) {
    city.cityBackPage = { name: route.name, query: { ...launchQuery, ...params } }
    return { name: 'city', params: { untilLocated: true } }
  }

  if (params.backMiniApp) return () => openInHostingMiniProgram(to)
  if (route?.name === 'webview') {
    const url = linkedAddress(String(params.url ?? ''))
    // a link with `redirectPath` stays in the app: the web page opens another page
    if (url && !params.redirectPath && !url.includes('redirectPath=')) return () => void openOutside(url)
  }
}

function openInHostingMiniProgram({ row, params }: Destination) {
  const { backMiniApp: _, ...rest } = params
  const query = String(new URLSearchParams(Object.entries(rest).map(([key, value]) => [key, String(value)])))
  const isTab = !!row.tab
  void openInHost(isTab || !query ? row.page : `${row.page}?${query}`, isTab)
}

/** Opens another site, with the city and the login token if its host may get them. */
async function openOutside(address: string) {
  // links to mini programs are opened by `studio/links/miniPrograms.ts`
  if (address.includes('wxUrlScheme')) return
  // without a page yet, the address comes from a link that anybody can have made
  const isFromLink = !topPage() && isWebAddress(address) && !isOwnHost(address)
  if (isFromLink && !(await confirmHost(hostOf(address)!))) return
  if (address.includes('theme.html'))
    return openAddress(withQuery(address, { distinctID: sensors.getAnonymousID() }))
  const token = tokenFor(address)
  if ([settings.studioSite, settings.mobileSite].some(site => isSameHost(address, site)))
    return openAddress(withQuery(address, { cityId: useCity().userCity.code, x_stream_id: token }))
  openAddress(withQuery(address, { x_stream_id: token }))
}
