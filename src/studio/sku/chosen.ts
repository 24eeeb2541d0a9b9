import { sortBy, sum, sumBy } from 'es-toolkit'
import { randomId } from '@/core/random'
import type { CartItem, CartService } from '../price/records'
import { type Attribute, type AttributeValue, Kind, type Sku, type SkuChoice } from './records'
import {
  attributesOf,
  extrasOf,
  partyOf,
  piecesOf,
  type Selection,
  styleOf,
  stylesInOrder,
} from './selection'

/** The selected SKUs with all their prices, in the product's order. */
export const chosenSkus = ({ offer, styles }: Selection): Sku[] =>
  [...offer.skus.values()].filter(sku => styles.some(({ skuId }) => skuId === sku.skuId))

export interface ChosenExtra {
  group: Attribute
  value: AttributeValue
  /** Pieces of goods; 1 for others. */
  count: number
}

const ORDER = [Kind.Service, Kind.Pack, Kind.Retail]

/** The selected extras of a SKU: services, then packs, then goods. */
export function chosenOffers(selection: Selection, skuId: number): ChosenExtra[] {
  const extras = attributesOf(selection, skuId).filter(({ type }) => ORDER.includes(type))
  return sortBy(extras, [({ type }) => ORDER.indexOf(type)]).flatMap(group =>
    extrasOf(styleOf(selection, skuId), group).map(value => ({
      group,
      value,
      count: group.type === Kind.Retail ? piecesOf(selection, value) : 1,
    })),
  )
}

export interface SelectedItem extends CartItem {
  id: number
  productId: number
  uuid: string
  categoryId: number
  categoryName: string
  productName: string
  img: string
}

/** The selection as cart items, for pricing and booking. */
export const toCartItems = (selection: Selection): SelectedItem[] =>
  chosenSkus(selection).map(sku => {
    const { skuId } = sku
    const peopleNum = partyOf(styleOf(selection, skuId))
    const extras = chosenOffers(selection, skuId)
    const packs = extras.filter(({ group }) => group.type === Kind.Pack)
    return {
      uuid: randomId(),
      id: skuId,
      productId: skuId,
      categoryId: sku.parentId,
      categoryName: sku.parentName,
      productName: sku.name,
      img: sku.material?.selected?.value ?? '',
      isEntity: !!sku.isEntity,
      num: 1,
      peopleNum,
      subjectNum: { 1: peopleNum },
      subjectJxjyNum: sumBy(packs, ({ value }) => value.items?.[0]?.num ?? 0),
      jxjyNum: [],
      services: extras.flatMap(extra => toService(sku, extra, peopleNum) ?? []),
    }
  })

function toService(
  { services }: Sku,
  { group, value, count }: ChosenExtra,
  peopleNum: number,
): CartService | undefined {
  // packs and services have separate ids, which can be equal
  if (group.type === Kind.Pack) return undefined
  const service = services.find(({ serviceId }) => serviceId === Number(value.valueId))
  if (!service) return undefined
  const { serviceId, name, type, material } = service
  const isEntity = type === 'retail'
  return {
    id: serviceId,
    serviceId,
    servicePackageId: value.items?.[0]?.servicePackageId ?? 0,
    type,
    name,
    isEntity,
    image: isEntity ? material?.selected?.value : undefined,
    num: count,
    peopleNum,
  }
}

/** One record per selected style, for the cart and the booking check. */
export const toChoices = (selection: Selection, spuId: number): SkuChoice[] =>
  stylesInOrder(selection).map(({ valueId, name, skuId, counts }) => {
    const extras = chosenOffers(selection, skuId)
    // options follow from the SKU, so they are not in the selection
    const options = attributesOf(selection, skuId)
      .filter(({ type }) => type === Kind.Option)
      .flatMap(({ values }) => values.filter(({ skuIds }) => skuIds.includes(skuId)))
    return {
      spuId,
      skuId,
      selectorConditions: [
        `${Kind.Style}_${valueId}`,
        ...options.map(option => `${Kind.Option}_${option.valueId}`),
        ...Object.entries(counts).map(([kind, count]) => `${kind}_${count}`),
        ...extras.map(({ group, value, count }) =>
          group.type === Kind.Retail
            ? `${group.type}_${value.valueId}_${count}`
            : `${group.type}_${value.valueId}`,
        ),
      ],
      selectorName: [name, ...extras.map(({ value }) => value.name)],
      totalShootNum: sum(Object.values(counts)),
      serviceList: extras.map(({ value }) => value.valueId),
    }
  })
