import { consentGiven, lacksConsent } from './consent'
import { randomId } from './random'
import { settings } from './settings'
import { storage } from './storage'

export type Properties = Record<string, unknown>

interface TrackedEvent {
  name: string
  data: Properties
  /** The event comes from a marketing element and must not trigger another one. */
  unTouch: boolean
}

interface Source {
  channel: string
  utm_source?: string
  utm_medium?: string
  utm_term?: string
  utm_campaign?: string
}

const ANONYMOUS_ID = 'analytics-id'

let pageProperties: Properties = {}
let userId = ''
let unsent: object[] = []
const listeners = new Set<(event: TrackedEvent) => void>()

const anonymousId = () => {
  const known = storage.get<string>(ANONYMOUS_ID)
  if (known) return known
  const id = randomId()
  storage.set(ANONYMOUS_ID, id)
  return id
}

/** Collects events and sends them together after a second. */
function send(type: string, name: string, data: Properties) {
  if (!unsent.length) setTimeout(flush, 1000)
  unsent.push({
    type,
    event: name,
    time: Date.now(),
    distinct_id: userId || anonymousId(),
    anonymous_id: anonymousId(),
    // without it, the collector takes the customer's id for that of a device
    ...(userId && { login_id: userId }),
    // links the visitor's earlier events to the customer
    ...(type === 'track_signup' && { original_id: anonymousId() }),
    properties: { ...pageProperties, ...data },
  })
}

/** The collector only takes a form, with the events as Base64. */
function toForm(events: object[]) {
  const bytes = new TextEncoder().encode(JSON.stringify(events))
  const text = Array.from(bytes, byte => String.fromCharCode(byte)).join('')
  return new URLSearchParams({ data_list: btoa(text), gzip: '0' })
}

function flush() {
  if (!unsent.length || lacksConsent.value) return
  const body = toForm(unsent)
  unsent = []
  // browsers refuse longer ones that outlive the page
  const keepalive = String(body).length < 60_000
  const options: RequestInit = { method: 'POST', body, keepalive, credentials: 'omit', mode: 'no-cors' }
  fetch(settings.analyticsCollector, options).catch(() => {})
}

/** The analytics tracker. It never throws or blocks. */
export const sensors = {
  initH5({ channel, ...utm }: Source) {
    pageProperties = {
      app_name: 'zeva',
      app_version: '5.1.0',
      brand: 'zeva',
      channel_from: channel,
      platform_type: 'app-h5-plus',
      ...utm,
    }
    addEventListener('pagehide', flush)
    void consentGiven.then(flush)
  },

  track(name: string, properties: Properties = {}, { unTouch = false } = {}) {
    const data = { ...properties, platform_id: 1 }
    send('track', name, data)
    for (const listener of listeners) listener({ name, data, unTouch })
  },

  login(id: string | number | undefined, openId?: string) {
    if (id) {
      userId = String(id)
      send('track_signup', '$SignUp', {})
    }
    if (openId) send('profile_set', '', { openid: openId })
  },

  /** Adds a property to all later events. */
  setCurrentProps(key: string, value: unknown) {
    pageProperties[key] = value
  },

  autoTrackSinglePage(title: string) {
    send('track', '$pageview', { $title: title, $url_path: location.hash.split('?')[0] })
  },

  /** Sends a heat map event, which `onTrack` listeners do not receive. */
  mark: (name: string, data: Properties) => send('track', name, data),

  /** Identifies the visitor to other sites. */
  getAnonymousID: anonymousId,
}

/** Calls `listener` for every tracked event. Returns a function to stop. */
export function onTrack(listener: (event: TrackedEvent) => void) {
  listeners.add(listener)
  return () => listeners.delete(listener)
}
