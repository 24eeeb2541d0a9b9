import { afterDrawing } from '@/core/afterDrawing'
import { ignoreApiError } from '@/core/apiError'
import { consentGiven } from '@/core/consent'
import { onAndroid } from '@/core/host'
import { keepTrying } from '@/core/keepTrying'
import { silently } from '@/core/request'
import { session } from '@/core/session'
import { LocationState } from '@/studio/city/records'
import { useCity } from '@/studio/city/store'
import { useHome } from '@/studio/home/store'
import { askAgainAfterWechat, silentLogin } from '@/studio/login/login'
import { touchConfig } from '@/studio/marketing/configuration'
import { useUser } from '@/studio/user/store'

/** Logs in silently, and loads the theme, the marketing configuration and the city. */
export async function initAppData(hasTokenInLink: boolean) {
  // must be first, since calls with an expired token wait for it
  void session.renew(tryAutoLogin(hasTokenInLink))

  // the first screen uses the default skin and the last city
  await afterDrawing()
  silently(useHome().getSystemThemeConfig).catch(ignoreApiError)
  void touchConfig()
  silently(findCity).catch(ignoreApiError)
}

/** Does nothing when the first page logs in with the token of its link. */
async function tryAutoLogin(hasTokenInLink: boolean) {
  if (hasTokenInLink) return
  const user = useUser()
  user.autoLogining = true
  const isLoggedIn = await silentLogin().catch(ignoreApiError)
  user.autoLogining = false
  if (isLoggedIn !== false) return
  // calls of the last customer that are refused must not open the login page
  session.end()
  askAgainAfterWechat()
}

/** Reloads the data of the last city. Changes to the located city, unless the customer has chosen one. */
async function findCity() {
  const city = useCity()
  city.fetchAllCity().catch(ignoreApiError)
  const changeCity = () => import('@/screens/city/changeCity')
  if (city.currentCity().code) void keepTrying(async () => silently((await changeCity()).refreshCity))

  // Android would ask for the permission at once, so the city page does it when needed
  if (onAndroid) return void (city.locationState = LocationState.ERROR)
  await consentGiven
  const located = await city.autoLocate()
  if (located) await keepTrying(async () => (await changeCity()).moveToLocated(located))
}
