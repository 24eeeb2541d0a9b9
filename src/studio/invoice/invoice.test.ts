import { range } from 'es-toolkit'
import { describe, expect, it } from 'vitest'
import { type Title, toInvoiceHistory, toInvoiceOrder, toSavedTitle, toTitle } from './records'
import { checkRequest, isAmount, isFilled, toRequest } from './request'
import { invoiceTotalMoney, selectedOrders, toggled } from './selection'
import { checkTitle, renamed, titleToKeep } from './titles'

const company = (more: Partial<Title> = {}) =>
  toTitle({ invoiceTitleName: '云杉岭', taxNum: 'A'.repeat(18), ...more })

it.each<[Partial<Title>, string?, string?]>([
  [{ registerPhone: '0571-888', bankAccountNo: '12345678' }, undefined, undefined],
  [{ invoiceTitleName: '', taxNum: '' }, '请填写发票抬头', '请填写发票抬头'],
  [{ taxNum: 'A'.repeat(16), registerPhone: '+86' }, '请正确填写单位税号', '请正确填写税号'],
  [{ registerPhone: '+86', bankAccountNo: '1' }, '请正确填写注册电话', '请输入正确的电话号码'],
  [{ bankAccountNo: '1234567' }, '请正确填写银行账号', '请正确填写银行账号'],
  [{ invoiceTitleType: 'person', taxNum: 'x', registerPhone: '+86' }, undefined, undefined],
])('checks the title %o', (fields, onTitlePage, onForm) => {
  expect(checkTitle(company(fields), 'titlePage')).toBe(onTitlePage)
  expect(checkTitle(company(fields), 'form')).toBe(onForm)
})

it('saves the trimmed title of a request, unless it is new and the list for its type is full', () => {
  const ten = range(10).map(at =>
    toSavedTitle({ invoiceTitleId: at + 1, invoiceTitleName: `公司${at}`, isDefault: at ? 0 : 1 }),
  )
  expect(titleToKeep(company(), ten)).toBeUndefined()
  expect(titleToKeep(company({ isDefault: 1 }), ten.slice(0, 9))).toMatchObject({ isDefault: 0 })
  expect(titleToKeep(company({ invoiceTitleType: 'person' }), ten)).toBeDefined()
  expect(titleToKeep(company({ invoiceTitleName: ' 公司0 ' }), ten)).toMatchObject({
    invoiceTitleName: '公司0',
    isDefault: 1,
  })
})

it('removes the details of a company when the name changes, but keeps typed ones', () => {
  const saved = company({ registerAddress: '杭州' })
  const other = renamed(saved, '云杉岭分店', saved)
  expect(other).toMatchObject({ invoiceTitleName: '云杉岭分店', taxNum: '', registerAddress: '' })
  expect(renamed(other, '云杉岭', saved)).toEqual(saved)

  const typed = { ...other, taxNum: 'B'.repeat(18) }
  expect(renamed(typed, '云杉岭二店', saved).taxNum).toBe(typed.taxNum)
  expect(renamed(typed, '', saved).taxNum).toBe('')
})

describe('the selection', () => {
  const a = toInvoiceOrder({ id: 1, orderNo: 'a', storeId: 101, invoiceMoney: 0.1, afterRetakeOrderId: null })
  const b = toInvoiceOrder({
    id: 2,
    orderNo: 'b',
    storeId: '101',
    invoiceMoney: '0.20',
    afterRetakeOrderId: 7,
  })
  const c = toInvoiceOrder({ id: 3, orderNo: 'c', storeId: 102, invoiceMoney: 5 })

  it('only takes orders of one store', () => {
    expect(toggled([a], b)).toEqual([a, b])
    expect(toggled([a, b], a)).toEqual([b])
    expect(toggled([a], c)).toBeUndefined()
    expect(toggled([], c)).toEqual([c])
  })

  it('adds up the listed orders, each once and without rounding errors', () => {
    expect(invoiceTotalMoney(selectedOrders([a, b, b, c], ['b', 'gone', 'a']))).toBe(0.3)
  })

  it('shows the retake tip unless the retake is null', () => {
    expect([a, b, c].map(order => order.isShowRetakeTip)).toEqual([false, true, true])
  })
})

it('converts an invoice with all details, and one without any', () => {
  const info = {
    detail: [{ price: '0.1' }, { price: 0.2 }, {}],
    invoicedate: '2026-03-01 10:00:00',
    result: { pdfUrl: 'a.pdf' },
  }
  expect(
    toInvoiceHistory({ invoiceId: 1, orderId: 'a', isNow: 1, taxnum: 'T', status: 'pendding', info }),
  ).toMatchObject({
    invoiceType: '电子发票',
    invoiceHeaderType: '企业抬头',
    stateName: '等待开具',
    money: 0.3,
    createTime: '2026-03-01',
    pdfUrl: 'a.pdf',
    imgUrls: '',
  })
  expect(toInvoiceHistory({ invoiceId: 2, orderId: 'b', isNow: 0, status: 'reversing' })).toMatchObject({
    invoiceType: '纸质发票',
    invoiceHeaderType: '个人/非企业单位',
    stateName: '',
    money: 0,
    createTime: '',
    pdfUrl: '',
  })
})

it('keeps the rows of an invoice for several orders apart', () => {
  const rows = ['a', 'b'].map(orderId =>
    toInvoiceHistory({ invoiceId: 1, orderId, isNow: 1, status: 'complete' }),
  )
  expect(rows[0].id).not.toBe(rows[1].id)
})

describe('the request', () => {
  const form = { title: company(), note: '', phone: '', email: '' }

  it.each([
    ['', '', false, false, '请填写收票人信息'],
    ['13800000001', '', false, true, undefined],
    ['13800000001', '', true, false, '请输入正确的邮箱地址'],
    ['23800000001', 'a@b.cn', false, true, '请输入正确的收票人手机号'],
    ['', 'a@b', false, true, '请输入正确的邮箱地址'],
    ['', 'a@b.cn', true, true, undefined],
  ])('to "%s" and "%s", e-mail required: %s', (phone, email, required, filled, fault) => {
    expect(isFilled({ ...form, phone, email }, required)).toBe(filled)
    expect(checkRequest({ ...form, phone, email }, required)).toBe(fault)
  })

  it('only accepts a plain amount above 0', () => {
    expect(['', '0', '0.00', '-1', 'abc', '1e3', 'Infinity', '0.3', '79'].filter(isAmount)).toEqual([
      '0.3',
      '79',
    ])
  })

  it('only sends the company fields for a company', () => {
    const title = company({
      invoiceTitleName: ' 云杉岭 ',
      registerPhone: '0571',
      registerAddress: '杭州',
      openBankName: '湖山银行',
      bankAccountNo: '12345678',
    })
    const common = {
      name: ' 云杉岭 ',
      detail: [{ goodsname: '摄影服务费', hsbz: 1, taxrate: 0.06, fphxz: 0, num: 1, price: '0.3' }],
      message: '备注',
      orderNums: ['a', 'b'],
      serviceType: 'zeva_service',
      isNow: 1,
      phone: '',
      email: 'a@b.cn',
    }
    const body = (title: Title) =>
      toRequest({ title, note: '备注', phone: '', email: 'a@b.cn' }, ['a', 'b'], '0.3')
    expect(body(title)).toEqual({
      ...common,
      taxnum: title.taxNum,
      telephone: '0571',
      address: '杭州',
      account: '湖山银行12345678',
    })
    expect(body({ ...title, invoiceTitleType: 'person' })).toEqual(common)
  })
})
