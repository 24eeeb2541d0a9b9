import { toast } from './notices'
import { getToken } from './session'
import { settings } from './settings'
import { CLIENT_LINKS } from './shell/contract'

// Opens addresses outside the app. Decides which of them can be opened, and which get the login token.

const onThisMachine = (url: URL) => ['localhost', '127.0.0.1', '[::1]'].includes(url.hostname)
const isWeb = (url: URL) => url.protocol === 'https:' || url.protocol === 'http:'

function parse(address: string) {
  try {
    return new URL(address, location.href)
  } catch {
    return null
  }
}

/** True for https, and for http on this machine. */
export function isSecure(address: string) {
  const url = parse(address)
  return url?.protocol === 'https:' || (url?.protocol === 'http:' && onThisMachine(url))
}

/** True for an exact host name from `settings.ownHosts`, over https. */
export const isOwnHost = (address: string) =>
  isSecure(address) && settings.ownHosts.includes(parse(address)!.hostname)

export const hostOf = (address: string) => parse(address)?.host
export const isSameHost = (address: string, site: string) => hostOf(address) === hostOf(site)

/** Only http and https. Use it for frames. */
export function isWebAddress(address: string) {
  const url = address ? parse(address) : null
  return !!url && isWeb(url)
}

const isOwnRoute = (url: URL) => url.href.split('#')[0] === location.href.split('#')[0]
const needsNetwork = (url: URL) => isWeb(url) && !isOwnRoute(url) && !onThisMachine(url)

/**
 * Allows web addresses, pages of the app and links to known apps. Refuses anything that could run as a
 * script.
 */
export function mayOpen(address: string) {
  const url = parse(address)
  return !!url && (isWeb(url) || isOwnRoute(url) || CLIENT_LINKS.includes(url.protocol))
}

/**
 * Opens an address. The shell opens it over the app. In a browser, `replace` removes the current page from
 * the history.
 */
export function openAddress(address: string, { replace = false } = {}) {
  if (!mayOpen(address)) return
  // otherwise the browser's error page would replace the app
  if (needsNetwork(parse(address)!) && !navigator.onLine) return toast('网络开小差了')
  if (replace && !window.$location) location.replace(address)
  else (window.$location ?? location).href = address
}

/** The login token for own hosts and for Alipay's start page; empty for all others. */
export const tokenFor = (address: string) =>
  isOwnHost(address) || address === settings.alipayStartApp ? getToken() : ''

/**
 * Adds query parameters: behind "#/" if the address has one, otherwise before a plain fragment. Leaves out
 * empty values and values that are not text.
 */
export function withQuery(address: string, params: Record<string, unknown>) {
  const query = Object.entries(params)
    .flatMap(([key, value]) =>
      value && typeof value === 'string' ? `${key}=${encodeURIComponent(value)}` : [],
    )
    .join('&')
  if (!query) return address
  const start = address.lastIndexOf('#/') + 1
  const [page] = address.slice(start).split('#')
  const end = start + page.length
  return address.slice(0, end) + (page.includes('?') ? '&' : '?') + query + address.slice(end)
}

/**
 * Host and path of the app.
 * @unused
 */
export const getCurrentURLPath = () => location.host + location.pathname
