import { uniq } from 'es-toolkit'
import { type Attribute, type AttributeValue, Kind, type Sku, type SkuSelector } from './records'

/**
 * The customer's selection for a product. Immutable: each change returns a new one. Everything that follows
 * from it, such as the available services, is computed.
 */
export interface Selection {
  readonly offer: Offer
  /** Last changed first. */
  readonly styles: readonly ChosenStyle[]
  /**
   * Selected values by attribute id, shared by all styles. Values that are unavailable for now are kept, in
   * case they become available again.
   */
  readonly chosen: Readonly<Record<number, readonly string[]>>
  /** Pieces of goods, by value id. */
  readonly pieces: Readonly<Record<string, number>>
}

export interface ChosenStyle {
  valueId: string
  name: string
  skuId: number
  /** Its people and pets, by kind. */
  counts: Readonly<Record<number, number>>
}

/** The product's options, indexed for the rules below. */
interface Offer {
  style?: Attribute
  /** Only one style can be selected. */
  isSingle: boolean
  skus: ReadonlyMap<number, Sku>
  /** Attributes by SKU id. */
  attributes: ReadonlyMap<number, Attribute[]>
}

/** Creates the preselection. `single` allows only one style. */
export function build(record: SkuSelector, { single = false } = {}): Selection {
  const { invalidCause, attributes, skus, defaultSkus } = record
  const style = invalidCause ? undefined : attributes.find(({ type }) => type === Kind.Style)
  const offer: Offer = {
    style,
    isSingle: single || !style?.limit?.isMultiple,
    skus: new Map(skus.map(sku => [sku.skuId, sku])),
    attributes: attributesBySku(attributes),
  }
  const styles = defaultSkus.flatMap(({ defaultSkuId, defaultConditions }) => {
    const value = style?.values.find(({ skuIds }) => skuIds.includes(defaultSkuId))
    return value ? toChosenStyle(offer, value, defaultSkuId, defaultConditions) : []
  })

  const chosen: Record<number, string[]> = {}
  const pieces: Record<string, number> = {}
  // styles can share an attribute but differ in its value
  const conditionsOf = (skuIds: number[]) =>
    defaultSkus.flatMap(sku => (skuIds.includes(sku.defaultSkuId) ? sku.defaultConditions : []))
  for (const { type, attributeId, values } of attributes) {
    if (!isExtra(type)) continue
    chosen[attributeId] = []
    for (const { valueId, skuIds } of values) {
      const conditions = conditionsOf(skuIds)
      const pieceCount = type === Kind.Retail ? numberIn(conditions, `${type}_${valueId}_`) : undefined
      if (pieceCount) pieces[valueId] = pieceCount
      if (pieceCount || conditions.includes(`${type}_${valueId}`)) chosen[attributeId].push(valueId)
    }
  }
  return fillRequired({ offer, styles, chosen, pieces })
}

/** A style with the number of people and pets of an earlier selection, or the usual one. */
function toChosenStyle(
  { attributes }: Offer,
  { valueId, name }: AttributeValue,
  skuId: number,
  earlier: string[] = [],
): ChosenStyle {
  const counts: Record<number, number> = {}
  for (const { type, values } of attributes.get(skuId) ?? [])
    if (isCounted(type)) counts[type] = numberIn(earlier, `${type}_`) ?? usualCount(values[0])
  return { valueId, name, skuId, counts }
}

function attributesBySku(attributes: Attribute[]) {
  const bySku = new Map<number, Attribute[]>()
  for (const attribute of attributes) {
    if (attribute.type === Kind.Style || attribute.type === Kind.ShootTime) continue
    for (const id of attribute.skuIds) {
      const known = bySku.get(id)
      if (known) known.push(attribute)
      else bySku.set(id, [attribute])
    }
  }
  return bySku
}

const isCounted = (kind: Kind) => kind === Kind.People || kind === Kind.Pets
/** Services, packs of retouched photos and goods. */
const isExtra = (kind: Kind) => kind === Kind.Service || kind === Kind.Pack || kind === Kind.Retail

const usualCount = ({ limit }: AttributeValue) => limit?.defaultNum || limit?.minNum || 0

/** Reads the number of the first condition with this prefix. */
function numberIn(conditions: string[], prefix: string) {
  const condition = conditions.find(key => key.startsWith(prefix))
  return condition ? Number(condition.slice(prefix.length)) : undefined
}

export const attributesOf = ({ offer }: Selection, skuId: number) => offer.attributes.get(skuId) ?? []

/** The selected styles in the product's order. */
export const stylesInOrder = ({ offer, styles }: Selection) =>
  (offer.style?.values ?? []).flatMap(({ valueId }) => styles.filter(style => style.valueId === valueId))

export const countOf = ({ styles }: Selection, skuId: number, kind: Kind): number | undefined =>
  styles.find(style => style.skuId === skuId)?.counts[kind]
const peopleOf = (selection: Selection, skuId: number) => countOf(selection, skuId, Kind.People) ?? 1
const petsOf = (selection: Selection, skuId: number) => countOf(selection, skuId, Kind.Pets) ?? 0
/** People and pets; a pet costs as much as a person. */
export const partyOf = (selection: Selection, skuId: number) =>
  peopleOf(selection, skuId) + petsOf(selection, skuId)

