import { pages } from '@/app/pages'

const desk = () => import('./Desk.vue')

/** Pages that exist for the tests alone. Their names are not typed: `appRouter.open` leads to them. */
const ownPages = [
  { page: '/tests/desk', title: 'Desk', screen: desk, routes: [{ name: 'desk', alias: '/desk' }] },
  {
    page: '/tests/deskTab',
    title: 'Desk tab',
    tab: true,
    screen: desk,
    routes: [{ name: 'deskTab', alias: '/deskTab' }],
  },
  {
    page: '/tests/privateDesk',
    title: 'Private desk',
    screen: desk,
    routes: [{ name: 'privateDesk', alias: '/privateDesk', auth: true }],
  },
  {
    page: '/tests/optionSheet',
    title: 'Option sheet',
    screen: () => import('./OptionSheet.vue'),
    routes: [{ name: 'optionSheet', alias: '/optionSheet' }],
  },
]

Object.assign(window, { pageTable: [...pages] })
;(pages as unknown as object[]).push(...ownPages)
await import('@/app/main')
