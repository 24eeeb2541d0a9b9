import { afterDrawing } from '@/core/afterDrawing'
import { ignoreApiError } from '@/core/apiError'
import { onAndroid } from '@/core/host'
import { useCart } from '@/studio/cart/store'
import { firstLocation } from '@/studio/city/located'
import { getLocation } from '@/studio/city/position'
import { LocationState, type Position } from '@/studio/city/records'
import { useCity } from '@/studio/city/store'
import { useHome } from '@/studio/home/store'
import { askAgainAfterWechat, silentLogin } from '@/studio/login/login'
import { touchConfig } from '@/studio/marketing/configuration'
import { useUser } from '@/studio/user/store'

/** What the app does at every start, beside showing its first page. */
export async function initAppData(hasTokenInLink: boolean) {
  // at once: a page whose call is refused for an old token waits for this
  const login = tryAutoLogin(hasTokenInLink)

  // the first screen has the plain skin, and the city of the last visit
  await afterDrawing()
  useHome().getSystemThemeConfig().catch(ignoreApiError)
  void touchConfig()
  if (onAndroid) {
    // Android would ask for the permission at once; the city page does so when it is needed
    const city = useCity()
    city.locationState = LocationState.ERROR
    await city.fetchAllCity().catch(ignoreApiError)
    firstLocation.end({ location: '', code: '', name: '' })
  } else {
    await getUserLocation(await getLocation())
  }
  await login
  await useCart().getShopCartTotalCount().catch(ignoreApiError)
}

/** A page opened with a token in its link logs in with that one. */
async function tryAutoLogin(hasTokenInLink: boolean) {
  if (hasTokenInLink) return
  const user = useUser()
  user.autoLogining = true
  user.showLoginTip = !(await silentLogin())
  user.autoLogining = false
  if (user.showLoginTip) askAgainAfterWechat()
}

/** The customer's city, with its stores and discounts. */
async function getUserLocation(position: Position) {
  const city = useCity()
  await city.autoLocate(position).catch(ignoreApiError)
  const { code } = city.currentCity()
  if (code) await import('./lateStart').then(late => late.loadCity(code)).catch(ignoreApiError)
  const { lng, lat } = position
  firstLocation.end({ location: lng && `${lng},${lat}`, code: '', name: '' })
}
