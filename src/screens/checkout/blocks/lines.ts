import { toAmount } from '@/core/replies'
import type { NodeMap } from '@/studio/price/records'
import type { ReserveProduct } from '@/studio/reservation/records'

/** A product in a bill. */
export interface Line {
  img?: string
  title: string
  /** The chosen options. */
  note?: string
  price: number
  /** Variants of goods. */
  pieces?: { name?: string; num: number }[]
}

/** A discount in a bill. Amounts of 0 are hidden. */
export interface Discount {
  name: string
  amount: number
}

/** The discount rows, with the same names in every bill. */
export const discountRows = (
  perPerson: number,
  byRules: number,
  packages: { name: string; discount: number }[],
): Discount[] => [
  { name: '加购优惠', amount: perPerson },
  { name: '特殊优惠', amount: byRules },
  ...packages.map(({ name, discount }) => ({ name: `${name}套餐优惠`, amount: discount })),
]

/** Each product, followed by its goods. */
export const linesOfProducts = (products: ReserveProduct[], retailNodes: NodeMap): Line[] =>
  products.flatMap(product => [
    product.isEntity ? goodsLine(product, retailNodes) : productLine(product),
    ...product.services.flatMap(({ isEntity, retailProData: goods, num }) =>
      isEntity && goods
        ? {
            img: goods.image || product.img,
            title: goods.name,
            price: toAmount(goods.salePrice),
            pieces: [{ num: Number(num) }],
          }
        : [],
    ),
  ])

export const productLine = (
  product: Pick<ReserveProduct, 'img' | 'categoryName' | 'productName' | 'price'>,
): Line => ({
  img: product.img,
  title: product.categoryName ?? '',
  note: product.productName,
  price: product.price ?? 0,
})

function goodsLine(
  { img, categoryName, productName = '', price = 0, services }: ReserveProduct,
  nodes: NodeMap,
): Line {
  const pieces = services.map(({ serviceId, num }) => ({ name: nodes[serviceId]?.name, num: Number(num) }))
  return {
    img,
    title: [categoryName, productName.split('-')[0]].filter(Boolean).join('-'),
    price,
    pieces: pieces.every(({ name }) => name) ? pieces : [],
  }
}
