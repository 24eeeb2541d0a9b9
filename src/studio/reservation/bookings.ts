import type { StoreType } from '../brands/records'
import type { DiscountRule } from '../discount/records'
import { handleShopCartData, type Product, type ShopCartProd } from '../olderCatalogue'
import { priceNodes } from '../price/price'
import type { CartItem } from '../price/records'
import { chosenOffers, chosenSkus, type SelectedItem, toCartItems } from '../sku/chosen'
import { serviceText } from '../sku/serviceText'
import type { Selection } from '../sku/selection'
import type { Store } from '../store/records'
import {
  type CandidateStore,
  newReserveOrder,
  type ReserveOrder,
  type ReserveProduct,
  type ReserveService,
} from './records'

/** The customer's choice in the option sheet, with the package slot that it fills. */
export interface ReservedSelection {
  selection: Selection
  packageId?: number
  subPackageId?: number
  subpackageName?: string
  subpackageImg?: string
}

export function toReserveProducts({
  selection,
  packageId,
  subPackageId,
  subpackageName,
  subpackageImg,
}: ReservedSelection): ReserveProduct[] {
  const nodes = priceNodes(chosenSkus(selection))
  return toCartItems(selection).map(item => {
    const services = toReserveServices(selection, item)
    return {
      ...item,
      packageId,
      subPackageId,
      subpackageName,
      subpackageImg,
      shopCartId: item.uuid,
      jxjyNum: {},
      categoryName: `${item.categoryName}-${item.productName}`,
      productName: serviceText(services),
      priceFrom: nodes[item.productId]?.price?.from,
      services,
    }
  })
}

function toReserveServices(selection: Selection, item: SelectedItem): ReserveService[] {
  const priced = new Map(item.services?.map(service => [service.serviceId, service]))
  return chosenOffers(selection, item.productId).flatMap(({ group, value }) =>
    (value.items ?? [])
      .filter(({ serviceId }) => serviceId)
      .map(({ serviceId, servicePackageId = 0, num, type }) => {
        const { image, num: chosenNum = num } = priced.get(serviceId) ?? {}
        const isEntity = type === 'retail'
        const name = [item.categoryName, value.name].filter(Boolean).join('-')
        return {
          id: serviceId,
          serviceId,
          servicePackageId,
          type,
          name: value.name,
          groupName: group.name,
          image,
          num: chosenNum,
          peopleNum: item.peopleNum,
          isEntity,
          ...(isEntity && { retailProData: { name, image, num: chosenNum } }),
        }
      }),
  )
}

/** A product of the older catalogue with its chosen options. */
export type ChosenProduct = ShopCartProd &
  Pick<ReserveProduct, 'subpackageName' | 'subpackageImg'> & {
    /** Contains the brand line. */
    shopCart: { module?: StoreType }
  }

export function handleShopCartToReserveProduct(product: ChosenProduct): ReserveProduct {
  const { shopCart: item, name, productNote, retailSkus } = product
  return {
    ...item,
    id: item.productId,
    productId: item.productId!,
    categoryId: product.parentId,
    categoryName: product.fullName,
    subpackageName: product.subpackageName,
    subpackageImg: product.subpackageImg,
    // the note begins with the product's name
    productName: name ? productNote.slice(name.length + 1) : productNote,
    img: (item.isEntity && retailSkus?.[0]?.mainImg) || product.imgForSelect,
    price: product.calcPrice ?? 0,
    shopCartId: product.shopCartId,
    services: (item.services ?? []) as ReserveService[],
  }
}

/** Goods in a package of the older catalogue. */
export interface ShopCartRetailSku {
  shopCartId: number | string
  skuId: number
  skuName: string
  retailProductId: number
  retailProductName: string
  num: number
  peopleNum?: number
  packageId?: number
  subPackageId?: number
  calcPrice?: number
  imgForSelect: string
}

export const handleShopCartRetailToReserveProduct = (sku: ShopCartRetailSku): ReserveProduct => ({
  productId: sku.skuId,
  productName: sku.skuName,
  categoryId: sku.retailProductId,
  categoryName: sku.retailProductName,
  img: sku.imgForSelect,
  price: sku.calcPrice ?? 0,
  num: sku.num,
  peopleNum: sku.peopleNum ?? 1,
  isEntity: true,
  packageId: sku.packageId,
  subPackageId: sku.subPackageId,
  shopCartId: sku.shopCartId,
  jxjyNum: [],
  services: [],
})

/** A booking that an employee has prepared for a customer. */
export interface StaffBooking {
  storeCityId: number | string
  storeType: StoreType
  storeId: number
  /** The stores that the customer can choose. */
  storeIds: number[]
  productInfo: (CartItem & { productId: number })[]
  onlyWorkDay: boolean
  discountRuleDetail?: DiscountRule
  orderExtend: object
}

/** Leaves out products that are no longer sold. */
export function staffReserveOrder(
  booking: StaffBooking,
  productById: Record<number, Product>,
  cityStores: Store[],
): ReserveOrder {
  const { storeCityId, storeType, storeId, storeIds, onlyWorkDay, orderExtend } = booking
  return newReserveOrder({
    cityId: String(storeCityId),
    storeType,
    storeId,
    storeList: cityStores
      .filter(({ id }) => storeIds.includes(id))
      .map(({ id, name, type, priceAreaId, distance }) => ({
        storeId: id,
        name,
        type,
        priceAreaId,
        distance,
        tags: [],
        weight: 0,
      })),
    onlyWorkDay,
    orderExtend,
    products: booking.productInfo
      .filter(({ productId }) => productById[productId])
      .map(item => handleShopCartToReserveProduct(handleShopCartData(productById[item.productId], item))),
  })
}

/** An existing order whose time is changed, or whose viewing is booked. */
export interface OrderToReserve {
  id: number
  num: string
  storeId: number
  storeType: StoreType
  storeCityId: number | string
  storeList?: CandidateStore[]
  onlyWorkDay?: boolean
  lookPhotoAppointment?: {
    noticeTime?: string
    appointmentInfo?: { storeId: number; storeCityId: number | string }
  }
  productInfo: {
    id: number
    num: number
    peopleNum?: number
    jxjyNum?: number[]
    subPackageId?: number
    services?: { id: number; num: number; peopleNum: number }[]
  }[]
}

export function orderToReserveOrder(order: OrderToReserve): ReserveOrder {
  const { noticeTime, appointmentInfo } = order.lookPhotoAppointment ?? {}
  const { storeId, storeCityId } = appointmentInfo ?? order
  return newReserveOrder({
    id: String(order.id),
    orderNum: order.num,
    cityId: String(storeCityId),
    storeId,
    storeType: order.storeType,
    storeList: order.storeList ?? [],
    noticeTime,
    onlyWorkDay: order.onlyWorkDay,
    products: order.productInfo.map(
      ({ id, num, peopleNum, jxjyNum = [], subPackageId = 0, services = [] }) => ({
        productId: id,
        num,
        peopleNum: peopleNum || 1,
        jxjyNum,
        subPackageId,
        services: services.map(({ id: serviceId, ...service }) => ({ ...service, serviceId })),
      }),
    ),
  })
}
