import { sumMoney } from '@/core/money'
import { articleAmount, isPriced, nodeAmount, retouchAmount } from '../price/amounts'
import { priceNodes, rowOf } from '../price/price'
import { type NodeMap, serviceNode } from '../price/records'
import { DEFAULT_PREVIEW_IMG } from '../product/defaultPictures'
import { type ChosenExtra, chosenOffers, chosenSkus } from './chosen'
import { type Attribute, type AttributeValue, Kind, type Material, type Sku, type Tip } from './records'
import {
  attributesOf,
  countOf,
  firstSkuOf,
  openAttributes,
  openValues,
  partyOf,
  type Selection,
} from './selection'

/** What the option sheet shows of a selection. */

/** A number of people or pets, within what is possible beside the others. */
export interface CountRow {
  attribute: Attribute
  /** The styles that it concerns, when there are others. */
  styles: string
  count: number
  min: number
  max: number
}

/** Extras that can be had with the present choice. */
export interface ExtraGroup {
  attribute: Attribute
  styles: string
  /** How many of the chosen styles get what is chosen here. */
  styleCount: number
  /** How many retouched photos there will be in all. */
  photos?: string
  values: ExtraValue[]
}

export interface ExtraValue extends AttributeValue {
  isChosen: boolean
  /** What it adds to the price, in yuan. */
  price: number
  /** Pieces of a retail article. */
  count: number
}

export function lists(selection: Selection) {
  const nodes = priceNodes(chosenSkus(selection), 'area')
  const attributes = openAttributes(selection)
  const of = (kind: Kind) => attributes.filter(({ type }) => type === kind)
  const extras = (kind: Kind) =>
    of(kind)
      .map(attribute => toExtraGroup(selection, attribute, nodes))
      .filter(({ values }) => values.length)
  return {
    /** Each with the pets that may come along. */
    counts: of(Kind.People)
      .filter(({ isHidden }) => !isHidden)
      .flatMap(people => [
        people,
        ...of(Kind.Pets).filter(pets => stylesWith(selection, people, pets).length),
      ])
      .map(attribute => toCountRow(selection, attribute)),
    services: extras(Kind.Service),
    packs: extras(Kind.Pack),
    retail: extras(Kind.Retail),
  }
}

const stylesWith = ({ styles }: Selection, ...attributes: Attribute[]) =>
  styles.filter(({ skuId }) => attributes.every(({ skuIds }) => skuIds.includes(skuId)))

const nameOf = ({ offer }: Selection, valueId: string) =>
  offer.style?.values.find(value => value.valueId === valueId)?.name ?? ''

function stylesText(selection: Selection, attribute: Attribute) {
  const concerned = stylesWith(selection, attribute)
  if (concerned.length === selection.styles.length) return ''
  return concerned.map(({ valueId }) => nameOf(selection, valueId)).join('、')
}

function toCountRow(selection: Selection, attribute: Attribute): CountRow {
  const { minNum = 1, maxNum = minNum } = attribute.values[0].limit ?? {}
  const other = attribute.type === Kind.People ? Kind.Pets : Kind.People
  // people and pets share the room in front of the camera
  const room = stylesWith(selection, attribute).flatMap(({ skuId }) => {
    const sku = selection.offer.skus.get(skuId)
    return sku?.shooting?.pet ? sku.maxPeopleNum - (countOf(selection, skuId, other) ?? 0) : []
  })
  return {
    attribute,
    styles: stylesText(selection, attribute),
    count: selection.counts[attribute.attributeId],
    min: minNum,
    max: Math.min(maxNum, ...room),
  }
}

function toExtraGroup(selection: Selection, attribute: Attribute, nodes: NodeMap): ExtraGroup {
  const { attributeId, tips = [] } = attribute
  const tip = tips[tips.length - 1]
  return {
    attribute,
    styleCount: stylesWith(selection, attribute).length,
    styles: stylesText(selection, attribute),
    photos: tip && concerns(selection, tip) ? tip.content.value : undefined,
    values: openValues(selection, attribute).map(({ value, takers }) => ({
      ...value,
      isChosen: selection.chosen[attributeId].includes(value.valueId),
      price: sumMoney(
        ...takers.map(skuId => extraPrice(attribute, value, nodes, skuId, partyOf(selection, skuId))),
      ),
      count: selection.pieces[value.valueId] ?? 1,
    })),
  }
}

const concerns = ({ styles }: Selection, { skuIds }: Tip) =>
  styles.some(({ skuId }) => skuIds.includes(skuId))

/** What there is to know about the chosen styles. */
export const styleTips = (selection: Selection) =>
  (selection.offer.style?.tips ?? []).filter(tip => concerns(selection, tip))

export interface StyleCard {
  valueId: string
  name: string
  isChosen: boolean
  img?: string
  /** What it costs to begin with, in yuan. */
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
  return type === Kind.Retail ? articleAmount(node, 1) : nodeAmount(node, { peopleNum, num: 1 })
}

/** One thing that was chosen, in pictures. */
export interface StripItem {
  key: string
  name: string
  /** Of the style. */
  fullName: string
  skuId: number
  img: string
  /** A larger one, to look at. */
  reviewImg: string
}

/** The chosen styles with their extras, the last touched first. */
export const strip = (selection: Selection): StripItem[] =>
  selection.styles.flatMap(({ valueId, skuId }) => {
    const sku = selection.offer.skus.get(skuId)
    if (!sku) return []
    const fullName = nameOf(selection, valueId)
    const extras = chosenOffers(selection, skuId)
    const packs = attributesOf(selection, skuId).filter(({ type }) => type === Kind.Pack)
    // a pack that is one of several sizes of the style stands for it
    const isInPack =
      packs.length === 1 && !packs[0].limit?.isMultiple && extras.some(({ group }) => group === packs[0])
    const own = { key: valueId, name: fullName, fullName, skuId, ...picturesOf(sku.material) }
    return [
      ...(isInPack ? [] : [own]),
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
