import { partition, sortBy, uniqBy } from 'es-toolkit'
import type { DayStore } from './days'
import { newReserveOrder, type ReserveOrder, type ReserveProduct } from './records'

type Studio = Pick<DayStore, 'productGroup'>

/** A product of a package can be shot only where that very package is offered. */
export const canShoot = ({ productGroup }: Studio, { productId, subPackageId }: ReserveProduct) =>
  productGroup.some(
    other => other.productId === productId && (other.subPackageId || 0) === (subPackageId || 0),
  )

/** What a store takes of the products, and what remains. Nobody visits a store for retail articles alone. */
export function splitByStore(products: ReserveProduct[], store: Studio) {
  const [here, remaining] = partition(products, product => canShoot(store, product))
  return remaining.length && here.every(({ isEntity }) => isEntity)
    ? { here: [], remaining: products }
    : { here, remaining }
}

/** A booking for the products that still need a store and a time. */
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

/** A product or a whole package, as lists of a booking show it. */
export interface Tile {
  name: string
  /** What was chosen with it. */
  note: string
  img: string
  products: ReserveProduct[]
}

/** A tile for each package and each product outside one, in the order in which they are first seen. */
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

/** The same with products first, then the packages by their ids. */
export const foldPackagesLast = (products: ReserveProduct[]) =>
  sortBy(foldPackages(products), [({ products: [first] }) => first.subPackageId ?? 0])

/** Tiles that a store can shoot as a whole come first. */
export const shootableFirst = (tiles: Tile[], store: Studio) =>
  sortBy(
    tiles.map(tile => ({ ...tile, canReserve: tile.products.every(product => canShoot(store, product)) })),
    [({ canReserve }) => Number(!canReserve)],
  )
