import { callLaunchPage, CLIENT_LINKS } from '@/core/shell/contract'

// Runs in each page of the app's web view.

/** "https:" or "tel:"; empty for a relative address. */
function schemeOf(address: string) {
  try {
    return new URL(address).protocol
  } catch {
    return ''
  }
}

/** Opens web addresses in another web view, and pages of the app and known apps directly. Ignores others. */
function open(address: string) {
  const scheme = schemeOf(address)
  const isOwnPage = address.split('#')[0] === location.href.split('#')[0]
  if (!scheme || isOwnPage || CLIENT_LINKS.includes(scheme)) location.href = address
  else if (scheme === 'https:' || scheme === 'http:') void callLaunchPage('push', address)
}

const $location = new Proxy({} as Location, {
  get(_, key: keyof Location) {
    const value: unknown = location[key]
    return typeof value === 'function' ? value.bind(location) : value
  },
  set(_, key, value) {
    if (key === 'href') open(String(value))
    else Reflect.set(location, key, value)
    return true
  },
})
Object.assign(window, { $location })

let lastHash = location.hash
const hashTimer = setInterval(() => {
  if (location.hash === lastHash) return
  lastHash = location.hash
  void callLaunchPage('setHeader', lastHash.slice(1))
}, 100)
addEventListener('removeInterval', () => clearInterval(hashTimer))
