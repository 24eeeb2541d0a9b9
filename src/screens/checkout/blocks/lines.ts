import { toAmount } from '@/core/replies'
import type { NodeMap } from '@/studio/price/records'
import type { ReserveProduct } from '@/studio/reservation/records'

/** One line of what was bought. */
export interface Line {
  img?: string
  title: string
  /** What was chosen with it. */
  note?: string
  price: number
  /** The pieces of a retail article. */
  pieces?: { name?: string; num: number }[]
}

/** A sum that comes off the price. One of 0 is not shown. */
export interface Discount {
  name: string
  amount: number
}

/** The rules that lower a price, as every block names them. */
export const discountRows = (
  perPerson: number,
  byRules: number,
  packages: { name: string; discount: number }[],
): Discount[] => [
  { name: '加购优惠', amount: perPerson },
  { name: '特殊优惠', amount: byRules },
  ...packages.map(({ name, discount }) => ({ name: `${name}套餐优惠`, amount: discount })),
]

/** Each product, followed by the retail articles that were chosen with it. */
export const linesOfProducts = (products: ReserveProduct[], retailNodes: NodeMap): Line[] =>
  products.flatMap(product => [
    product.isEntity ? articleLine(product, retailNodes) : productLine(product),
    ...product.services.flatMap(({ isEntity, retailProData: article, num }) =>
      isEntity && article
        ? {
            img: article.image || product.img,
            title: article.name,
            price: toAmount(article.salePrice),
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

function articleLine(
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
