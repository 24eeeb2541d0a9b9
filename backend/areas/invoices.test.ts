import { expect, it } from 'vitest'
import { createChain } from '../data'
import { orderBy } from '../data/orderSeed'
import { invoices } from './invoices'
import { toOrderReply } from './orders'

const chain = createChain()
chain.sessions.set('hers', 1)

function request(labels: string[], price: string) {
  const orderNums = labels.map(label => orderBy(chain, label).orderNo)
  const data = { name: '林小满', orderNums, detail: [{ price }] }
  invoices['POST /appointment_platform/user/invoice/create_simple']({
    chain,
    data,
    token: 'hers',
    logIn() {},
  })
}

it.each([
  [[], '0', '请选择'],
  [['not bound to a customer'], '79', '没有找到'],
  [['today', 'retouching'], '388', '不同门店'],
  [['not rated'], '299', '已开具'],
  [['unpaid'], '399', '不可开票'],
  [['paid by both'], '319', '不一致'],
])('refuses an invoice for the orders %j with the amount %s', (labels, price, reason) => {
  expect(() => request(labels, price)).toThrow(reason)
})

it.each([
  ['paid by both', '269'],
  ['gold line', '1299'],
])('adds the new invoice\'s id to the order "%s"', (label, price) => {
  request([label], price)
  expect(toOrderReply(chain, orderBy(chain, label)).invoiceId).toBe(chain.invoices.issued[0].invoiceId)
})
