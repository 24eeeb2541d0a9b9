import { shallowRef, watch } from 'vue'
import { topPage } from '@/core/navigation/stack'

interface Callee {
  phone?: string
  /** The national hotline answers for the store as well. */
  showGlobalPhone?: boolean
}

/** Whose numbers the phone sheet offers. */
export const callee = shallowRef<Callee>()
watch(topPage, () => (callee.value = undefined))

/** Offers the numbers under which a store can be reached. */
export const callStore = (store: Callee) => void (callee.value = store)
