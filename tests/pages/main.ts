import { pages } from '@/app/pages'
import { afterNavigation, appRouter } from '@/core/navigation/appRouter'
import { topPage } from '@/core/navigation/stack'

const desk = () => import('./Desk.vue')

/** Pages for tests only. Open them with `appRouter.open`, since their names are not typed. */
const ownPages = [
  {
    page: '/tests/lobby',
    title: 'Lobby',
    screen: () => import('@/studio/page/PageFrame.vue'),
    routes: [{ name: 'lobby', alias: '/lobby' }],
  },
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
    page: '/tests/plans',
    title: 'Plans',
    screen: () => import('./Plans.vue'),
    routes: [{ name: 'plans', alias: '/plans' }],
  },
  {
    page: '/tests/optionSheet',
    title: 'Option sheet',
    screen: () => import('./OptionSheet.vue'),
    routes: [{ name: 'optionSheet', alias: '/optionSheet' }],
  },
]

/** Stores that steps use to pass data on. */
const stores = {
  auth: async () => (await import('@/studio/login/store')).useAuth(),
  cancellation: async () => (await import('@/screens/account/cancel/store')).useCancellation(),
  phoneChange: async () => (await import('@/studio/phoneChange/store')).usePhoneChange(),
  reservation: async () => (await import('@/studio/reservation/store')).useReservation(),
}

/** For the test of the page table, which opens each address from an empty page. */
const walk = {
  rows: [...pages],
  toLobby: () => appRouter.open('/lobby', { alone: true }).then(() => {}),
  back: appRouter.back,
  async assume(store: keyof typeof stores, state: object) {
    Object.assign(await stores[store](), state)
  },
  async drawn() {
    await topPage()?.row.screen()
    await new Promise(requestAnimationFrame)
    return true
  },
}
/** Fills the store like the time pages, and opens checkout. */
async function openCheckout(booking: object) {
  const { useReservation } = await import('@/studio/reservation/store')
  useReservation().begin(booking)
  await appRouter.push('payment')
}
Object.assign(window, { walk, openCheckout })
const { onPageOpened } = window as { onPageOpened?: (path?: string) => void }
// after the router has opened the page
afterNavigation(() => queueMicrotask(() => onPageOpened?.(topPage()?.row.page)))

;(pages as unknown as object[]).push(...ownPages)
void import('@/app/main')
