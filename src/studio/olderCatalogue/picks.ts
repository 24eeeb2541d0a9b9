import { clamp, difference, omit, orderBy, partition, sum, without } from 'es-toolkit'
import type { StoreType } from '../brands/records'
import type { CartItem } from '../price/records'
import { admits, type OptionGroup, optionGroupsOf, productsOf } from './options'
import type { Product } from './product'

/** The customer's choices for one product. */
export interface ProductPick {
  peopleNum: number
  /** People by kind, for products that distinguish them. */
  counter?: Record<number, number>
  /** Option ids by group key. */
  options: Record<string, number[]>
  /** Pieces by size. Default: 1. */
  quantities: Record<number, number>
  /** Order of the last change. Undefined for goods that were added with a product. */
  touched?: number
}

/** By product id. Immutable; a refused change returns the same object. */
export type Picks = Record<number, ProductPick>

/** A picked product for pricing and booking. */
export interface ShopCartItem extends CartItem, Pick<Product, 'nodeType' | 'notBuyChristmasCategory'> {
  productId: number
  counter?: Record<number, number>
  jxjyNum: number[]
  services: { id: number; serviceId: number; num: number; peopleNum: number }[]
  retailProductIds?: number[]
  module?: StoreType
}

const GONGGE_NAMES = ['四宫格', '六宫格', '九宫格']

/** In the order of the page. */
export const pickedProducts = (node: Product, picks: Picks) => productsOf(node).filter(({ id }) => picks[id])

const isShot = ({ isEntity }: Product) => !isEntity
const linkedTo = (products: Product[]) => products.flatMap(({ retailProductId = [] }) => retailProductId)
const nextTouch = (picks: Picks) => Math.max(0, ...Object.values(picks).map(({ touched = 0 }) => touched)) + 1

/** Preselects the usual number of people, and the first suitable option of each required group. */
function newPick(product: Product): ProductPick {
  const people = usualPeople(product)
  const options = optionsBy(product, ({ required, options }) => {
    const first = required && options.find(option => admits(option, people.peopleNum))
    return first ? [first.id] : []
  })
  return { ...people, options, quantities: {} }
}

const optionsBy = (product: Product, idsOf: (group: OptionGroup) => number[]) =>
  Object.fromEntries(optionGroupsOf(product).map(group => [group.key, idsOf(group)]))

/** Starts each kind of people at its minimum, then raises them in turn up to the usual total. */
function usualPeople({ defaultPeopleNum, minPeopleNum, peopleNumConfig: kinds }: Product) {
  const usual = defaultPeopleNum || minPeopleNum
  if (!kinds?.length) return { peopleNum: usual }
  const counter = Object.fromEntries(kinds.map(({ id, minNum }) => [id, minNum]))
  const total = () => sum(Object.values(counter))
  for (let round = 0; round < usual; round++)
    for (const { id, maxNum } of kinds) if (total() < usual && counter[id] < maxNum) counter[id]++
  return { peopleNum: total(), counter }
}

/** Linked goods are reset, even if they were picked before. */
function withProduct(node: Product, picks: Picks, product: Product, goodsIds: number[]): Picks {
  const goods = productsOf(node).filter(({ id }) => goodsIds.includes(id))
  return {
    ...picks,
    ...Object.fromEntries(goods.map(article => [article.id, newPick(article)])),
    [product.id]: { ...newPick(product), touched: nextTouch(picks) },
  }
}

/** Preselects the first product and its first linked goods. */
export function openingPicks(node: Product): Picks {
  const first = productsOf(node).find(isShot)
  return first ? withProduct(node, {}, first, linkedTo([first]).slice(0, 1)) : {}
}

/**
 * Restores earlier picks that are still available. Empty when no shoot is left; without `multiple`, only one
 * product is kept.
 */
export function restorePicks(node: Product, items: readonly ShopCartItem[], multiple?: boolean): Picks {
  const picks: Picks = {}
  const [kept, removed] = partition(items, item => productsOf(node).some(({ id }) => id === item.productId))
  // goods are removed with the last product that they are linked to
  const removedGoods = difference(goodsOf(removed), goodsOf(kept))
  for (const [index, item] of items.entries()) {
    if (removedGoods.includes(item.productId)) continue
    const product = productsOf(node).find(({ id }) => id === item.productId)
    if (product) picks[product.id] = { ...restorePick(product, item), touched: items.length - index }
  }
  const shootIds = pickedProducts(node, picks)
    .filter(isShot)
    .map(({ id }) => id)
  if (!shootIds.length) return {}
  return multiple ? picks : omit(picks, without(shootIds, Math.min(...shootIds)))
}

const goodsOf = (items: ShopCartItem[]) => items.flatMap(({ retailProductIds = [] }) => retailProductIds)

function restorePick(product: Product, item: ShopCartItem): ProductPick {
  const { minPeopleNum, maxPeopleNum, peopleNumConfig: kinds = [], retailSkus = [] } = product
  const stillFit =
    item.peopleNum === clamp(item.peopleNum, minPeopleNum, maxPeopleNum) &&
    String(kinds.map(({ id }) => id).sort()) === String(Object.keys(item.counter ?? {}).sort())
  const people = stillFit ? { peopleNum: item.peopleNum, counter: item.counter } : usualPeople(product)
  const serviceIds = item.services.map(({ serviceId }) => serviceId)
  const options = optionsBy(product, group =>
    admitted(group, group.kind === 'grid' ? item.jxjyNum : serviceIds, people.peopleNum),
  )
  const quantities = retailSkus.flatMap(({ id, maxPeopleNum: most }) =>
    item.services.filter(({ serviceId }) => serviceId === id).map(({ num }) => [id, Math.min(num, most)]),
  )
  // goods need a size
  if (options.size && !options.size.length) return newPick(product)
  return { ...people, options, quantities: Object.fromEntries(quantities) }
}

