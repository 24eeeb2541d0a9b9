import type { Tour } from './sections'

export const invoiceTour: Tour = {
  title: 'Invoices',
  rows: () => [
    { what: 'Orders, history and titles of 林小满', link: '/#/invoiceTabs' },
    { what: 'Finds companies in the register', value: '云杉岭' },
    { what: 'Issues on paper only', value: '城西店' },
    { what: 'Needs an e-mail address', value: '天河店' },
  ],
}
