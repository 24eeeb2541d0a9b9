import type { Page, Request } from '@playwright/test'
import type { Backend } from '../../backend/server'
import { CREATE } from '../checkout'
import { createDice } from './dice'

const MISHAPS = ['is refused', 'breaks off', 'loses its reply', 'hangs'] as const
/** Browsers open six connections per host, so leave some for other calls. */
const MOST_HANGING = 3

/** A network with random failures. */
export function roughNetwork(page: Page, backend: Backend, note: (line: string) => void) {
  const travelling = new Set<Request>()
  page.on(
    'request',
    request =>
      /^(fetch|xhr|script|stylesheet|document)$/.test(request.resourceType()) && travelling.add(request),
  )
  page.on('requestfinished', request => travelling.delete(request))
  page.on('requestfailed', request => travelling.delete(request))
  // requests of a closed document are not always reported as finished
  page.on('domcontentloaded', () => travelling.clear())

  const hanging: { path: string; release: () => void }[] = []
  let weather = { name: '', odds: 0 }
  let isGone = false

  backend.onRequest(({ call }) => {
    // a separate random value per call, independent of the order of arrival
    const dice = createDice(weather.name, call)
    if (!weather.name || !dice.chance(call === CREATE ? 0.6 : weather.odds)) return
    const mishap = dice.pick(MISHAPS)
    if (mishap === 'hangs' && hanging.length >= MOST_HANGING) return
    note(`${call} ${mishap}`)
    if (mishap === 'hangs') hanging.push({ path: call.split(' ')[1], release: backend.hold(call).release })
    else if (mishap === 'loses its reply') backend.loseReply(call)
    else backend.failOnce(call, { hangUp: mishap === 'breaks off' })
  })

  return {
    /** Sets the probability of failures, which is higher for new orders. Without a name, nothing fails. */
    setWeather: (name: string, odds: number) => void (weather = { name, odds }),
    /** All requests have finished, except those that hang on purpose. */
    isQuiet: () => [...travelling].every(request => hanging.some(({ path }) => request.url().includes(path))),
    hangs: () => hanging.length > 0,
    isGone: () => isGone,
    /** Offline: scripts and pictures fail, too. */
    setGone: (gone: boolean) => page.context().setOffline((isGone = gone)),
    release: () => hanging.splice(0).forEach(({ release }) => release()),
  }
}
