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
  /** Pieces of goods, by value id. */
  readonly pieces: Readonly<Record<string, number>>
}

/** A tap on an extra selects it for all styles that can have it, but each keeps its own, as it does its people. */
export interface ChosenStyle {
  valueId: string
  name: string
  skuId: number
  /** People and pets, by kind. */
  counts: Readonly<Record<number, number>>
  /**
   * Value ids of services, packs and goods, by attribute id. Those that are unavailable for now are kept, in case
   * they become available again.
   */
  extras: Readonly<Record<number, readonly string[]>>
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

  const conditions = defaultSkus.flatMap(({ defaultConditions }) => defaultConditions)
  const pieces: Record<string, number> = {}
  for (const { type, values } of attributes)
    if (type === Kind.Retail)
      for (const { valueId } of values) pieces[valueId] = numberIn(conditions, `${type}_${valueId}_`) ?? 1
  return { offer, styles, pieces }
}

/** A style with its people and extras of an earlier selection, or the usual ones. */
function toChosenStyle(
  offer: Offer,
  { valueId, name }: AttributeValue,
  skuId: number,
  earlier: string[] = [],
): ChosenStyle {
  const counts: Record<number, number> = {}
  const extras: Record<number, string[]> = {}
  for (const { type, attributeId, values } of offer.attributes.get(skuId) ?? []) {
    if (isCounted(type)) counts[type] = numberIn(earlier, `${type}_`) ?? usualCount(values[0])
    if (!isExtra(type)) continue
    // the id of goods is followed by their pieces
    const isChosen = (id: string) => earlier.some(key => `${key}_`.startsWith(`${type}_${id}_`))
    extras[attributeId] = values.map(({ valueId }) => valueId).filter(isChosen)
  }
  return withRequired(offer, { valueId, name, skuId, counts, extras })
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

/** A selected style by its SKU. */
export const styleOf = ({ styles }: Selection, skuId: number) => styles.find(style => style.skuId === skuId)!

/** People and pets; a pet costs as much as a person. */
export const partyOf = ({ counts }: ChosenStyle) => (counts[Kind.People] ?? 1) + (counts[Kind.Pets] ?? 0)

/** The extras of an attribute that a style can have with its people and pets. */
export function offersOf(style: ChosenStyle, { type, values }: Attribute) {
  const withPets = style.counts[Kind.Pets] > 0 && type !== Kind.Retail
  const key = withPets ? `4+7_${partyOf(style)}` : `4_${style.counts[Kind.People] ?? 1}`
  return values.filter(
    ({ skuIds, limit }) =>
      skuIds.includes(style.skuId) && limit?.whiteCompositeConditions?.some(keys => keys.includes(key)),
  )
}

/** The extras of an attribute that a style has. */
export const extrasOf = (style: ChosenStyle, attribute: Attribute) =>
  offersOf(style, attribute).filter(({ valueId }) => style.extras[attribute.attributeId]?.includes(valueId))

/** All attributes of the selected styles. Shared attributes are listed once. */
export const openAttributes = (selection: Selection) =>
  uniq(stylesInOrder(selection).flatMap(({ skuId }) => attributesOf(selection, skuId)))

/** Replaces extras that a style needs but cannot have by the first that it can. */
function withRequired({ attributes }: Offer, style: ChosenStyle): ChosenStyle {
  const extras = { ...style.extras }
  for (const attribute of attributes.get(style.skuId) ?? []) {
    if (!isExtra(attribute.type) || !attribute.limit?.isRequired) continue
    const kept = extrasOf(style, attribute)
    const values = kept.length ? kept : offersOf(style, attribute).slice(0, 1)
    extras[attribute.attributeId] = values.map(({ valueId }) => valueId)
  }
  return { ...style, extras }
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

/** Selects or removes a style. A new one starts with its usual people and the extras of the others. */
export function tapStyle(selection: Selection, valueId: string): Selection {
  const { offer, styles } = selection
  const others = styles.filter(style => style.valueId !== valueId)
  if (others.length < styles.length) {
    const isLast = !others.length && offer.style?.limit?.isRequired
    return isLast ? selection : { ...selection, styles: others }
  }
  const value = offer.style?.values.find(value => value.valueId === valueId)
  const skuId = value && firstSkuOf(offer, value)
  if (!skuId) return selection

  const added = toChosenStyle(offer, value, skuId)
  const remaining = offer.isSingle ? [] : others
  // with one style at a time, those that only the last one had are kept for it
  const extras = { ...(offer.isSingle && styles[0]?.extras), ...added.extras }
  for (const { attributeId, limit } of attributesOf(selection, skuId)) {
    // required ones start anew, unless the style shares them
    const sources = limit?.isRequired ? remaining : styles
    const source = sources.find(style => style.extras[attributeId]?.length)
    if (source) extras[attributeId] = source.extras[attributeId]
  }
  return { ...selection, styles: [withRequired(offer, { ...added, extras }), ...remaining] }
}

/**
 * Selects an extra for all styles that can have it, or removes it from all that have it. A required one is only
 * removed from styles that have another.
 */
export function choose(selection: Selection, attribute: Attribute, valueId: string): Selection {
  const { attributeId, limit = {}, values } = attribute
  const isIn = (values: AttributeValue[]) => values.some(value => value.valueId === valueId)
  const concerned = selection.styles.filter(style => isIn(offersOf(style, attribute)))
  const owners = concerned.filter(style => isIn(extrasOf(style, attribute)))
  const isRemoved = limit.isRequired ? owners.length === concerned.length : owners.length > 0

  const styles = selection.styles.map(style => {
    const before = style.extras[attributeId]
    // also removed where it is unavailable for now
    if (!before || !(isRemoved || concerned.includes(style))) return style
    const others = isRemoved || limit.isMultiple ? before.filter(id => id !== valueId) : []
    const after = isRemoved ? others : [...others, valueId]
    const changed = { ...style, extras: { ...style.extras, [attributeId]: after } }
    return limit.isRequired && !extrasOf(changed, attribute).length ? style : changed
  })
  // goods that stay selected keep their pieces
  const least = values.find(value => value.valueId === valueId)?.limit?.minNum || 1
  const isKept = owners.length > 0 && styles.some(style => isIn(extrasOf(style, attribute)))
  const pieces = isKept ? selection.pieces : { ...selection.pieces, [valueId]: least }
  return moveToFront(attribute, { ...selection, styles, pieces })
}

/** Changes a style's number of people or pets, and removes extras that it cannot have with these people. */
export function setCount(selection: Selection, style: ChosenStyle, kind: Kind, count: number): Selection {
  const changed = { ...style, counts: { ...style.counts, [kind]: count } }
  const extras = { ...style.extras }
  if (kind === Kind.People)
    for (const attribute of attributesOf(selection, style.skuId))
      if (isExtra(attribute.type))
        extras[attribute.attributeId] = extrasOf(changed, attribute).map(({ valueId }) => valueId)
  const others = selection.styles.filter(({ skuId }) => skuId !== style.skuId)
  return { ...selection, styles: [withRequired(selection.offer, { ...changed, extras }), ...others] }
}

/** Changes the number of pieces of goods. */
export const setPieces = (selection: Selection, attribute: Attribute, valueId: string, count: number) =>
  moveToFront(attribute, { ...selection, pieces: { ...selection.pieces, [valueId]: count } })

/** Moves the changed styles to the front. */
function moveToFront({ skuIds }: Attribute, selection: Selection): Selection {
  const concerned = selection.styles.filter(({ skuId }) => skuIds.includes(skuId))
  return { ...selection, styles: uniq([...concerned, ...selection.styles]) }
}
