import type { PageParams } from '@/core/navigation/table'
import type { DefaultSku } from '@/studio/product/records'

/** What the address of a product page says. */
export function readOptions(params: PageParams) {
  const number = (name: string) => Number(params[name]) || undefined
  const packageId = number('packageId')
  return {
    spuId: Number(params.showPid),
    brand: String(params.brand ?? 'blue'),
    storeId: number('storeId'),
    /** The slot of a package that the choice is for. */
    slot: packageId
      ? { packageId, subPackageId: number('subPackageId') ?? 0, groupId: number('groupId') ?? 0 }
      : undefined,
    ...readChoice(params),
  }
}

/** A choice to start from. `opens`: it is being changed, so the sheet with the options opens by itself. */
function readChoice({ defaultSkus, selectorName, selectorConditions, defaultSkuId }: PageParams) {
  const conditions = selectorName && selectorConditions ? String(selectorConditions).split(',') : []
  const sku = Number(defaultSkuId)
  const opens = conditions.length > 0 && !!sku
  const chosen = opens ? [{ defaultSkuId: sku, defaultSelectorConditions: conditions }] : undefined
  return { defaultSkus: parseSkus(defaultSkus) ?? chosen, opens }
}

function parseSkus(text: PageParams[string]): DefaultSku[] | undefined {
  try {
    const skus: unknown = JSON.parse(String(text))
    return Array.isArray(skus) ? skus : undefined
  } catch {
    // a link that was cut off still opens the product
    return undefined
  }
}
