import { consentGiven, lacksConsent } from './consent'
import { randomId } from './random'
import { settings } from './settings'
import { storage } from './storage'

export type Properties = Record<string, unknown>

export interface TrackedEvent {
  name: string
  data: Properties
  /** Sent by a marketing view, which must not call up the next one. */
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
let waiting: object[] = []
const listeners = new Set<(event: TrackedEvent) => void>()

const anonymousId = () => {
  const known = storage.get<string>(ANONYMOUS_ID)
  if (known) return known
  const id = randomId()
  storage.set(ANONYMOUS_ID, id)
  return id
}

/** Events leave together, when the app has nothing better to do. */
function send(type: string, name: string, data: Properties) {
  if (!waiting.length) setTimeout(flush, 1000)
  waiting.push({
    type,
    event: name,
    time: Date.now(),
    distinct_id: userId || anonymousId(),
    anonymous_id: anonymousId(),
    properties: { ...pageProperties, ...data },
  })
}

function flush() {
  if (!waiting.length || lacksConsent.value) return
  const body = JSON.stringify(waiting)
  waiting = []
  fetch(settings.analyticsCollector, { method: 'POST', body, keepalive: true, credentials: 'omit' }).catch(
    () => {},
  )
}

/** The analytics tracker. Tracking never fails or delays a caller. */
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

  /** Goes with every later event of this run. */
  setCurrentProps(key: string, value: unknown) {
    pageProperties[key] = value
  },

  autoTrackSinglePage(title: string) {
    send('track', '$pageview', { $title: title, $url_path: location.hash.split('?')[0] })
  },

  /** A point on a heat map. Unlike a tracked event, nothing in the app hears of it. */
  mark: (name: string, data: Properties) => send('track', name, data),

  /** Names the visitor to pages outside the app. */
  getAnonymousID: anonymousId,
}

/** Tells of every tracked event; the answer ends it. */
export function onTrack(listener: (event: TrackedEvent) => void) {
  listeners.add(listener)
  return () => listeners.delete(listener)
}
