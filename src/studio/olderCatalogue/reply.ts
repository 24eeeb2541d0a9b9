import type { Amount } from '@/core/replies'
import type { GridDiscount } from '../price/records'

/** A node of the older catalogue. */
export interface NodeReply extends MaterialReply {
  productId?: number
  categoryId: number
  parentId?: number
  nodeType: string
  status?: string
  name: string
  engName?: string
  fullName?: string
  sort?: number | string
  indexArray?: unknown
  module?: string
  miniPeopleNum?: number
  maxPeopleNum?: number
  defaultPeopleNum?: number
  peopleNumConfig?: { configId: number; name: string; minNum: number; maxNum: number }[]
  multiple?: boolean
  isRecommended?: boolean
  /** Goods. */
  isEntity?: boolean | number
  photoNum?: number
  mainImg?: string
  price?: PriceReply
  /** For categories: the price in lists. */
  frontendPrice?: Amount
  frontendOriginalPrice?: Amount
  /** Extra retouched photos for prints with four, six or nine pictures. */
  gonggeServices?: {
    name: string
    configName?: string
    type?: GridDiscount['type']
    gonggePriceType?: GridDiscount['type']
    host?: string
    services?: GridServiceReply[]
  }
  productGongGeConfig?: { explainImg?: string; img?: Record<string, string> }
  needBuyJxjy?: boolean | number
  gonggeDiscount?: { key: string | number; discount: number }[]
  groupServices?: ServiceGroupReply[]
  retailProductInfo?: RetailReply[]
  retailProductIds?: number[]
  saleStores?: number[]
  christmasNote?: string
  notBuyChristmasCategory?: boolean
  children?: NodeReply[]
}

export interface PriceReply {
  originalPrice?: Amount
  price?: Amount
  frontendOriginalPrice?: Amount
  frontendPrice?: Amount
  addPeoplePrice?: Amount
  gonggePrice?: GridDiscount
  jxjyPrice?: Partial<Record<'now' | 'original' | 'addPeople' | 'maxPeople' | 'minPeople', Amount>>
}

interface GridServiceReply {
  key: string
  name: string
  now?: Amount
  addPeople?: Amount
  jxjyNum?: Amount
  maxPeople?: Amount
  minPeople?: Amount
}

export interface ServiceGroupReply {
  groupServiceId: number
  name: string
  multiple?: boolean
  isRequired?: boolean
  skuExplanation?: { name?: string; img?: string }
  services?: {
    serviceId: number
    productId?: number
    name: string
    miniPeopleNum?: number
    maxPeopleNum?: number
    photoNum?: number
    mainImg?: string
    price?: PriceReply
  }[]
}

export interface RetailReply {
  skuId: number
  skuName?: string
  labels?: string[]
  skuImage?: string
  host?: string
  onlinePrice?: Amount
  sellPrice?: Amount
  buyPrice?: Amount
  retailProductId: number
  retailProductName: string
  maxNum?: number
}

/** Pictures and texts of a node or package. Paths are relative to `host`. */
export interface MaterialReply {
  host?: string
  productImgForInfo?: {
    imgForSelect?: string
    imgForCart?: string
    imgForList?: string
    imgForDetail?: string[]
  }
  sampleInfo?: {
    videoCoverImg?: string
    videoUrl?: string
    samples?: { anchorPoint?: string; urls?: string[] }[]
  }
  serviceExplanation?: {
    serviceExplanationItem?: Record<string, string | { text?: string }>
    serviceExplanationTexts?: { title?: string; info?: string; city?: (number | string)[] }[]
    serviceExplanationImgs?: { img: string; city?: (number | string)[] }[]
  }
  productExplanation?: { img?: string; name?: string }
}
