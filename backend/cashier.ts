import { readFileSync } from 'node:fs'
import { Hono } from 'hono'
import type { Chain } from './data'
import { billsOf, billsOfCode, payBills, totalOf } from './data/bills'
import { closeOverdueOrders } from './data/orderLife'
import type { PayCode } from './data/payLinks'
import { Refusal } from './reply'

const PAGE = readFileSync(new URL('pages/cashier.html', import.meta.url), 'utf8')

/** What the address says. Its amounts are not trusted. */
interface Visit {
  service: 'wx' | 'alipay'
  code?: string
  payOrders?: string
  token?: string
}

/** Replaces the payment mini programs and Alipay's web cashier. */
export function cashier(chain: Chain) {
  const app = new Hono()
  for (const path of ['/mini-program/', '/cashier/startapp', '/cashier/index.html'])
    app.get(path, context => context.html(PAGE))

  app.post('/cashier/:step{bill|pay}', async context => {
    const { service, code, payOrders, token = '' } = await context.req.json<Visit>()
    closeOverdueOrders(chain)
    try {
      const bills = code
        ? billsOfCode(chain, code)
        : billsOf(chain, readOrders(payOrders), chain.sessions.get(token))
      if (context.req.param('step') === 'pay') payBills(chain, bills, service)
      return context.json({ amount: totalOf(bills) })
    } catch (failure) {
      if (!(failure instanceof Refusal)) throw failure
      return context.json({ refusal: failure.message })
    }
  })
  return app
}

function readOrders(text = ''): PayCode['orders'] {
  try {
    return (JSON.parse(text) as PayCode['orders']).map(({ orderNum, orderType }) => ({ orderNum, orderType }))
  } catch {
    throw new Refusal('支付链接已失效')
  }
}
