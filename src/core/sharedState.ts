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

/** This tab's fields as it has last read or saved them, as JSON. Another tab can have saved other ones since. */
const own: Record<string, string | undefined> = {}

/** The fields that this tab has changed since the last call. */
const changesIn = (value: Slices) =>
  merge({}, value, (id, field) => {
    const before = own[`${id}.${field}`]
    const text = (own[`${id}.${field}`] = JSON.stringify(value[id][field]))
    return text !== before
  })

function savedByAll() {
  const saved = savedState.read()
  return saved && saved.owner === userData.owner() ? saved.value : undefined
}

export const sharedState = {
  savedByAll,

  read(): Slices {
    const owner = userData.owner()
    const saved = savedState.read() ?? { value: {}, owner }
    const drafts = tabStorage.get<Drafts>(DRAFTS)
    const value = saved.owner === owner ? saved.value : withoutUserFields(saved.value)
    const isUsable = drafts?.owner === owner && drafts?.shape === SHAPE
    return changesIn(isUsable ? merge(value, drafts.value) : value)
  },

  write(value: Slices, drafts: Slices) {
    // these would be the data of the customer before
    if (userData.isReplaced()) return
    const owner = userData.owner()
    tabStorage.set(DRAFTS, { value: drafts, shape: SHAPE, owner })
    const changes = changesIn(value)
    const saved = savedByAll()
    savedState.write(saved ? merge(saved, changes) : value, owner)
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
