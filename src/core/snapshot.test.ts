import { createPinia, defineStore, setActivePinia } from 'pinia'
import { createApp, nextTick } from 'vue'
import { beforeEach, expect, it, vi } from 'vitest'

const read = () => JSON.parse(JSON.parse(localStorage.getItem('STATE_SNAPSHOT')!).value).value
const hide = () => dispatchEvent(new Event('pagehide'))

/** Starts the app with a saved state. */
async function start(saved?: object, shape = 0) {
  vi.resetModules()
  const { storage } = await import('./storage')
  if (saved) storage.set('STATE_SNAPSHOT', { value: saved, shape })
  const snapshot = await import('./snapshot')
  const { userData } = await import('./userData')
  const pinia = createPinia().use(snapshot.snapshotPlugin)
  createApp({}).use(pinia)
  setActivePinia(pinia)
  const useUser = defineStore('user', {
    state: () => ({ base: {} as { id?: number }, tips: 'none', rules: [] as number[] }),
    snapshot: { restore: ['base', 'rules'] },
    userFields: ['base'],
  })
  const useCart = defineStore('cart', {
    state: () => ({ entries: [] as number[], discounts: [] as number[], token: '' }),
    snapshot: { restore: ['entries', 'discounts'], write: () => ({ token: '' }) },
    userFields: ['entries'],
    userStorage: ['checked'],
  })
  return { user: useUser(), useCart: () => useCart(pinia), userData, ...snapshot }
}

beforeEach(() => localStorage.clear())

it('restores the declared fields, and keeps the data of stores that are not in use yet', async () => {
  const { user } = await start({ user: { base: { id: 1 }, tips: 'old' }, photo: { album: [1] } })
  expect(user.$state).toEqual({ base: { id: 1 }, tips: 'none', rules: [] })
  user.rules = [2]
  await nextTick()
  hide()
  expect(read()).toEqual({ user: { base: { id: 1 }, tips: 'none', rules: [2] }, photo: { album: [1] } })

  for (const rule of [3, 4]) {
    user.rules.push(rule)
    hide()
    expect(read().user.rules.at(-1)).toBe(rule)
  }
})

it('ignores the state of another version, and fields of a wrong type', async () => {
  const saved = { user: { base: null, rules: { first: 1 } }, photo: { album: [1] } }
  const { user } = await start(saved)
  expect(user.$state).toEqual({ base: {}, tips: 'none', rules: [] })
  hide()

  sessionStorage.setItem('drafts', JSON.stringify({ value: { user: { rules: [5] } }, shape: 1 }))
  const updated = await start({ user: { base: { id: 1 }, rules: [2] }, photo: { album: [1] } }, 1)
  expect(updated.user.$state).toEqual({ base: {}, tips: 'none', rules: [] })
  hide()
  expect(read()).not.toHaveProperty('photo')
})

it('removes the customer’s data, even from stores that are not in use yet', async () => {
  const before = await start({ user: { base: { id: 1 }, rules: [3] }, unheardOf: { album: [1] } })
  before.userData.setOwner(1)
  before.useCart().$patch({ entries: [1], discounts: [2], token: 'secret' })
  localStorage.setItem('checked', 'theirs')
  hide()
  expect(read().cart).toEqual({ entries: [1], discounts: [2], token: '' })

  const now = await start()
  now.forgetUser()
  now.userData.setOwner(undefined)
  hide()
  expect(read()).toEqual({
    user: { base: {}, tips: 'none', rules: [3] },
    cart: { discounts: [2], token: '' },
  })
  expect(localStorage.getItem('checked')).toBeNull()
})

it('keeps what another tab has changed', async () => {
  const saved = { user: { base: { id: 1 }, tips: 'none', rules: [1] } }
  const first = await start(saved)
  const second = await start(saved)
  first.useCart().entries = [7]
  hide()
  second.user.rules = [2]
  await nextTick()
  hide()
  expect(read()).toMatchObject({ user: { rules: [2] }, cart: { entries: [7] } })
  first.useCart().entries = [8]
  await nextTick()
  hide()
  second.user.rules = [3]
  await nextTick()
  hide()
  first.user.base = { id: 2 }
  await nextTick()
  hide()
  expect(read()).toMatchObject({ user: { base: { id: 2 }, rules: [3] }, cart: { entries: [8] } })
})
