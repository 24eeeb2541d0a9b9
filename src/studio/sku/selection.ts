import { uniq } from 'es-toolkit'
import { type Attribute, type AttributeValue, Kind, type Sku, type SkuSelector } from './records'

/**
 * What is chosen of a product. It never changes: each tap gives a new one. What follows from a choice, such
 * as the services that can be had with it, is asked for, not kept.
 */
export interface Selection {
  readonly offer: Offer
  /** One SKU for each chosen style, the last touched first. */
  readonly styles: readonly ChosenStyle[]
  /** People and pets, by attribute. */
  readonly counts: Readonly<Record<number, number>>
  /** Values by attribute. One that cannot be had with the present choice waits here until it can. */
  readonly chosen: Readonly<Record<number, readonly string[]>>
  /** Pieces of retail articles, by value. */
  readonly pieces: Readonly<Record<string, number>>
}

interface ChosenStyle {
  valueId: string
  skuId: number
}

/** The record, in the order in which the rules ask for it. */
interface Offer {
  style?: Attribute
  /** One style takes the place of another. */
  isSingle: boolean
  skus: ReadonlyMap<number, Sku>
  /** What can be chosen with a SKU. */
  attributes: ReadonlyMap<number, Attribute[]>
}

/** The choice that a record starts from. With `single`, only one style can be chosen at a time. */
export function build(record: SkuSelector, { single = false } = {}): Selection {
  const { invalidCause, attributes, skus, defaultSkus } = record
  const style = invalidCause ? undefined : attributes.find(({ type }) => type === Kind.Style)
  const offer: Offer = {
    style,
    isSingle: single || !style?.limit?.isMultiple,
    skus: new Map(skus.map(sku => [sku.skuId, sku])),
    attributes: attributesBySku(attributes),
  }
  const styles = defaultSkus.flatMap(({ defaultSkuId }) => {
    const value = style?.values.find(({ skuIds }) => skuIds.includes(defaultSkuId))
    return value ? { valueId: value.valueId, skuId: defaultSkuId } : []
  })

  const counts: Record<number, number> = {}
  const chosen: Record<number, string[]> = {}
  const pieces: Record<string, number> = {}
  // several styles may share an attribute and yet have values of their own
  const conditionsOf = (skuIds: number[]) =>
    defaultSkus.flatMap(sku => (skuIds.includes(sku.defaultSkuId) ? sku.defaultConditions : []))
  for (const { type, attributeId, skuIds, values } of attributes) {
    if (isCounted(type))
      counts[attributeId] = numberIn(conditionsOf(skuIds), `${type}_`) ?? usualCount(values[0])
    if (!isExtra(type)) continue
    chosen[attributeId] = []
    for (const { valueId, skuIds } of values) {
      const conditions = conditionsOf(skuIds)
      const pieceCount = type === Kind.Retail ? numberIn(conditions, `${type}_${valueId}_`) : undefined
      if (pieceCount) pieces[valueId] = pieceCount
      if (pieceCount || conditions.includes(`${type}_${valueId}`)) chosen[attributeId].push(valueId)
    }
  }
  return fillRequired({ offer, styles, counts, chosen, pieces })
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
/** Services, packs of retouched photos and retail articles: what can be added to a product. */
const isExtra = (kind: Kind) => kind === Kind.Service || kind === Kind.Pack || kind === Kind.Retail

const usualCount = ({ limit }: AttributeValue) => limit?.defaultNum || limit?.minNum || 0

/** The number behind the first condition that begins so. */
function numberIn(conditions: string[], prefix: string) {
  const condition = conditions.find(key => key.startsWith(prefix))
  return condition ? Number(condition.slice(prefix.length)) : undefined
}

export const attributesOf = ({ offer }: Selection, skuId: number) => offer.attributes.get(skuId) ?? []

export function countOf(selection: Selection, skuId: number, kind: Kind) {
  const attribute = attributesOf(selection, skuId).find(({ type }) => type === kind)
  return attribute && selection.counts[attribute.attributeId]
}
const peopleOf = (selection: Selection, skuId: number) => countOf(selection, skuId, Kind.People) ?? 1
const petsOf = (selection: Selection, skuId: number) => countOf(selection, skuId, Kind.Pets) ?? 0
/** A pet in front of the camera costs what a person does. */
export const partyOf = (selection: Selection, skuId: number) =>
  peopleOf(selection, skuId) + petsOf(selection, skuId)

/** The extras of an attribute that can be had with a SKU, for the people and pets that were chosen. */
export function offersOf(selection: Selection, skuId: number, { type, values }: Attribute) {
  const withPets = petsOf(selection, skuId) > 0 && type !== Kind.Retail
  const key = withPets ? `4+7_${partyOf(selection, skuId)}` : `4_${peopleOf(selection, skuId)}`
  return values.filter(
    ({ skuIds, limit }) =>
      skuIds.includes(skuId) && limit?.whiteCompositeConditions?.some(keys => keys.includes(key)),
  )
}

/** Everything that can be chosen with the styles. Each attribute comes once, also when styles share it. */
export const openAttributes = (selection: Selection, styles = selection.styles) =>
  uniq(styles.flatMap(({ skuId }) => attributesOf(selection, skuId)))

/** The extras of an attribute that can be had at present, each with the chosen SKUs that take it. */
export function openValues(selection: Selection, attribute: Attribute) {
  const offers = selection.styles.map(({ skuId }) => ({
    skuId,
    values: offersOf(selection, skuId, attribute),
  }))
  return attribute.values.flatMap(value => {
    const takers = offers.filter(({ values }) => values.includes(value)).map(({ skuId }) => skuId)
    return takers.length ? { value, takers } : []
  })
}

const openIds = (selection: Selection, attribute: Attribute) =>
  openValues(selection, attribute).map(({ value }) => value.valueId)

/** What must be chosen is: the first that can be had, when nothing else is. */
function fillRequired(selection: Selection): Selection {
  const chosen = { ...selection.chosen }
  for (const attribute of openAttributes(selection)) {
    const { type, attributeId, limit } = attribute
    if (!isExtra(type) || !limit?.isRequired) continue
    const open = openIds(selection, attribute)
    if (open.length && !open.some(id => chosen[attributeId].includes(id))) chosen[attributeId] = [open[0]]
  }
  return { ...selection, chosen }
}

/** The SKU with which a style is chosen: that of its first option, where it has options. */
export function firstSkuOf({ skus, attributes }: Offer, style: AttributeValue): number | undefined {
  const own = style.skuIds.filter(id => skus.has(id))
  const options = attributes.get(own[0])?.find(({ type }) => type === Kind.Option)?.values ?? []
  for (const { skuIds } of options) {
    const skuId = skuIds.find(id => own.includes(id))
    if (skuId) return skuId
  }
  return own[0]
}

/** Chooses a style or gives it up. */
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

  const staying = offer.isSingle ? [] : others
  const added = { valueId, skuId }
  return fillRequired(startAnew({ ...selection, styles: [added, ...staying] }, added, staying))
}

