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

/** Opens the phone sheet with the store's numbers. */
export const callStore = (store: Callee) => void (callee.value = store)
