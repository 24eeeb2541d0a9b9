import { sumMoney } from '@/core/money'
import { goodsAmount, isPriced, nodeAmount, retouchAmount } from '../price/amounts'
import { priceNodes, rowOf } from '../price/price'
import { type NodeMap, serviceNode } from '../price/records'
import { DEFAULT_PREVIEW_IMG } from '../product/defaultPictures'
import { type ChosenExtra, chosenOffers, chosenSkus } from './chosen'
import { type Attribute, type AttributeValue, Kind, type Material, type Sku, type Tip } from './records'
import {
  attributesOf,
  type ChosenStyle,
  extrasOf,
  firstSkuOf,
  offersOf,
  openAttributes,
  partyOf,
  piecesOf,
  type Selection,
  stylesInOrder,
} from './selection'

/** A stepper for a style's people or pets. */
interface CountRow {
  style: ChosenStyle
  kind: Kind
  name: string
  count: number
  min: number
  max: number
}

/** Extras that are available for the current selection. */
export interface ExtraGroup {
  attribute: Attribute
  /** The styles that have them; empty when all do. */
  styles: string
  /** Number of selected styles that can have them. */
  styleCount: number
  /** The total number of retouched photos. */
  photos?: string
  values: ExtraValue[]
}

interface ExtraValue extends AttributeValue {
  isChosen: boolean
  /** The styles that have it; if none does, those that a tap gives it to. Empty when the group says the same. */
  styles: string
  /** Surcharge in yuan. */
  price: number
  /** Pieces of goods. */
  count: number
}

/** The rows of the option sheet below the styles. */
export function optionRows(selection: Selection) {
  const nodes = priceNodes(chosenSkus(selection), 'area')
  const attributes = openAttributes(selection)
  const of = (kind: Kind) => attributes.filter(({ type }) => type === kind)
  const extras = (kind: Kind) =>
    of(kind)
      .map(attribute => toExtraGroup(selection, attribute, nodes))
      .filter(({ values }) => values.length)
  return {
    counts: stylesInOrder(selection).flatMap(style => countRows(selection, style)),
    services: extras(Kind.Service),
    packs: extras(Kind.Pack),
    retail: extras(Kind.Retail),
  }
}

/** People first, then the pets that can join them. */
function countRows(selection: Selection, style: ChosenStyle): CountRow[] {
  const { skuId, counts } = style
  const attributes = attributesOf(selection, skuId)
  const people = attributes.find(({ type }) => type === Kind.People)
  if (!people || people.isHidden) return []
  const sku = selection.offer.skus.get(skuId)
  return [people, ...attributes.filter(({ type }) => type === Kind.Pets)].map(({ type, name, values }) => {
    const { minNum = 1, maxNum = minNum } = values[0].limit ?? {}
    const count = counts[type]
    // people and pets share the maximum
    const room = sku?.shooting?.pet ? sku.maxPeopleNum - (partyOf(style) - count) : Infinity
    return { style, kind: type, name, count, min: minNum, max: Math.min(maxNum, room) }
  })
}

/** The names of some selected styles; empty for all. */
function stylesText(selection: Selection, styles: ChosenStyle[]) {
  const names = stylesInOrder(selection).flatMap(style => (styles.includes(style) ? style.name : []))
  return names.length === selection.styles.length ? '' : names.join('、')
}

function toExtraGroup(selection: Selection, attribute: Attribute, nodes: NodeMap): ExtraGroup {
  const { skuIds, tips = [] } = attribute
  const tip = tips.at(-1)
  const covered = selection.styles.filter(({ skuId }) => skuIds.includes(skuId))
  const groupStyles = stylesText(selection, covered)
  return {
    attribute,
    styleCount: covered.length,
    styles: groupStyles,
    photos: tip && concerns(selection, tip) ? tip.content.value : undefined,
    values: attribute.values.flatMap(value => {
      const owners = covered.filter(style => extrasOf(style, attribute).includes(value))
      const buyers = owners.length
        ? owners
        : covered.filter(style => offersOf(style, attribute).includes(value))
      if (!buyers.length) return []
      const styles = stylesText(selection, buyers)
      return {
        ...value,
        isChosen: owners.length > 0,
        styles: styles === groupStyles ? '' : styles,
        price: sumMoney(
          ...buyers.map(style => extraPrice(attribute, value, nodes, style.skuId, partyOf(style))),
        ),
        count: piecesOf(selection, value),
      }
    }),
  }
}

