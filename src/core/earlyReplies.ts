import { send } from './http'

type Arguments = Parameters<typeof send>

declare global {
  interface Window {
    /** Passes replies from the script in index.html to the app, since they share no module. */
    earlyReplies?: Map<string, ReturnType<typeof send>>
  }
}

/** Sends a call while the app's code is still loading. `takeOrSend` uses the reply. */
export function sendEarly(...args: Arguments) {
  const reply = send(...args)
  ;(window.earlyReplies ??= new Map()).set(JSON.stringify(args), reply)
  return reply
}

/**
 * Like `send`, but uses the reply of an identical early call, once. A failed call is sent again, unless it
 * was a time-out that the customer has already waited for.
 */
export async function takeOrSend(...args: Arguments) {
  const key = JSON.stringify(args)
  const early = window.earlyReplies?.get(key)
  if (!early) return send(...args)
  window.earlyReplies?.delete(key)
  const reply = await early
  return reply === 'timedOut' || payloadIn(reply) ? reply : send(...args)
}

/** Drops early replies that were not used during the start, since they become outdated. */
export const forgetEarlyReplies = () => delete window.earlyReplies

/** The payload of a successful reply, else undefined. */
export function payloadIn<T>(reply: Awaited<ReturnType<typeof send>>) {
  const body =
    typeof reply === 'object' && reply.ok && (reply.body as { success?: unknown; msg?: T } | undefined)
  return body && body.success ? { value: body.msg } : undefined
}
