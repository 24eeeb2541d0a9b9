import { isEmptyObject, sumBy } from 'es-toolkit'
import { round2 } from '@/core/money'
import { listOf, type Sent, toAmount } from '@/core/replies'
import { isFamilyLine, LINES, STORE_TYPES, type StoreType } from '../brands/records'
import type { PriceSource } from '../price/records'
import { FAMILY_DEFAULT_IMAGE, PRODUCT_DEFAULT_IMAGE } from '../product/defaultPictures'
import type { ReserveProduct } from '../reservation/records'
import { serviceText } from '../sku/serviceText'

/** The cart's tabs in order, with their names in analytics. */
export const CART_BRANDS = STORE_TYPES.map(key => {
  const { storeName: name, cartLabel = name } = LINES[key]
  return { key, name, cartLabel }
})

/** "invalid": the product has changed and needs a new choice; "offline": no longer sold. */
export type CartStatus = 'valid' | 'invalid' | 'offline'

export interface CartEntryReply {
  shopCartId: number
  /** The first one decides the price, the status and the booking. */
  skus?: CartSkuReply[]
}

interface CartSkuReply extends Sent<
  Omit<CartSku, 'selector' | 'services'>,
  'num',
  'originalPrice' | 'salePrice'
> {
  selector?: Partial<CartSku['selector']>
  services?: Sent<CartService, 'num', 'salePrice'>[]
}

export interface CartSku {
  shopCartSkuId: number
  spuId: number
  skuId: number
  subPackageId?: number
  /** "package", or a single product. */
  type: string
  status: CartStatus
  name: string
  image?: string
  num: number
  originalPrice: number
  /** Including extras. */
  salePrice: number
  selector?: { title?: string; name?: string; conditions: string[] }
  services?: CartService[]
  reservation?: CartReservation
}

export interface CartService {
  serviceId: number
  /** "retail" marks goods. */
  type: string
  name: string
  image?: string
  salePrice: number
  num: number
}

/** The entry in the booking's format. */
interface CartReservation {
  brand: StoreType
  /** The id of the entry. */
  uuid: number
  productId: number
  productName: string
  categoryName: string
  num: number
  peopleNum: number
  subjectNum?: Record<string, number>
  subjectJxjyNum?: Record<string, number>
  jxjyNum?: Record<string, number>
  isEntity?: boolean
  packageId?: number
  subPackageId?: number
  priceFrom?: PriceSource
  services?: {
    id: number
    serviceId: number
    serviceName?: string
    servicePackageId?: number
    servicePackageName?: string
    type: string
    num: number
    peopleNum: number
  }[]
}

/** A line of the cart. */
export interface CartEntry {
  shopCartId: number
  brand: StoreType
  status: CartStatus
  skus: CartSku[]
  /** In yuan, with and without goods. */
  salePrice: number
  skuPrice: number
  /** For the booking. */
  product: ReserveProduct
}

export const idsOf = (entries: CartEntry[]) => entries.map(({ shopCartId }) => shopCartId)

export const isGoods = ({ type }: { type: string }) => type === 'retail'

const toCartSku = ({ selector, services, num = 1, ...sku }: CartSkuReply): CartSku => ({
  ...sku,
  num,
  originalPrice: toAmount(sku.originalPrice),
  salePrice: toAmount(sku.salePrice),
  selector: selector && { conditions: [], ...selector },
  services: listOf(services, service => ({ num: 1, ...service, salePrice: toAmount(service.salePrice) })),
})

/** Undefined for entries without SKUs, which could not be shown. */
export function toCartEntry(
  { shopCartId, skus: replies }: CartEntryReply,
  brand: StoreType,
): CartEntry | undefined {
  const skus = listOf(replies, toCartSku)
  if (isFamilyLine(brand))
    for (const row of skus.flatMap(sku => [sku, ...(sku.services ?? [])])) row.image ||= FAMILY_DEFAULT_IMAGE
  if (!skus.length) return undefined
  const [first] = skus
  const goodsPrice = sumBy(first.services?.filter(isGoods) ?? [], ({ salePrice, num }) => salePrice * num)
  return {
    shopCartId,
    brand,
    status: first.status,
    skus,
    salePrice: first.salePrice,
    skuPrice: round2(first.salePrice - goodsPrice),
    product: toReserveProduct(shopCartId, first),
  }
}

function toReserveProduct(shopCartId: number, sku: CartSku): ReserveProduct {
  const { reservation = {} as Partial<CartReservation> } = sku
  const { subjectJxjyNum = {}, jxjyNum = {}, subjectNum = {} } = reservation
  const services = (reservation.services ?? []).map(service => ({
    id: service.id,
    serviceId: service.serviceId,
    servicePackageId: service.servicePackageId ?? 0,
    name: service.servicePackageName || service.serviceName,
    type: service.type,
    isEntity: isGoods(service),
    num: service.type === 'jxjy' && !isEmptyObject(subjectJxjyNum) ? subjectJxjyNum : service.num,
    peopleNum: service.peopleNum,
    retailProData: sku.services?.find(({ serviceId }) => serviceId === service.id),
  }))
  return {
    id: sku.skuId,
    productId: reservation.productId ?? sku.skuId,
    categoryId: sku.spuId,
    categoryName: `${reservation.categoryName ?? ''}-${reservation.productName ?? ''}`,
    productName: serviceText(services),
    img: sku.image || PRODUCT_DEFAULT_IMAGE,
    price: sku.salePrice,
    priceFrom: reservation.priceFrom,
    num: reservation.num ?? 1,
    peopleNum: reservation.peopleNum ?? 1,
    subjectNum,
    subjectJxjyNum,
    jxjyNum,
    isEntity: !!reservation.isEntity,
    packageId: reservation.packageId,
    subPackageId: reservation.subPackageId,
    services,
    // checkout deletes booked entries by this id
    shopCartId: reservation.uuid ?? shopCartId,
  }
}
