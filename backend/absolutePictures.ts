import type { MiddlewareHandler } from 'hono'

/** An app that runs from files or another host needs absolute picture addresses. */
export const wholeAddresses: MiddlewareHandler = async (context, next) => {
  await next()
  const here = new URL(context.req.url).origin
  const isJson = context.res.headers.get('content-type')?.startsWith('application/json')
  if (!isJson || (context.req.header('origin') ?? here) === here) return
  const reply = await context.res.text()
  context.res = new Response(reply.replace(/"\/pictures(?=["/])/g, `"${here}/pictures`), context.res)
}