const admitted = ({ options }: OptionGroup, ids: number[], people: number) =>
  ids.filter(id => options.some(option => option.id === id && admits(option, people)))

/** Selects or removes a product with its linked goods. Goods cannot remain without a shoot. */
export function chooseProducts(node: Product, picks: Picks, product: Product, multiple?: boolean): Picks {
  const shoots = pickedProducts(node, picks).filter(isShot)
  const isPicked = !!picks[product.id]
  if (product.isEntity) {
    if (!isPicked) return shoots.length ? withProduct(node, picks, product, []) : picks
    return linkedTo(shoots).includes(product.id) ? picks : omit(picks, [product.id])
  }

  const staying = multiple ? shoots.filter(({ id }) => id !== product.id) : []
  if (isPicked && !staying.length) return {}
  const leaving = shoots.filter(shoot => !staying.includes(shoot))
  const leavingGoods = linkedTo(leaving).filter(id => !linkedTo(staying).includes(id))
  const rest = omit(picks, [...leaving.map(({ id }) => id), ...leavingGoods])
  return isPicked ? rest : withProduct(node, rest, product, linkedTo([product]))
}

/** Selects or removes an option. A required group keeps at least one. */
export function chooseOptions(picks: Picks, productId: number, group: OptionGroup, id: number): Picks {
  const pick = picks[productId]
  const before = pick.options[group.key]
  const others = before.filter(other => other !== id)
  const isChosen = before.includes(id)
  const isRefused = isChosen
    ? group.required && !others.length
    : !admitted(group, [id], pick.peopleNum).length
  if (isRefused) return picks

  const ids = isChosen ? others : group.multiple ? [id, ...others] : [id]
  const changed =
    group.kind === 'size' ? { quantities: omit(pick.quantities, [id]) } : { touched: nextTouch(picks) }
  return { ...picks, [productId]: { ...pick, ...changed, options: { ...pick.options, [group.key]: ids } } }
}

/** Sets the number of people, in total or of one kind, and removes options that do not allow it. */
export function setPeople(picks: Picks, product: Product, count: number, kindId?: number): Picks {
  const pick = picks[product.id]
  const counter = kindId === undefined ? undefined : { ...pick.counter, [kindId]: count }
  const peopleNum = counter ? sum(Object.values(counter)) : count
  if (peopleNum < product.minPeopleNum || peopleNum > product.maxPeopleNum) return picks
  const options = optionsBy(product, group => admitted(group, pick.options[group.key], peopleNum))
  return { ...picks, [product.id]: { ...pick, peopleNum, counter, options } }
}

export function setQuantity(picks: Picks, productId: number, skuId: number, quantity: number): Picks {
  const pick = picks[productId]
  return { ...picks, [productId]: { ...pick, quantities: { ...pick.quantities, [skuId]: quantity } } }
}

/** The picked products by id, with their chosen options. */
const entriesOf = (node: Product, picks: Picks) =>
  orderBy(pickedProducts(node, picks), ['id'], ['asc']).map(product => {
    const pick = picks[product.id]
    const groups = optionGroupsOf(product)
    const chosen = (ofGrids: boolean) =>
      groups
        .filter(({ kind }) => (kind === 'grid') === ofGrids)
        .flatMap(({ key, options }) => pick.options[key].flatMap(id => options.filter(one => one.id === id)))
    return { product, pick, groups, services: chosen(false), grids: chosen(true) }
  })

/** Whether all obligatory services and prints are chosen. For services, any group counts. */
export const isComplete = (node: Product, picks: Picks) =>
  entriesOf(node, picks).every(({ groups, services, grids }) =>
    groups.every(({ kind, required }) => !required || (kind === 'grid' ? grids : services).length > 0),
  )

export const toItems = (node: Product, picks: Picks, brand?: StoreType): ShopCartItem[] =>
  entriesOf(node, picks).map(({ product, pick: { peopleNum, counter, quantities }, services, grids }) => ({
    id: product.id,
    productId: product.id,
    categoryId: node.id,
    nodeType: product.nodeType,
    module: brand,
    num: 1,
    peopleNum,
    counter,
    isEntity: product.isEntity,
    jxjyNum: grids.map(({ id }) => id),
    services: services.map(({ id }) => ({ id, serviceId: id, peopleNum, num: quantities[id] ?? 1 })),
    retailProductIds: product.retailProductId,
    notBuyChristmasCategory: product.notBuyChristmasCategory,
  }))

/** One picture per pick, last changed product first. */
export const thumbnails = (node: Product, picks: Picks) =>
  orderBy(entriesOf(node, picks), [({ pick }) => pick.touched ?? Infinity], ['desc']).flatMap(
    ({ product, services, grids }) => {
      if (product.isEntity) return services.map(({ img }) => ({ name: product.name, img }))
      if (!services.length && !grids.length) return [{ name: product.name, img: product.imgForShow }]
      return [
        ...services.map(({ name, img }) => ({
          name: GONGGE_NAMES.includes(name) ? product.name + name : name,
          img,
        })),
        ...grids.map(({ name, img }) => ({ name: product.name + name, img })),
      ]
    },
  )

/** Such as "经典灰-妆发造型、经典灰-九宫格、自然光". */
export const picksText = (node: Product, picks: Picks) =>
  entriesOf(node, picks)
    .flatMap(({ product, services, grids }) => {
      const options = [...services, ...grids]
      return options.length ? options.map(({ name }) => `${product.name}-${name}`) : product.name
    })
    .join('、')