/** A style comes with its usual number of people and its first options, unless another one shares them. */
function startAnew(selection: Selection, added: ChosenStyle, staying: readonly ChosenStyle[]): Selection {
  const shared = openAttributes(selection, staying)
  const counts = { ...selection.counts }
  const chosen = { ...selection.chosen }
  for (const attribute of attributesOf(selection, added.skuId)) {
    const { type, attributeId, limit, values } = attribute
    if (shared.includes(attribute)) continue
    if (isCounted(type)) counts[attributeId] = usualCount(values[0])
    else if (limit?.isRequired) chosen[attributeId] = []
  }
  return { ...selection, counts, chosen }
}

/** Chooses an extra or gives it up. */
export function choose(selection: Selection, attribute: Attribute, valueId: string): Selection {
  const { attributeId, limit = {}, values } = attribute
  const open = openIds(selection, attribute)
  const before = selection.chosen[attributeId]
  const others = limit.isMultiple ? before.filter(id => id !== valueId) : []
  const after = before.includes(valueId) ? others : [...others, valueId]
  if (limit.isRequired && !after.some(id => open.includes(id))) return selection

  const least = values.find(value => value.valueId === valueId)?.limit?.minNum || 1
  return touch(attribute, {
    ...selection,
    chosen: { ...selection.chosen, [attributeId]: after },
    pieces: { ...selection.pieces, [valueId]: least },
  })
}

/** Changes the number of people or pets. What cannot be had for that many people is given up. */
export function setCount(selection: Selection, attribute: Attribute, count: number): Selection {
  const changed = { ...selection, counts: { ...selection.counts, [attribute.attributeId]: count } }
  if (attribute.type === Kind.Pets) return touch(attribute, fillRequired(changed))

  const chosen = { ...selection.chosen }
  for (const extra of openAttributes(changed)) {
    if (!isExtra(extra.type)) continue
    const open = openIds(changed, extra)
    chosen[extra.attributeId] = chosen[extra.attributeId].filter(id => open.includes(id))
  }
  return touch(attribute, fillRequired({ ...changed, chosen }))
}

/** Changes how many pieces of a retail article are bought. */
export const setPieces = (selection: Selection, attribute: Attribute, valueId: string, count: number) =>
  touch(attribute, { ...selection, pieces: { ...selection.pieces, [valueId]: count } })

/** Brings the styles forward that a change concerns. */
function touch({ skuIds }: Attribute, selection: Selection): Selection {
  const concerned = selection.styles.filter(({ skuId }) => skuIds.includes(skuId))
  return { ...selection, styles: uniq([...concerned, ...selection.styles]) }
}
