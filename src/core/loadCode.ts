import { withTimeout } from 'es-toolkit'
import { ApiError } from './apiError'
import { checkConnection } from './network'

// this file is already loaded
const files = new Map([[import.meta.url, Promise.resolve()]])

const TIMEOUT = 60_000

/** Loads a file once. A failed file is loaded again on the next call. */
function fetchFile(address: string) {
  const known = files.get(address)
  if (known) return known
  const get = address.endsWith('.css') ? addStyles : cacheScript
  const fetched = withTimeout(() => get(address), TIMEOUT).catch(() => {
    files.delete(address)
    void checkConnection()
    throw new ApiError()
  })
  files.set(address, fetched)
  return fetched
}

async function cacheScript(address: string) {
  const reply = await fetch(address)
  if (!reply.ok) throw new Error(`${reply.status}`)
  await reply.arrayBuffer()
}

const addStyles = (href: string) =>
  new Promise<void>((resolve, reject) => {
    const link = Object.assign(document.createElement('link'), { rel: 'stylesheet', crossOrigin: '', href })
    link.onload = () => resolve()
    link.onerror = () => {
      link.remove()
      reject(new Error(href))
    }
    document.head.append(link)
  })

/**
 * Wraps every `import()` of the build. Many browsers never retry a module that has failed once, which would
 * break its pages until a reload. So this loads all needed files first, which can be retried, and then
 * imports from the cache.
 */
export async function loadCode<T>(run: () => Promise<T>, needed: string[] = [], importer = '') {
  const addresses = needed.map(file => new URL(file, importer).href)
  await Promise.all(addresses.map(fetchFile))
  return run().catch(async () => {
    // going back twice in a row can interrupt the import, and by now the network can be gone, too
    const scripts = addresses.filter(address => !address.endsWith('.css'))
    for (const script of scripts) files.delete(script)
    await Promise.all(scripts.map(fetchFile))
    return run()
  })
}
