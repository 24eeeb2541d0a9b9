export type Method = 'GET' | 'HEAD' | 'POST' | 'PUT' | 'DELETE'

export interface HttpReply {
  ok: boolean
  status: number
  headers: Headers
  /** Parsed JSON; undefined for other content. */
  body: unknown
}

/** Why there is no reply. After a time-out, the request may have been processed. */
export type NoReply = 'unreachable' | 'timedOut'

/** The time in ms after which the app gives up on a call. */
export const TIMEOUT = 20_000

/** Sends JSON. For GET and HEAD, `data` becomes the query. */
export async function send(
  method: Method,
  address: string,
  data: object,
  headers: Record<string, string>,
): Promise<HttpReply | NoReply> {
  const timeout = new AbortController()
  const timer = setTimeout(() => timeout.abort(), TIMEOUT)
  const body = method === 'GET' || method === 'HEAD' ? undefined : JSON.stringify(data)
  const query = body ? '' : queryPairs(data).join('&')
  try {
    const reply = await fetch(query ? address + (address.includes('?') ? '&' : '?') + query : address, {
      method,
      body,
      headers: {
        Accept: 'application/json, text/plain, */*',
        ...(body && { 'Content-Type': 'application/json' }),
        ...headers,
      },
      // without it, Chrome lets a call wait for an earlier one to the same address, which may be stuck
      cache: 'no-store',
      signal: timeout.signal,
    })
    return { ok: reply.ok, status: reply.status, headers: reply.headers, body: parse(await reply.text()) }
  } catch {
    return timeout.signal.aborted ? 'timedOut' : 'unreachable'
  } finally {
    clearTimeout(timer)
  }
}

function parse(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return undefined
  }
}

const isObject = (value: unknown): value is object => typeof value === 'object' && value !== null

/** The back end's format for lists is "ids[]=1&ids[]=2", and for nested values "items[0][id]=1". */
function queryPairs(value: unknown, name = ''): string[] {
  if (value === undefined || value === null) return []
  if (!isObject(value)) return [`${encode(name)}=${encode(value as string)}`]
  const isPlainList = Array.isArray(value) && !name.includes('[') && !value.some(isObject)
  return Object.entries(value).flatMap(([key, inner]) =>
    queryPairs(inner, name ? `${name}[${isPlainList ? '' : key}]` : key),
  )
}

const encode = (text: string) =>
  encodeURIComponent(text)
    .replace(/%3A|%24|%2C/g, decodeURIComponent)
    .replaceAll('%20', '+')
