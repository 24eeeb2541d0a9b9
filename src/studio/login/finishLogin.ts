import { hostOf, isOwnHost, openAddress, tokenFor, withQuery } from '@/core/address'
import { sensors } from '@/core/analytics'
import { ApiError, ignoreApiError } from '@/core/apiError'
import { appRouter } from '@/core/navigation/appRouter'
import { flag, flagOr, text, useParams } from '@/core/navigation/params'
import { presence } from '@/core/navigation/presence'
import { refreshData } from '@/core/navigation/refreshData'
import { onPageShow, topPage } from '@/core/navigation/stack'
import { confirmHost, toast, toastThen, withLoading } from '@/core/notices'
import { now } from '@/core/time'
import { useUser } from '../user/store'
import { useAuth } from './store'

/**
 * Remembers where the customer wanted to go before the login. The first login page sets it, later ones keep
 * it.
 */
export function useDestination() {
  const destination = useParams({ back: flagOr(true), notPass: flag, returnUrl: text })
  onPageShow(() => useAuth().setLoginOptions(destination))
}

/** By the method's name in analytics: the message, and the number of login pages to go back. */
const METHODS = {
  一键登录: { success: '本机号码校验通过\n登录成功', pages: 1 },
  验证码: { success: '登录成功', pages: 2 },
  密码: { success: '登录成功', pages: 2 },
}

/** Logs in and opens the page that the customer wanted. False when the login failed. */
export async function finishLogin(method: keyof typeof METHODS, login: () => Promise<{ id: number }>) {
  const track = (is_success: boolean, fail_reason: string) =>
    sensors.track('loginResult', { register_method: method, is_success, fail_reason })
  const isHere = presence()
  const before = useUser().base.id
  try {
    const user = await withLoading('登录中...', login)
    sensors.login(user.id)
  } catch (failure) {
    ignoreApiError(failure)
    const reason = failure instanceof ApiError ? failure.message : ''
    track(false, reason)
    // if the carrier does not know the number, the page sends an SMS instead
    if (method !== '一键登录') toast(reason || '请重新登录')
    return false
  }
  track(true, '')
  void refreshData.trigger()
  const { success, pages } = METHODS[method]
  const isOther = !!before && before !== useUser().base.id
  // the login has worked although the customer has gone back to the first login page
  const isOnWelcome = !isHere() && topPage()?.routeName === 'welcome'
  if (isHere() || isOnWelcome)
    toastThen(success, () => void leaveLogin(isOnWelcome ? 1 : pages, isOther), { duration: 1000 })
  return true
}

/**
 * Opens the page that needed the login above the home tab, or goes back to the page before the login. After another
 * customer has logged in, it opens the home tab.
 */
export function leaveLogin(pages: number, isOther = false) {
  const auth = useAuth()
  const { loginOptions, rejectRouter } = auth
  auth.clearLoginOptions()
  auth.rejectRouter = ''

  if (loginOptions.returnUrl) return leaveTo(loginOptions.returnUrl)
  if (!loginOptions.back) return appRouter.push('home')
  // in a browser, a page without any below it leads nowhere but out of the app
  if (rejectRouter) return appRouter.open(rejectRouter, { aboveHome: true })
  return isOther ? appRouter.push('home') : appRouter.back(pages)
}

/**
 * Opens the `returnUrl` of a link: a page of the app, or a web page above the home tab. Asks before it opens
 * another host.
 */
export async function leaveTo(address: string) {
  const route = ownRoute(address)
  if (route) return appRouter.open(route, { alone: true })
  await appRouter.replaceAll('home')
  const host = /^https?:\/\//i.test(address) && hostOf(address)
  if (host && (isOwnHost(address) || (await confirmHost(host))))
    openAddress(withQuery(address, { x_stream_id: tokenFor(address), t: String(now()) }))
}

/** Reads "#/member/level" or "/member/level", with or without the app's own address before it. */
function ownRoute(address: string) {
  const [app] = location.href.split('#')
  const route = address.startsWith(`${app}#`) ? address.slice(app.length) : address
  return /^#?\/(?!\/)/.test(route) ? route.replace('#', '') : undefined
}
