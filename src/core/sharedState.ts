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
    if (others && lastSeen && others.owner === owner) {
      const before = savedState.valueIn(lastSeen)
      const hasChanged = (id: string, field: string) =>
        JSON.stringify(value[id][field]) !== JSON.stringify(before[id]?.[field])
      value = merge(others.value, value, hasChanged)
    }
    savedState.write(value, owner)
    lastSeen = savedState.text()
  },
}

/** Lays fields over those of another state. */
function merge(below: Slices, above: Slices, isIncluded = (_id: string, _field: string) => true) {
  const merged = { ...below }
  for (const [id, slice] of Object.entries(above))
    for (const field of Object.keys(slice))
      if (isIncluded(id, field)) merged[id] = { ...merged[id], [field]: slice[field] }
  return merged
}

/** Removes the data of a customer who is no longer logged in. Those of an unknown store may belong to them, too. */
export const withoutUserFields = (value: Slices) =>
  merge({}, value, (id, field) => userData.of(id)?.userFields.includes(field) === false)
