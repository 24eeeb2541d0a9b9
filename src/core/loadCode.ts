import { ApiError } from './apiError'
import { noteExchange } from './network'

// the file that this stands in is there
const files = new Map([[import.meta.url, Promise.resolve()]])

const PATIENCE = 60_000
const timeOut = () => new Promise<never>((_, reject) => setTimeout(reject, PATIENCE))

/** Fetches a file of the app once. One that has failed is asked for again the next time. */
function fetchFile(address: string) {
  const known = files.get(address)
  if (known) return known
  const get = address.endsWith('.css') ? addStyles : cacheScript
  const fetched = Promise.race([get(address), timeOut()]).catch(() => {
    files.delete(address)
    noteExchange(false)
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
 * Stands around each `import()` of the built app. Many browsers in use remember for the life of the document that
 * a module could not be fetched, and every page that needs it stays dead. So nothing is imported before all of its
 * files are there; these fail as a call does, and can be asked for again.
 */
export async function loadCode<T>(run: () => Promise<T>, needed: string[] = [], importer = '') {
  await Promise.all(needed.map(file => fetchFile(new URL(file, importer).href)))
  return run()
}
