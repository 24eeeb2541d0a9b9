import { toast } from './notices'
import { getToken } from './session'
import { settings } from './settings'
import { CLIENT_LINKS } from './shell/contract'

// The one way out of the app. Only this module decides which addresses may be opened, and only it puts the
// login token into one.

const onThisMachine = (url: URL) => ['localhost', '127.0.0.1', '[::1]'].includes(url.hostname)
const isWeb = (url: URL) => url.protocol === 'https:' || url.protocol === 'http:'

function parse(address: string) {
  try {
    return new URL(address, location.href)
  } catch {
    return null
  }
}

/** Nobody on the way can change what comes from there. */
export function isSecure(address: string) {
  const url = parse(address)
  return url?.protocol === 'https:' || (url?.protocol === 'http:' && onThisMachine(url))
}

/** One of the house's own hosts, named exactly, over https. */
export const isOwnHost = (address: string) =>
  isSecure(address) && settings.ownHosts.includes(parse(address)!.hostname)

export const hostOf = (address: string) => parse(address)?.host
export const isSameHost = (address: string, site: string) => hostOf(address) === hostOf(site)

/** http or https, and nothing else: what a frame may show. */
export function isWebAddress(address: string) {
  const url = address ? parse(address) : null
  return !!url && isWeb(url)
}

const isOwnRoute = (url: URL) => url.href.split('#')[0] === location.href.split('#')[0]
const needsNetwork = (url: URL) => isWeb(url) && !isOwnRoute(url) && !onThisMachine(url)

/** A web address, a page of the app or a link to a known client; nothing that could run as a script. */
export function mayOpen(address: string) {
  const url = parse(address)
  return !!url && (isWeb(url) || isOwnRoute(url) || CLIENT_LINKS.includes(url.protocol))
}

/** Leaves for an address, through the shell's second web view where there is one; in a browser, `replace` leaves no way back. */
export function openAddress(address: string, { replace = false } = {}) {
  if (!mayOpen(address)) return
  // the browser would show its error page, and the way back would have to load the app anew
  if (needsNetwork(parse(address)!) && !navigator.onLine) return toast('网络开小差了')
  if (replace && !window.$location) location.replace(address)
  else (window.$location ?? location).href = address
}

/** The login token, for an address whose host may have it, and for the one that starts Alipay. */
export const tokenFor = (address: string) =>
  isOwnHost(address) || address === settings.alipayStartApp ? getToken() : ''

/**
 * Adds parameters to an address, and encodes them. One whose page lives behind "#/" takes them there; a plain
 * fragment stays at the end. Empty values and values that are no text are left out.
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

/** Where the app is, without scheme, query or page. */
export const getCurrentURLPath = () => location.host + location.pathname

/** Undoes the form in which an address travels inside a link to this app. */
export const decodeUrlSymbol = (text: string) =>
  text.replaceAll('!', '?').replaceAll('._~', '&').replaceAll('-._', '#').replaceAll('-.~', '=')
