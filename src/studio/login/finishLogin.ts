import { hostOf, isOwnHost, openAddress, tokenFor, withQuery } from '@/core/address'
import { sensors } from '@/core/analytics'
import { ApiError, ignoreApiError } from '@/core/apiError'
import { appRouter } from '@/core/navigation/appRouter'
import { flag, flagOr, text, useParams } from '@/core/navigation/params'
import { presence } from '@/core/navigation/presence'
import { refreshData } from '@/core/navigation/refreshData'
import { onPageShow, topPage } from '@/core/navigation/stack'
import { confirm, toast, toastThen, withLoading } from '@/core/notices'
import { now } from '@/core/time'
import { useUser } from '../user/store'
import { useAuth } from './store'

/**
 * Keeps, for the end of the login, where the opener of a login page wants the customer to go. The first login
 * page on the way decides, the others leave it alone.
 */
export function useDestination() {
  const destination = useParams({ back: flagOr(true), notPass: flag, returnUrl: text })
  onPageShow(() => useAuth().setLoginOptions(destination))
}

/** The ways to log in, in the words of analytics: what the customer reads, and how many login pages lie there. */
const METHODS = {
  一键登录: { success: '本机号码校验通过\n登录成功', pages: 1 },
  验证码: { success: '登录成功', pages: 2 },
  密码: { success: '登录成功', pages: 2 },
}

/** Logs in and takes the customer to where they wanted to go; false when it did not work. */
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
    // the number that the carrier does not know gets an SMS instead
    if (method !== '一键登录') toast(reason || '请重新登录')
    return false
  }
  track(true, '')
  void refreshData.trigger()
  const { success, pages } = METHODS[method]
  const isOther = !!before && before !== useUser().base.id
  // a customer who has gone back to the first login page meanwhile is logged in all the same
  const isAtFirst = !isHere() && topPage()?.routeName === 'welcome'
  if (isHere() || isAtFirst)
    toastThen(success, () => void leaveLogin(isAtFirst ? 1 : pages, isOther), { duration: 1000 })
  return true
}

/** What lies below the login pages belongs to the customer who opened it: another one starts at the home tab. */
function leaveLogin(pages: number, isOther: boolean) {
  const auth = useAuth()
  const { loginOptions, rejectRouter } = auth
  auth.clearLoginOptions()
  auth.rejectRouter = ''

  if (loginOptions.returnUrl) return leaveTo(loginOptions.returnUrl)
  if (!loginOptions.back) return appRouter.push('home')
  if (rejectRouter) return appRouter.open(rejectRouter, { alone: true })
  return isOther ? appRouter.push('home') : appRouter.back(pages)
}

/**
 * Leaves for an address that came with a link: a page of the app or a web page. Whatever else it is, the
 * customer is on the home tab, and finds it there when they come back. Another host than our own could show a
 * copy of the login page that asks for the password once more, so the customer is asked first.
 */
export async function leaveTo(address: string) {
  const route = ownRoute(address)
  if (route) return appRouter.open(route, { alone: true })
  await appRouter.replaceAll('home')
  const host = /^https?:\/\//i.test(address) && hostOf(address)
  if (host && (isOwnHost(address) || (await agreesToLeave(host))))
    openAddress(withQuery(address, { x_stream_id: tokenFor(address), t: String(now()) }))
}

const agreesToLeave = (host: string) =>
  confirm({
    content: `即将离开青禾映，前往\n${host}\n请勿在那里输入青禾映的账号和密码`,
    confirmText: '继续前往',
    cancelText: '留在这里',
  })

/** "#/member/level" or "/member/level", with or without the address of the app before it. */
function ownRoute(address: string) {
  const [app] = location.href.split('#')
  const route = address.startsWith(`${app}#`) ? address.slice(app.length) : address
  return /^#?\/(?!\/)/.test(route) ? route.replace('#', '') : undefined
}
