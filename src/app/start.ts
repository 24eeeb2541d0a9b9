import { onAndroid } from '@/core/host'
import { upgradePatch } from '@/core/upgrade'
import { useCart } from '@/studio/cart/store'
import { firstLocation } from '@/studio/city/located'
import { getLocation } from '@/studio/city/position'
import { LocationState, type Position } from '@/studio/city/records'
import { useCity } from '@/studio/city/store'
import { useCommunity } from '@/studio/community/store'
import { useDiscountRules } from '@/studio/discount/store'
import { useHome } from '@/studio/home/store'
import { askAgainAfterWechat, silentLogin } from '@/studio/login/login'
import { useStores } from '@/studio/store/store'
import { useUser } from '@/studio/user/store'

/** A part of the start that may fail alone: the customer has seen why. */
const quietly = (work: Promise<unknown>) => work.catch(() => {})

/** What the app does at every start, beside showing its first page. */
export async function initAppData(hasTokenInLink: boolean) {
  void quietly(useHome().getSystemThemeConfig())

  if (onAndroid) {
    // Android would ask for the permission at once; the city page does so when it is needed
    const city = useCity()
    city.locationState = LocationState.ERROR
    await quietly(city.fetchAllCity())
    firstLocation.end({ location: '', code: '', name: '' })
    await tryAutoLogin(hasTokenInLink)
  } else {
    const position = await getLocation()
    await Promise.all([tryAutoLogin(hasTokenInLink), getUserLocation(position)])
  }
  await quietly(useCart().getShopCartTotalCount())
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
  await quietly(city.autoLocate(position))
  const { code } = city.currentCity()
  if (code) {
    await Promise.all([
      quietly(useDiscountRules().getCityDiscountRules(code)),
      quietly(useStores().getCurrentCityStores({ cityCode: code })),
    ])
  }
  const { lng, lat } = position
  firstLocation.end({ location: lng && `${lng},${lat}`, code: '', name: '' })
}

/** Each time the customer comes back to the app. */
export function refreshAppData() {
  void quietly(useCommunity().getContentEnvConfig())
  void quietly(useUser().getProtocolVersion())
  void upgradePatch()
}
