import type { Page, Request } from '@playwright/test'
import type { Backend } from '../../backend/server'
import { CREATE } from '../checkout'
import { createDice } from './dice'

const MISHAPS = ['is refused', 'breaks off', 'loses its reply', 'hangs'] as const
/** A browser has six connections to a host: the other calls must still get through. */
const MOST_HANGING = 3

/** A network on which calls go wrong now and then. */
export function roughNetwork(page: Page, backend: Backend, note: (line: string) => void) {
  const travelling = new Set<Request>()
  page.on(
    'request',
    request =>
      /^(fetch|xhr|script|stylesheet|document)$/.test(request.resourceType()) && travelling.add(request),
  )
  page.on('requestfinished', request => travelling.delete(request))
  page.on('requestfailed', request => travelling.delete(request))
  // what a document that is gone has asked for is not always called off
  page.on('domcontentloaded', () => travelling.clear())

  const hanging: { path: string; release: () => void }[] = []
  let weather = { name: '', odds: 0 }
  let isGone = false

  backend.onRequest(({ call }) => {
    // thrown for each call by itself, so that the order in which they arrive does not matter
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
    /** From now on calls go wrong with these odds; an order's creation often does. Without a name, nothing does. */
    setWeather: (name: string, odds: number) => void (weather = { name, odds }),
    /** Nothing is on its way but what hangs. */
    isQuiet: () => [...travelling].every(request => hanging.some(({ path }) => request.url().includes(path))),
    hangs: () => hanging.length > 0,
    isGone: () => isGone,
    /** Scripts and pictures fail as well. */
    setGone: (gone: boolean) => page.context().setOffline((isGone = gone)),
    release: () => hanging.splice(0).forEach(({ release }) => release()),
  }
}
