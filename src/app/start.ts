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

/** What the app does at every start, beside showing its first page. */
export async function initAppData(hasTokenInLink: boolean) {
  // at once: a page whose call is refused for an old token waits for this
  void session.renew(tryAutoLogin(hasTokenInLink))

  // the first screen has the plain skin, and the city of the last visit
  await afterDrawing()
  useHome().getSystemThemeConfig().catch(ignoreApiError)
  void touchConfig()
  findCity().catch(ignoreApiError)
}

/** A page opened with a token in its link logs in with that one. */
async function tryAutoLogin(hasTokenInLink: boolean) {
  if (hasTokenInLink) return
  const user = useUser()
  user.autoLogining = true
  const worked = await silentLogin().catch(ignoreApiError)
  user.autoLogining = false
  if (worked !== false) return
  // what the first page asks for a customer of the last visit is no reason to open the login page over it
  session.end()
  askAgainAfterWechat()
}

/** The app goes on in the city of the last visit, and moves when the phone says that the customer is elsewhere. */
async function findCity() {
  const city = useCity()
  city.fetchAllCity().catch(ignoreApiError)
  const cityInUse = () => import('@/screens/city/cityInUse')
  if (city.currentCity().code) void keepTrying(async () => (await cityInUse()).refreshCity())

  // Android would ask for the permission at once; the city page does so when it is needed
  if (onAndroid) return void (city.locationState = LocationState.ERROR)
  await consentGiven
  const located = await city.autoLocate()
  if (located) await keepTrying(async () => (await cityInUse()).moveToLocated(located))
}
