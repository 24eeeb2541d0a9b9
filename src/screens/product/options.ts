import { flag, idOrNone, number, oneOf, type ParamsOf, text } from '@/core/navigation/params'
import { STORE_TYPES } from '@/studio/brands/records'
import type { DefaultSku } from '@/studio/product/records'

export const PRODUCT_PARAMS = {
  showPid: number,
  brand: oneOf(STORE_TYPES, 'blue'),
  storeId: idOrNone,
  packageId: number,
  subPackageId: number,
  groupId: number,
  defaultSkus: text,
  foundSku: number,
  selectorName: text,
  selectorConditions: text,
  defaultSkuId: number,
  isCrmLive: flag,
}
type ProductParams = ParamsOf<typeof PRODUCT_PARAMS>

/** The parameters of a product page. */
export function readOptions(params: ProductParams) {
  const { showPid, brand, storeId, packageId, subPackageId, groupId, foundSku, isCrmLive } = params
  return {
    spuId: showPid,
    brand,
    storeId,
    /** Opened from a live sale. */
    isCrmLive,
    /** The package slot that the choice is for. */
    slot: packageId ? { packageId, subPackageId, groupId } : undefined,
    /** The style that a search has found. */
    foundSku,
    ...readChoice(params),
  }
}

/** The preselection. `opens` means that it is being changed, so the option sheet opens by itself. */
function readChoice({ defaultSkus, selectorName, selectorConditions, defaultSkuId: sku }: ProductParams) {
  const conditions = selectorName && selectorConditions ? selectorConditions.split(',') : []
  const opens = conditions.length > 0 && !!sku
  const chosen = opens ? [{ defaultSkuId: sku, defaultSelectorConditions: conditions }] : undefined
  return { defaultSkus: parseSkus(defaultSkus) ?? chosen, opens }
}

function parseSkus(json: string): DefaultSku[] | undefined {
  try {
    const skus: unknown = JSON.parse(json)
    return Array.isArray(skus) ? skus : undefined
  } catch {
    // ignore the rest of a link that was cut off
    return undefined
  }
}
