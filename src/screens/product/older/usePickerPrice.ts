import { attempt } from 'es-toolkit'
import { computed, type Ref, watch } from 'vue'
import { toast } from '@/core/notices'
import { useDiscountRules } from '@/studio/discount/store'
import { handleNodeMapOneNode, type Picks, type Product, toItems } from '@/studio/olderCatalogue'
import { priceCart } from '@/studio/price/price'
import type { PriceResult } from '@/studio/price/records'

/** The price of the picks with the discounts of the store or city. Undefined when a price is missing. */
export function usePickerPrice(node: () => Product, picks: Ref<Picks>, storeId?: number) {
  const discounts = useDiscountRules()
  const maps = computed(() => handleNodeMapOneNode(node()))
  const outcome = computed(() => {
    const ofStore = discounts.getDiscountRule(storeId)
    const rules = ofStore.length ? ofStore : discounts.getDiscountRule()
    const { nodeMap: nodes, retailSkuMap: retailNodes } = maps.value
    const items = toItems(node(), picks.value)
    return attempt<PriceResult | undefined, Error>(() => priceCart({ items, nodes, retailNodes, rules }))
  })
  watch(outcome, ([failure]) => failure && toast(failure.message), { immediate: true })
  return computed(() => outcome.value[1] ?? undefined)
}
