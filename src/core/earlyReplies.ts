import { send } from './http'

type Exchange = Parameters<typeof send>

declare global {
  interface Window {
    /** Passes replies from the root page's script to the app, since they share no module. */
    earlyReplies?: Map<string, ReturnType<typeof send>>
  }
}

/** Sends a call while the app's code is still loading. */
export function sendEarly(...exchange: Exchange) {
  const reply = send(...exchange)
  ;(window.earlyReplies ??= new Map()).set(JSON.stringify(exchange), reply)
  return reply
}

/**
 * Like `send`, but uses the reply of an identical early call, once. A failed call is sent again, unless it
 * was a time-out that the customer has already waited for.
 */
export async function takeOrSend(...exchange: Exchange) {
  const key = JSON.stringify(exchange)
  const early = window.earlyReplies?.get(key)
  if (!early) return send(...exchange)
  window.earlyReplies?.delete(key)
  const reply = await early
  return reply === 'timedOut' || payloadIn(reply) ? reply : send(...exchange)
}

/** Drops early replies that the start did not use, because they become outdated. */
export const forgetEarlyReplies = () => delete window.earlyReplies

export function payloadIn<T>(reply: Awaited<ReturnType<typeof send>>) {
  const body =
    typeof reply === 'object' && reply.ok && (reply.body as { success?: unknown; msg?: T } | undefined)
  return body && body.success ? { value: body.msg } : undefined
}
