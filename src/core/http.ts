export type Method = 'GET' | 'HEAD' | 'POST' | 'PUT' | 'DELETE'

export interface HttpReply {
  ok: boolean
  status: number
  headers: Headers
  /** Parsed JSON; undefined for other content. */
  body: unknown
}

/** The reason for a missing reply. After a time-out, the request may have been processed. */
export type Silence = 'unreachable' | 'timedOut'

const PATIENCE = 20_000

/** Sends JSON. For GET and HEAD, `data` becomes the query. */
export async function send(
  method: Method,
  address: string,
  data: object,
  headers: Record<string, string>,
): Promise<HttpReply | Silence> {
  const patience = new AbortController()
  const timer = setTimeout(() => patience.abort(), PATIENCE)
  const body = method === 'GET' || method === 'HEAD' ? undefined : JSON.stringify(data)
  const query = body ? '' : pairsOf(data).join('&')
  try {
    const reply = await fetch(query ? address + (address.includes('?') ? '&' : '?') + query : address, {
      method,
      body,
      headers: {
        Accept: 'application/json, text/plain, */*',
        ...(body && { 'Content-Type': 'application/json' }),
        ...headers,
      },
      signal: patience.signal,
    })
    return { ok: reply.ok, status: reply.status, headers: reply.headers, body: parse(await reply.text()) }
  } catch {
    return patience.signal.aborted ? 'timedOut' : 'unreachable'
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
function pairsOf(value: unknown, name = ''): string[] {
  if (value === undefined || value === null) return []
  if (!isObject(value)) return [`${encode(name)}=${encode(value as string)}`]
  const isPlainList = Array.isArray(value) && !name.includes('[') && !value.some(isObject)
  return Object.entries(value).flatMap(([key, inner]) =>
    pairsOf(inner, name ? `${name}[${isPlainList ? '' : key}]` : key),
  )
}

const encode = (text: string) =>
  encodeURIComponent(text)
    .replace(/%3A|%24|%2C/g, decodeURIComponent)
    .replaceAll('%20', '+')