/** The extras of an attribute that are available for a SKU and its people and pets. */
export function offersOf(selection: Selection, skuId: number, { type, values }: Attribute) {
  const withPets = petsOf(selection, skuId) > 0 && type !== Kind.Retail
  const key = withPets ? `4+7_${partyOf(selection, skuId)}` : `4_${peopleOf(selection, skuId)}`
  return values.filter(
    ({ skuIds, limit }) =>
      skuIds.includes(skuId) && limit?.whiteCompositeConditions?.some(keys => keys.includes(key)),
  )
}

/** All attributes of the selected styles. Shared attributes are listed once. */
export const openAttributes = (selection: Selection) =>
  uniq(stylesInOrder(selection).flatMap(({ skuId }) => attributesOf(selection, skuId)))

/** The available extras of an attribute, with the selected SKUs that support each. */
export function openValues(selection: Selection, attribute: Attribute) {
  const offers = selection.styles.map(({ skuId }) => ({
    skuId,
    values: offersOf(selection, skuId, attribute),
  }))
  const open = attribute.values.flatMap(value => {
    const skuIds = offers.filter(({ values }) => values.includes(value)).map(({ skuId }) => skuId)
    return skuIds.length ? { value, skuIds } : []
  })
  // no style may be left without a required one
  const least = attribute.limit?.isRequired ? Math.max(...open.map(({ skuIds }) => skuIds.length)) : 1
  return open.filter(({ skuIds }) => skuIds.length >= least)
}

const openIds = (selection: Selection, attribute: Attribute) =>
  openValues(selection, attribute).map(({ value }) => value.valueId)

/** Selects the first available value of each required attribute that has none, and removes others. */
function fillRequired(selection: Selection): Selection {
  const chosen = { ...selection.chosen }
  for (const attribute of openAttributes(selection)) {
    const { type, attributeId, limit } = attribute
    if (!isExtra(type) || !limit?.isRequired) continue
    const open = openIds(selection, attribute)
    const kept = chosen[attributeId].filter(id => open.includes(id))
    chosen[attributeId] = kept.length ? kept : open.slice(0, 1)
  }
  return { ...selection, chosen }
}

/** The SKU of a newly selected style: the one with the first option. */
export function firstSkuOf({ skus, attributes }: Offer, style: AttributeValue): number | undefined {
  const available = style.skuIds.filter(id => skus.has(id))
  const options = attributes.get(available[0])?.find(({ type }) => type === Kind.Option)?.values ?? []
  for (const { skuIds } of options) {
    const skuId = skuIds.find(id => available.includes(id))
    if (skuId) return skuId
  }
  return available[0]
}

/** Selects or removes a style. A new one starts with its usual people and required extras. */
export function tapStyle(selection: Selection, valueId: string): Selection {
  const { offer, styles } = selection
  const others = styles.filter(style => style.valueId !== valueId)
  if (others.length < styles.length) {
    const isLast = !others.length && offer.style?.limit?.isRequired
    return isLast ? selection : fillRequired({ ...selection, styles: others })
  }
  const value = offer.style?.values.find(value => value.valueId === valueId)
  const skuId = value && firstSkuOf(offer, value)
  if (!skuId) return selection

  const remaining = offer.isSingle ? [] : others
  const shared = openAttributes({ ...selection, styles: remaining })
  const chosen = { ...selection.chosen }
  for (const attribute of attributesOf(selection, skuId))
    if (attribute.limit?.isRequired && !shared.includes(attribute)) chosen[attribute.attributeId] = []
  return fillRequired({ ...selection, styles: [toChosenStyle(offer, value, skuId), ...remaining], chosen })
}

/** Selects or removes an extra. */
export function choose(selection: Selection, attribute: Attribute, valueId: string): Selection {
  const { attributeId, limit = {}, values } = attribute
  const open = openIds(selection, attribute)
  const before = selection.chosen[attributeId]
  const others = limit.isMultiple ? before.filter(id => id !== valueId) : []
  const after = before.includes(valueId) ? others : [...others, valueId]
  if (limit.isRequired && !after.some(id => open.includes(id))) return selection

  const least = values.find(value => value.valueId === valueId)?.limit?.minNum || 1
  return moveToFront(attribute, {
    ...selection,
    chosen: { ...selection.chosen, [attributeId]: after },
    pieces: { ...selection.pieces, [valueId]: least },
  })
}

/** Changes a style's number of people or pets, and removes extras that no style can have any more. */
export function setCount(selection: Selection, style: ChosenStyle, kind: Kind, count: number): Selection {
  const after = { ...style, counts: { ...style.counts, [kind]: count } }
  const others = selection.styles.filter(({ skuId }) => skuId !== style.skuId)
  const changed = { ...selection, styles: [after, ...others] }
  if (kind === Kind.Pets) return fillRequired(changed)

  const chosen = { ...selection.chosen }
  for (const extra of openAttributes(changed)) {
    if (!isExtra(extra.type)) continue
    const open = openIds(changed, extra)
    chosen[extra.attributeId] = chosen[extra.attributeId].filter(id => open.includes(id))
  }
  return fillRequired({ ...changed, chosen })
}

/** Changes the number of pieces of goods. */
export const setPieces = (selection: Selection, attribute: Attribute, valueId: string, count: number) =>
  moveToFront(attribute, { ...selection, pieces: { ...selection.pieces, [valueId]: count } })

/** Moves the changed styles to the front. */
function moveToFront({ skuIds }: Attribute, selection: Selection): Selection {
  const concerned = selection.styles.filter(({ skuId }) => skuIds.includes(skuId))
  return { ...selection, styles: uniq([...concerned, ...selection.styles]) }
}
