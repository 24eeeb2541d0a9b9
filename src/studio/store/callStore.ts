import { shallowRef, watch } from 'vue'
import { topPage } from '@/core/navigation/stack'

interface Callee {
  phone?: string
  /** Also offers the national hotline. */
  showGlobalPhone?: boolean
}

/** The store of the phone sheet. */
export const callee = shallowRef<Callee>()
watch(topPage, () => (callee.value = undefined))

/** Opens a sheet with the store's phone number and, if wanted, the national hotline. */
export const callStore = (store: Callee) => void (callee.value = store)
