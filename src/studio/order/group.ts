import { round2 } from '@/core/money'
import type { Amount } from '@/core/replies'
import { withServices } from './records'

/** A line of an order that a company makes for its people. */
export interface GroupProd {
  productId: number
  price: number
  categoryName: string
  productName: string
  productText: string
  img: string
  num: number
  services: { serviceId: number; peopleNum?: number; num?: number }[]
}

export interface GroupProdReply {
  productId: number
  productName: string
  productImage: string
  money: Amount
  num: number
  services?: { serviceId: number; name: string; peopleNum?: number; num?: number }[]
  /** Misspelt on the wire. */
  preferentialnfo?: { codeType?: string; products?: { name: string }[] }
  mainImg?: string
}

/** An order of vouchers names what they are good for instead of what is photographed. */
export const handleGroupProdInfo = (items: GroupProdReply[], isPreferential: boolean): GroupProd[] =>
  items.map(item => {
    const line = { productId: item.productId, num: item.num, price: round2(Number(item.money) * item.num) }
    const voucher = isPreferential && item.preferentialnfo
    if (voucher) {
      const categoryName = `【团购${voucher.codeType ?? ''}】${voucher.products?.[0]?.name ?? ''}`
      return {
        ...line,
        categoryName,
        img: item.mainImg ?? '',
        services: [],
        productName: '',
        productText: '',
      }
    }
    const services = item.services ?? []
    const categoryName = `【团购拍摄】${item.productName}`
    return {
      ...line,
      categoryName,
      img: item.productImage,
      services: services.map(({ serviceId, peopleNum, num }) => ({ serviceId, peopleNum, num })),
      productName: services.map(({ name }) => name).join('，'),
      productText: withServices(categoryName, services),
    }
  })
