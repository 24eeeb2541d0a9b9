import { mapValues, omit, pickBy } from 'es-toolkit'
import { savedState, SHAPE, type Slices } from './savedState'
import { tabStorage } from './tabStorage'
import { userData } from './userData'

// All tabs save the state of the Pinia stores in the same place. So a tab only overwrites the fields that it has
// changed. What the customer is writing is also saved for each tab.

const DRAFTS = 'drafts'

interface Drafts {
  value: Slices
  shape: number
  owner?: number
}

/** The saved state as this tab has last read or written it. */
let lastSeen: string | null = null

export const sharedState = {
  read(): Slices {
    lastSeen = savedState.text()
    const owner = userData.owner()
    const saved = savedState.read() ?? { value: {}, owner }
    const drafts = tabStorage.get<Drafts>(DRAFTS)
    const value = saved.owner === owner ? saved.value : withoutUserFields(saved.value)
    const isUsable = drafts?.owner === owner && drafts?.shape === SHAPE
    return isUsable ? merge(value, drafts.value) : value
  },

  write(value: Slices, drafts: Slices) {
    // these would be the data of the customer before
    if (userData.isReplaced()) return
    const owner = userData.owner()
    tabStorage.set(DRAFTS, { value: drafts, shape: SHAPE, owner })
    const others = savedState.text() === lastSeen ? undefined : savedState.read()
    const isMerged = others && lastSeen && others.owner === owner
    savedState.write(
      isMerged ? merge(others.value, changes(savedState.valueIn(lastSeen!), value)) : value,
      owner,
    )
    lastSeen = savedState.text()
  },
}

const merge = (below: Slices, above: Slices): Slices => ({
  ...below,
  ...mapValues(above, (slice, id) => ({ ...below[id], ...slice })),
})

const changes = (before: Slices, now: Slices): Slices =>
  mapValues(now, (slice, id) =>
    pickBy(slice, (value, field) => JSON.stringify(value) !== JSON.stringify(before[id]?.[field])),
  )

/** Removes the data of a customer who is no longer logged in. */
export function withoutUserFields(value: Slices): Slices {
  // unknown store: drop its data, they may belong to the last customer
  const known = pickBy(value, (_, id) => !!userData.of(id))
  return mapValues(known, (slice, id) => omit(slice!, [...userData.of(id)!.userFields]))
}
