import { sum } from 'es-toolkit'
import { isInEffect } from '../../src/studio/discount/records'
// not from the folder's index, which would import the app's request layer
import { handleNodeMapOneNode } from '../../src/studio/olderCatalogue/chosen'
import { handleNode } from '../../src/studio/olderCatalogue/product'
import type { CreationRequest } from '../../src/studio/order/creation'
import { amountsOf } from '../../src/studio/price/amounts'
import type { Coupon, PriceRule } from '../../src/studio/price/engine'
import { normalizeItems, priceCart, priceNodes, retailNode } from '../../src/studio/price/price'
import type { CartItem, NodeMap, PackageRule } from '../../src/studio/price/records'
import type { Chain } from '../data'
import { ARTICLES } from '../data/olderCatalogue'
import { priceOfDay, skuBy } from '../data/priceNumbers'
import { variantBy } from '../data/products'
import { staffRules } from '../data/staffRules'
import { Refusal } from '../reply'
import { storeBy } from './city'
import { toNode } from './olderNodes'

export type OrderRequest = CreationRequest['orders'][number]
type Line = OrderRequest['products'][number] & {
  skuAdjustPriceNo?: string | null
  jxjy?: { jxjyNum: number }[]
}

export const priceChanged = () => new Refusal('价格有变化，请返回重新选择')

const RETAIL_NODES = Object.fromEntries(
  ARTICLES.map(({ skuId, name, price }) => [skuId, retailNode({ skuId, name, unitPrice: price })]),
)

/** Prices an order from the chain's own products, rules and packages. Prices in the request are ignored. */
export function priceOrder(
  chain: Chain,
  request: OrderRequest,
  { coupon, isByStaff }: { coupon?: Coupon; isByStaff: boolean },
) {
  const nodes: NodeMap = Object.assign(
    {},
    ...request.products.map(line => nodesOf(chain, line, request.reserveTime)),
  )
  const items = normalizeItems([
    ...request.products.map(line => toItem(chain, line)),
    ...request.retailProduct.map(({ skuId, num }) => ({
      productId: skuId,
      num: Number(num),
      peopleNum: 1,
      isEntity: true,
    })),
  ])
  for (const { id, isEntity, services, jxjyNum, ...item } of items) {
    const counts = [item, ...services].flatMap(({ num, peopleNum }) => [num, peopleNum])
    const node = (isEntity ? RETAIL_NODES : nodes)[id]
    const isSound =
      node &&
      item.peopleNum >= node.minPeopleNum &&
      services.every(service => (service.isEntity ? RETAIL_NODES : nodes)[service.id]) &&
      counts.every(count => Number.isInteger(count) && Number(count) > 0) &&
      Object.values(jxjyNum).every(count => count >= 0)
    if (!isSound) throw new Refusal('所选的产品有变化，请返回重新选择')
  }

  const price = priceCart({
    items,
    nodes,
    retailNodes: RETAIL_NODES,
    rules: isByStaff ? [staffRuleOf(request)] : rulesOf(chain, request),
    packageRules: isByStaff ? [] : packagesOf(chain, items),
    coupon,
    store: { id: request.storeId },
  })!
  return { price, nodes, lines: items.map(item => ({ item, ...amountsOf(item, nodes, RETAIL_NODES) })) }
}

/** Lines with a price number get the price of their day; lines without one belong to the older catalogue. */
function nodesOf(
  chain: Chain,
  { productId, skuAdjustPriceNo, services }: Line,
  reserveTime: string,
): NodeMap {
  if (!skuAdjustPriceNo) return olderNodes(chain, productId)

  const sku = skuBy(chain.products, productId)
  const ofDay = sku && priceOfDay(productId, sku.prices, reserveTime)
  if (!sku || ofDay?.priceNo !== skuAdjustPriceNo) throw priceChanged()
  for (const { serviceId, skuAdjustPriceNo: number } of services) {
    const rows = sku.services.find(service => service.serviceId === serviceId)?.prices
    if (number && number !== priceOfDay(serviceId, rows ?? [], reserveTime).priceNo) throw priceChanged()
  }
  return priceNodes([sku], ofDay.row?.from)
}

const olderNodes = (chain: Chain, productId: number) =>
  handleNodeMapOneNode(handleNode(toNode(variantBy(chain.products, productId).product))).nodeMap

function toItem(chain: Chain, { productId, num, peopleNum, subPackageId, services, jxjy }: Line): CartItem {
  const packs = services
    .filter(({ type }) => type === 'jxjy')
    .map(({ num }) => (typeof num === 'number' ? num : sum(Object.values(num))))
  return {
    productId,
    categoryId: variantBy(chain.products, productId).product.spuId,
    num,
    peopleNum,
    subPackageId,
    jxjyNum: [sum(packs) || sum(jxjy?.map(({ jxjyNum }) => jxjyNum) ?? [])],
    services: services
      .filter(({ type }) => type !== 'jxjy')
      .map(({ serviceId, num, peopleNum }) => ({
        serviceId,
        num,
        peopleNum,
        isEntity: serviceId in RETAIL_NODES,
      })),
  }
}

function rulesOf(chain: Chain, { storeId }: OrderRequest): PriceRule[] {
  const { storeType } = storeBy(chain, storeId!)
  return chain.discounts
    .filter(rule => rule.storeType === storeType && isInEffect(rule, Date.now()))
    .map(rule => ({ ...rule, id: rule.discountRuleId }))
}

function staffRuleOf({ crmActivityInfo, storeId, products }: OrderRequest): PriceRule {
  const { activityId } = (crmActivityInfo ?? {}) as { activityId?: number }
  const rule = staffRules().find(({ order_extend }) => order_extend.activity_id === activityId)
  const fits =
    rule?.available_store_ids?.includes(storeId!) &&
    products.every(({ productId }) => rule.buy_product_info.some(({ id }) => id === productId))
  if (!rule || !fits) throw new Refusal('这个专属预约已经失效')
  return rule.discount_rule_detail ?? {}
}

/** Packages whose slots are all filled. */
function packagesOf(chain: Chain, items: CartItem[]): PackageRule[] {
  return chain.packages
    .flatMap(({ subPackages }) => subPackages)
    .filter(({ subPackageId, slots }) =>
      slots.every(({ spuIds }) =>
        items.some(item => item.subPackageId === subPackageId && spuIds.includes(item.categoryId!)),
      ),
    )
    .map(({ subPackageId, decrease }) => ({
      id: subPackageId,
      rule: { pipe: [{ name: 'DecreaseApply', payload: { decrease } }] },
    }))
}
