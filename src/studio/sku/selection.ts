import { difference, omit, union, uniq, without } from 'es-toolkit'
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

export interface ChosenStyle {
  valueId: string
  name: string
  skuId: number
  /** Its people and pets, by kind. */
  counts: Readonly<Record<number, number>>
  /**
   * The services, packs and goods that were selected for it. Some may be unavailable for now; `extrasOf` tells what
   * it has.
   */
  extras: readonly AttributeValue[]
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
  const goods = conditions.map(key => key.split('_')).filter(([kind]) => Number(kind) === Kind.Retail)
  const pieces = Object.fromEntries(goods.map(([, id, count]) => [id, Number(count)]))
  return { offer, styles, pieces }
}

/** A style with the people, pets and extras of an earlier selection, or the usual ones. */
function toChosenStyle(
  { attributes }: Offer,
  { valueId, name }: AttributeValue,
  skuId: number,
  earlier: string[] = [],
): ChosenStyle {
  const counts: Record<number, number> = {}
  const extras: AttributeValue[] = []
  for (const { type, values } of attributes.get(skuId) ?? []) {
    if (isCounted(type)) counts[type] = numberIn(earlier, `${type}_`) ?? usualCount(values[0])
    // the id of goods is followed by their pieces
    const isChosen = (id: string) => earlier.some(key => `${key}_`.startsWith(`${type}_${id}_`))
    if (isExtra(type)) extras.push(...values.filter(({ valueId }) => isChosen(valueId)))
  }
  return { valueId, name, skuId, counts, extras }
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

/**
 * The extras of an attribute that a style has. If it needs one, this is the first that it can have, until the customer
 * selects another.
 */
export function extrasOf(style: ChosenStyle, attribute: Attribute) {
  const offers = offersOf(style, attribute)
  const selected = offers.filter(value => style.extras.includes(value))
  if (!selected.length && attribute.limit?.isRequired) return offers.slice(0, 1)
  return attribute.limit?.isMultiple ? selected : selected.slice(0, 1)
}

/** All attributes of the selected styles. Shared attributes are listed once. */
export const openAttributes = (selection: Selection) =>
  uniq(stylesInOrder(selection).flatMap(({ skuId }) => attributesOf(selection, skuId)))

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

/**
 * Selects or removes a style. A new one starts with its usual people and required extras, and shares what else was
 * selected.
 */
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

  const needed = attributesOf(selection, skuId).flatMap(({ limit, values }) =>
    limit?.isRequired ? values : [],
  )
  const shared = styles.flatMap(({ extras }) => extras)
  const added = { ...toChosenStyle(offer, value, skuId), extras: difference(shared, needed) }
  return { ...selection, styles: [added, ...(offer.isSingle ? [] : styles)] }
}

/** Selects an extra for all styles that can have it, or removes it. */
export function choose(selection: Selection, attribute: Attribute, valueId: string): Selection {
  const { styles } = selection
  const value = attribute.values.find(value => value.valueId === valueId)!
  const canHave = (style: ChosenStyle) => offersOf(style, attribute).includes(value)
  const has = (style: ChosenStyle) => extrasOf(style, attribute).includes(value)

  // a required one that only some of them have is selected for the others, too
  const isRemoved = attribute.limit?.isRequired ? styles.filter(canHave).every(has) : styles.some(has)
  if (isRemoved) {
    const left = styles.map(style => withoutExtra(style, attribute, value))
    return moveToFront(attribute, { ...selection, styles: left })
  }
  return moveToFront(attribute, {
    ...selection,
    styles: styles.map(style => (canHave(style) ? withExtra(style, attribute, value) : style)),
    pieces: omit(selection.pieces, [valueId]),
  })
}

function withExtra(style: ChosenStyle, attribute: Attribute, value: AttributeValue): ChosenStyle {
  const others = attribute.limit?.isMultiple
    ? union(style.extras, extrasOf(style, attribute))
    : difference(style.extras, attribute.values)
  return { ...style, extras: [...others, value] }
}

/** The last one of those that a style needs stays. */
function withoutExtra(style: ChosenStyle, attribute: Attribute, value: AttributeValue): ChosenStyle {
  const isLast = attribute.limit?.isRequired && extrasOf(style, attribute).length < 2
  return isLast ? style : { ...style, extras: without(style.extras, value) }
}

/**
 * Changes a style's number of people or pets. After a change of people, extras that no selected style can have any more
 * are forgotten.
 */
export function setCount(selection: Selection, style: ChosenStyle, kind: Kind, count: number): Selection {
  const changed = { ...style, counts: { ...style.counts, [kind]: count } }
  const styles = [changed, ...selection.styles.filter(({ skuId }) => skuId !== style.skuId)]
  if (kind === Kind.Pets) return { ...selection, styles }

  const offers = styles.flatMap(each =>
    attributesOf(selection, each.skuId).flatMap(attribute => offersOf(each, attribute)),
  )
  // extras of another style stay, since the customer may only be looking at this one
  const isKept = (extra: AttributeValue) =>
    offers.includes(extra) || !styles.some(({ skuId }) => extra.skuIds.includes(skuId))
  return { ...selection, styles: styles.map(each => ({ ...each, extras: each.extras.filter(isKept) })) }
}

/** The number of pieces of goods. An earlier selection can lack it. */
export const piecesOf = ({ pieces }: Selection, { valueId, limit }: AttributeValue) =>
  pieces[valueId] || limit?.minNum || 1

/** Changes the number of pieces of goods. */
export const setPieces = (selection: Selection, attribute: Attribute, valueId: string, count: number) =>
  moveToFront(attribute, { ...selection, pieces: { ...selection.pieces, [valueId]: count } })

/** Moves the changed styles to the front. */
function moveToFront({ skuIds }: Attribute, selection: Selection): Selection {
  const concerned = selection.styles.filter(({ skuId }) => skuIds.includes(skuId))
  return { ...selection, styles: uniq([...concerned, ...selection.styles]) }
}
