import { type Amount, toAmount } from '@/core/replies'
import type { toPrize } from '../member/records'
import type { RetailSkuType } from './vocabulary'

/** Goods to collect in a store, with their code. */
export interface RetailTakeInfo {
  list: RetailTakeDetail[]
  code: string
  expireTime: string
}

interface RetailTakeDetail {
  name: string
  img: string
  originalPrice: number
  productNote: string
  productSkuType: RetailSkuType
}

export interface BirthGiftReply {
  productName: string
  money: Amount
  productSkuType?: RetailSkuType
  sku?: { name: string; image: string }[]
}

export const birthGiftToTake = (gift: BirthGiftReply, host: string) =>
  toTake({ ...gift, name: gift.productName, originalPrice: toAmount(gift.money) }, host)

interface Goods extends Pick<BirthGiftReply, 'productSkuType' | 'sku'> {
  name: string
  originalPrice: number
}

/** Picture addresses are relative to `host`. */
export const toTake = (
  { name, originalPrice, productSkuType, sku = [] }: Goods,
  host: string,
): RetailTakeDetail => ({
  name,
  img: host + (sku[0]?.image ?? ''),
  originalPrice,
  productNote: sku.map(({ name }) => name).join(',') || name,
  productSkuType: productSkuType ?? 'standard',
})

export interface ExchangedRetailReply {
  code: string
  expire_time: string
  retail_prods: (ExchangedProduct & { sku?: ExchangedProduct[] })[]
}

interface ExchangedProduct {
  image?: string
  name?: string
  product_name?: string
  sale_price?: Amount
}

/** A reward in goods. Data of the variant take precedence over those of the product. */
export const handleInfoAndRetailInfo = (reply: ExchangedRetailReply): RetailTakeInfo => ({
  code: reply.code,
  expireTime: reply.expire_time,
  list: reply.retail_prods.map(({ sku = [], ...product }) => {
    const merged: ExchangedProduct = Object.assign({}, product, ...sku)
    return {
      name: merged.product_name ?? '',
      img: merged.image ?? '',
      originalPrice: toAmount(merged.sale_price),
      productNote: merged.name ?? '',
      productSkuType: 'standard',
    }
  }),
})

export const prizeToTake = ({
  retailProducts,
  code,
  expireTime,
}: ReturnType<typeof toPrize>): RetailTakeInfo => ({
  code,
  expireTime,
  list: retailProducts.map(gift => ({
    ...gift,
    productNote: gift.productNote || gift.name,
    productSkuType: 'standard',
  })),
})
