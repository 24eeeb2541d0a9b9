import { listOf, type Sent } from '@/core/replies'
import { type PriceRow, type PriceRowReply, toPriceRow } from '../price/records'

/** The options of a product, and the SKUs that they lead to. */
export interface SkuSelector {
  name: string
  defaultSkuIds: number[]
  /** The reason why the product cannot be booked. */
  invalidCause?: string
  attributes: Attribute[]
  skus: Sku[]
  /** The preselection. */
  defaultSkus: { defaultSkuId: number; defaultConditions: string[] }[]
}

/** Kinds of attributes; the back end's numbers. */
export enum Kind {
  Style = 1,
  /** Follows from the SKU, such as the number of photos. The customer does not choose it. */
  Option = 2,
  ShootTime = 3,
  People = 4,
  /** Packs of extra retouched photos. */
  Pack = 5,
  Service = 6,
  Pets = 7,
  Retail = 8,
}

export interface Attribute {
  type: Kind
  attributeId: number
  name: string
  skuIds: number[]
  limit?: { isRequired?: boolean; isMultiple?: boolean; whiteCompositeConditions?: string[][] }
  isHidden?: boolean
  tips?: Tip[]
  description?: { title?: { value: string }; templateContents?: { value: string }[] }
  values: AttributeValue[]
}

export interface AttributeValue {
  valueId: string
  name: string
  skuIds: number[]
  image?: { url?: string }
  subName?: string
  /** What the value books. */
  items?: { serviceId: number; servicePackageId: number; num: number; type: string }[]
  limit?: {
    defaultNum?: number
    minNum?: number
    maxNum?: number
    /**
     * The combinations of people and pets that can have it: "4_2" is two people, "4+7_3" three with pets.
     */
    whiteCompositeConditions?: string[][]
  }
}

export interface Tip {
  skuIds: number[]
  content: { value: string; subContents?: TipContent[] }
}

export interface TipContent {
  type: 'text' | 'image'
  value: string
  action?: {
    type: 'jump_app_page' | 'jump_h5'
    content?: string
    template?: { templateContents?: { type: string; value: string }[] }
  }
}

export interface Material {
  selected?: { value: string }
  selectedDetails?: { value: string }[]
}

export interface Sku {
  skuId: number
  name: string
  /** The product. */
  parentId: number
  parentName: string
  minPeopleNum: number
  maxPeopleNum: number
  photoNum: number
  isEntity?: boolean
  shooting?: { pet?: unknown }
  material?: Material
  prices: PriceRow[]
  services: SkuService[]
  servicePackages: { servicePackageId: number; material?: Material }[]
}

interface SkuService {
  serviceId: number
  name: string
  /** "retail" marks goods. */
  type: string
  minPeopleNum?: number
  maxPeopleNum?: number
  photoNum?: number
  material?: Material
  prices: PriceRow[]
}

/** A selected SKU, for the cart and the booking check. */
export interface SkuChoice {
  spuId: number
  skuId: number
  /** The selected values, such as "1_11" and "4_2". */
  selectorConditions: string[]
  selectorName: string[]
  /** People and pets together. */
  totalShootNum: number
  /** Selected services, packs and goods. */
  serviceList: string[]
}

export interface SkuSelectorReply extends Pick<
  Partial<SkuSelector>,
  'name' | 'defaultSkuIds' | 'invalidCause'
> {
  attributes?: AttributeReply[]
  skus?: SkuReply[]
  defaultSkus?: { defaultSkuId: number; defaultConditions?: string[] }[]
}

interface AttributeReply extends Sent<Omit<Attribute, 'values' | 'tips'>, 'skuIds'> {
  values?: Sent<AttributeValue, 'skuIds'>[]
  tips?: Partial<Tip>[]
}

export interface SkuReply extends Sent<Omit<Sku, 'prices' | 'services'>, 'servicePackages'> {
  prices?: PriceRowReply[]
  services?: (Omit<SkuService, 'prices'> & { prices?: PriceRowReply[] })[]
}

export const toSkuSelector = ({
  name = '',
  defaultSkuIds = [],
  ...reply
}: SkuSelectorReply): SkuSelector => ({
  name,
  defaultSkuIds,
  invalidCause: reply.invalidCause,
  // attributes without values offer no choice
  attributes: listOf(reply.attributes, toAttribute).filter(({ values }) => values.length),
  skus: listOf(reply.skus, toSku),
  defaultSkus: listOf(reply.defaultSkus, sku => ({ defaultConditions: [], ...sku })),
})

const toAttribute = ({ skuIds = [], values, tips, ...attribute }: AttributeReply): Attribute => ({
  ...attribute,
  skuIds,
  values: listOf(values, value => ({ skuIds: [], ...value })),
  tips: tips?.flatMap(({ skuIds = [], content }) => (content ? { skuIds, content } : [])),
})

export const toSku = ({ prices, services, servicePackages = [], ...sku }: SkuReply): Sku => ({
  ...sku,
  prices: listOf(prices, toPriceRow),
  services: listOf(services, service => ({ ...service, prices: listOf(service.prices, toPriceRow) })),
  servicePackages,
})
