import { afterDrawing } from '@/core/afterDrawing'
import { ignoreApiError } from '@/core/apiError'
import { consentGiven } from '@/core/consent'
import { onAndroid } from '@/core/host'
import { keepTrying } from '@/core/keepTrying'
import { session } from '@/core/session'
import { LocationState } from '@/studio/city/records'
import { useCity } from '@/studio/city/store'
import { useHome } from '@/studio/home/store'
import { askAgainAfterWechat, silentLogin } from '@/studio/login/login'
import { touchConfig } from '@/studio/marketing/configuration'
import { useUser } from '@/studio/user/store'

/** Start-up work of the app, besides the first page. */
export async function initAppData(hasTokenInLink: boolean) {
  // first, since calls with an expired token wait for it
  void session.renew(tryAutoLogin(hasTokenInLink))

  // the first screen uses the default skin and the last city
  await afterDrawing()
  useHome().getSystemThemeConfig().catch(ignoreApiError)
  void touchConfig()
  findCity().catch(ignoreApiError)
}

/** Does nothing when the first page logs in with the token of its link. */
async function tryAutoLogin(hasTokenInLink: boolean) {
  if (hasTokenInLink) return
  const user = useUser()
  user.autoLogining = true
  const worked = await silentLogin().catch(ignoreApiError)
  user.autoLogining = false
  if (worked !== false) return
  // so that refused calls for the last customer do not open the login page
  session.end()
  askAgainAfterWechat()
}

/** Starts with the last city, and changes to the located one. */
async function findCity() {
  const city = useCity()
  city.fetchAllCity().catch(ignoreApiError)
  const changeCity = () => import('@/screens/city/changeCity')
  if (city.currentCity().code) void keepTrying(async () => (await changeCity()).refreshCity())

  // Android would ask for the permission at once, so the city page does it when needed
  if (onAndroid) return void (city.locationState = LocationState.ERROR)
  await consentGiven
  const located = await city.autoLocate()
  if (located) await keepTrying(async () => (await changeCity()).moveToLocated(located))
}
