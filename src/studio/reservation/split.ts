import { partition, sortBy, uniqBy } from 'es-toolkit'
import type { DayStore } from './days'
import { newReserveOrder, type ReserveOrder, type ReserveProduct } from './records'

type StoreProducts = Pick<DayStore, 'productGroup'>

/** Products of a package need a store that offers the same package. */
export const canShoot = ({ productGroup }: StoreProducts, { productId, subPackageId }: ReserveProduct) =>
  productGroup.some(
    other => other.productId === productId && (other.subPackageId || 0) === (subPackageId || 0),
  )

/**
 * Splits the products into those that a store can shoot, and the rest. A visit needs at least one shoot, not
 * only goods.
 */
export function splitByStore(products: ReserveProduct[], store: StoreProducts) {
  const [here, remaining] = partition(products, product => canShoot(store, product))
  return remaining.length && here.every(({ isEntity }) => isEntity)
    ? { here: [], remaining: products }
    : { here, remaining }
}

/** A booking for the remaining products. */
export const bookingFor = ({ cityId, storeType, storeList }: ReserveOrder, products: ReserveProduct[]) =>
  newReserveOrder({ cityId, storeType, storeList: [...storeList], products })

/** Undoes the last split. */
export function mergeLastTwo(bookings: ReserveOrder[]) {
  if (bookings.length < 2) return bookings
  const [before, last] = bookings.slice(-2)
  const storeList = uniqBy([...before.storeList, ...last.storeList], ({ storeId }) => storeId)
  const merged = bookingFor({ ...before, storeList }, [...before.products, ...last.products])
  return [...bookings.slice(0, -2), { ...merged, id: before.id }]
}

/** A product or a package in the summary of a booking. */
export interface Tile {
  name: string
  /** The chosen options. */
  note: string
  img: string
  products: ReserveProduct[]
}

/** One tile per package, and one per other product, in order of appearance. */
export function foldPackages(products: ReserveProduct[]): Tile[] {
  const shot = products.filter(({ isEntity }) => !isEntity)
  return shot.flatMap((product): Tile[] => {
    const { subPackageId, categoryName = '', productName = '', img = '' } = product
    if (!subPackageId) return [{ name: categoryName, note: productName, img, products: [product] }]
    const group = products.filter(other => other.subPackageId === subPackageId)
    if (group.find(({ isEntity }) => !isEntity) !== product) return []
    return [
      {
        name: product.subpackageName || categoryName,
        note: '',
        img: product.subpackageImg || img,
        products: group,
      },
    ]
  })
}

/** Like `foldPackages`, but with packages after single products, sorted by id. */
export const foldPackagesLast = (products: ReserveProduct[]) =>
  sortBy(foldPackages(products), [({ products: [first] }) => first.subPackageId ?? 0])

/** Sorts tiles that the store can shoot first. */
export const shootableFirst = (tiles: Tile[], store: StoreProducts) =>
  sortBy(
    tiles.map(tile => ({ ...tile, canReserve: tile.products.every(product => canShoot(store, product)) })),
    [({ canReserve }) => Number(!canReserve)],
  )
