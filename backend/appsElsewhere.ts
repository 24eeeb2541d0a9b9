import type { MiddlewareHandler } from 'hono'

/** An app of another origin, such as one that runs from files, needs the whole addresses of pictures. */
export const wholeAddresses: MiddlewareHandler = async (context, next) => {
  await next()
  const here = new URL(context.req.url).origin
  const isJson = context.res.headers.get('content-type')?.startsWith('application/json')
  if (!isJson || (context.req.header('origin') ?? here) === here) return
  const reply = await context.res.text()
  context.res = new Response(reply.replace(/"\/pictures(?=["/])/g, `"${here}/pictures`), context.res)
}
