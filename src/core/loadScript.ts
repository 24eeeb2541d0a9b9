import { withTimeout } from 'es-toolkit'
import { withQuery } from './address'
import { MINUTE } from './storage'

const scripts = new Map<string, Promise<void>>()
/** Part of the address of later tries, which would otherwise join a download that stands still. */
let failures = 0

/** Loads a script of another host once. A script that fails or stands still is loaded again on the next call. */
export function loadScript(src: string): Promise<void> {
  const known = scripts.get(src)
  if (known) return known
  const script = document.createElement('script')
  script.src = failures ? withQuery(src, { retry: `${failures}` }) : src
  const answer = () =>
    new Promise<void>((resolve, reject) => {
      script.onload = () => resolve()
      script.onerror = () => reject(new Error(`cannot load ${src}`))
    })
  const loaded = withTimeout(answer, MINUTE).catch(failure => {
    failures++
    scripts.delete(src)
    script.remove()
    throw failure
  })
  scripts.set(src, loaded)
  document.head.append(script)
  return loaded
}
