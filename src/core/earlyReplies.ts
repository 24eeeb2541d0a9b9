import { send } from './http'

type Exchange = Parameters<typeof send>

declare global {
  interface Window {
    /** The root page's script and the app share no module, only the window. */
    earlyReplies?: Map<string, ReturnType<typeof send>>
  }
}

/** Sends a call before the app is there. */
export function sendEarly(...exchange: Exchange) {
  const reply = send(...exchange)
  ;(window.earlyReplies ??= new Map()).set(JSON.stringify(exchange), reply)
  return reply
}

/**
 * Like `send`, but takes the reply of an early call with the same address, data and headers, once. One that has
 * failed is asked for again, unless the customer has already waited for its time-out.
 */
export async function takeOrSend(...exchange: Exchange) {
  const key = JSON.stringify(exchange)
  const early = window.earlyReplies?.get(key)
  if (!early) return send(...exchange)
  window.earlyReplies?.delete(key)
  const reply = await early
  return reply === 'timedOut' || payloadIn(reply) ? reply : send(...exchange)
}

/** What the start has not asked for would be stale by the time somebody does. */
export const forgetEarlyReplies = () => delete window.earlyReplies

export function payloadIn<T>(reply: Awaited<ReturnType<typeof send>>) {
  const body =
    typeof reply === 'object' && reply.ok && (reply.body as { success?: unknown; msg?: T } | undefined)
  return body && body.success ? { value: body.msg } : undefined
}
