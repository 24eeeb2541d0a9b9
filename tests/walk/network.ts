import type { Page } from '@playwright/test'
import type { Backend } from '../../backend/server'
import { CREATE } from '../checkout'
import { pendingRequests } from '../fixtures'
import { createRandom } from './random'

const FAILURES = ['is refused', 'breaks off', 'loses its reply', 'hangs', 'is carried out late'] as const
/** Browsers open six connections per host, so leave some for other calls. */
const MAX_HANGING = 3

/** A network with random failures. */
export function roughNetwork(page: Page, backend: Backend, note: (line: string) => void) {
  const pending = pendingRequests(page, type => /^(fetch|xhr|script|stylesheet|document)$/.test(type))

  const hanging: { path: string; release: () => void }[] = []
  let failures = { name: '', odds: 0 }
  let isOffline = false

  backend.onRequest(({ call }) => {
    // a separate random value per call, independent of the order of arrival
    const random = createRandom(failures.name, call)
    if (!failures.name || !random.chance(call === CREATE ? 0.6 : failures.odds)) return
    const failure = random.pick(FAILURES)
    const hangs = failure === 'hangs' || failure === 'is carried out late'
    if (hangs && hanging.length >= MAX_HANGING) return
    note(`${call} ${failure}`)
    if (hangs) {
      const { release } = failure === 'hangs' ? backend.hold(call) : backend.postpone(call)
      hanging.push({ path: call.split(' ')[1], release })
    } else if (failure === 'loses its reply') backend.loseReply(call)
    else backend.failOnce(call, { hangUp: failure === 'breaks off' })
  })

  return {
    /** Sets the probability of failures, which is higher for new orders. Without a name, nothing fails. */
    setFailures: (name: string, odds: number) => void (failures = { name, odds }),
    /** All requests have finished, except those that hang on purpose. */
    isIdle: () => [...pending].every(request => hanging.some(({ path }) => request.url().includes(path))),
    isHanging: () => hanging.length > 0,
    isOffline: () => isOffline,
    /** Offline: scripts and pictures fail, too. */
    setOffline: (offline: boolean) => page.context().setOffline((isOffline = offline)),
    release: () => hanging.splice(0).forEach(({ release }) => release()),
  }
}