const concerns = ({ styles }: Selection, { skuIds }: Tip) =>
  styles.some(({ skuId }) => skuIds.includes(skuId))

/** Notes on the selected styles. */
export const styleTips = (selection: Selection) =>
  (selection.offer.style?.tips ?? []).filter(tip => concerns(selection, tip))

interface StyleCard {
  valueId: string
  name: string
  isChosen: boolean
  img?: string
  /** The lowest price in yuan. */
  price?: number
}

export const styleCards = ({ offer, styles }: Selection): StyleCard[] =>
  (offer.style?.values ?? []).map(value => {
    const { valueId, name } = value
    const chosen = styles.find(style => style.valueId === valueId)
    const sku = offer.skus.get(chosen?.skuId ?? firstSkuOf(offer, value) ?? 0)
    return {
      valueId,
      name,
      isChosen: !!chosen,
      img: sku?.material?.selected?.value,
      price: rowOf(sku?.prices, 'area')?.price,
    }
  })

function extraPrice(
  { type }: Attribute,
  { valueId, items }: AttributeValue,
  nodes: NodeMap,
  skuId: number,
  peopleNum: number,
) {
  const node = type === Kind.Pack ? nodes[skuId] : serviceNode(nodes, skuId, Number(valueId))
  if (!isPriced(node)) return 0
  if (type === Kind.Pack) return retouchAmount(items?.[0]?.num ?? 0, peopleNum, node.price, node.photoNum)
  return type === Kind.Retail ? goodsAmount(node, 1) : nodeAmount(node, { peopleNum, num: 1 })
}

/** A thumbnail of the selection. */
interface Thumbnail {
  key: string
  name: string
  /** With the name of its style. */
  fullName: string
  skuId: number
  img: string
  /** The large picture. */
  reviewImg: string
}

/** The selected styles with their extras, last changed first. */
export const thumbnails = (selection: Selection): Thumbnail[] =>
  selection.styles.flatMap(({ valueId, name: fullName, skuId }) => {
    const sku = selection.offer.skus.get(skuId)
    if (!sku) return []
    const extras = chosenOffers(selection, skuId)
    const packs = attributesOf(selection, skuId).filter(({ type }) => type === Kind.Pack)
    // with a single choice of packs, the chosen pack is shown in place of the style
    const isShownByPack =
      packs.length === 1 && !packs[0].limit?.isMultiple && extras.some(({ group }) => group === packs[0])
    const style = { key: valueId, name: fullName, fullName, skuId, ...picturesOf(sku.material) }
    return [
      ...(isShownByPack ? [] : [style]),
      ...extras.map(extra => ({
        key: `${valueId}-${extra.value.valueId}`,
        name: fullName + extra.value.name,
        fullName,
        skuId,
        ...picturesOf(materialOf(sku, extra) ?? sku.material),
      })),
    ]
  })

const picturesOf = (material: Material = {}) => {
  const img = material.selected?.value || DEFAULT_PREVIEW_IMG
  return { img, reviewImg: material.selectedDetails?.[0]?.value ?? img }
}

const materialOf = ({ services, servicePackages }: Sku, { group, value }: ChosenExtra) =>
  group.type === Kind.Pack
    ? servicePackages.find(({ servicePackageId }) => servicePackageId === Number(value.valueId))?.material
    : services.find(({ serviceId }) => serviceId === Number(value.valueId))?.material
