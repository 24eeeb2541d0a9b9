import type { MiddlewareHandler } from 'hono'

/** Makes picture addresses in replies absolute, for an app that runs from files or another host. */
export const absolutePictures: MiddlewareHandler = async (context, next) => {
  await next()
  const here = new URL(context.req.url).origin
  const isJson = context.res.headers.get('content-type')?.startsWith('application/json')
  if (!isJson || (context.req.header('origin') ?? here) === here) return
  const reply = await context.res.text()
  context.res = new Response(reply.replace(/"\/pictures(?=["/])/g, `"${here}/pictures`), context.res)
}
