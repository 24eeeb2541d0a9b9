import { sumBy } from 'es-toolkit'
import { round2 } from '@/core/money'
import {
  type EngineItem,
  type GridDiscount,
  type NodeMap,
  type PriceNode,
  type PriceRow,
  serviceNode,
} from './records'

/** Prices of a cart item before discounts, rounded to the cent. */
interface ItemAmounts {
  /** The product with its people and extra photos, without services. */
  base: number
  services: { id: number; amount: number; num: number; isEntity: boolean }[]
}

/** Throws when a price is missing, so that nothing counts as free. */
export function amountsOf(item: EngineItem, nodes: NodeMap, retailNodes: NodeMap = {}): ItemAmounts {
  const nodeOf = (id: number, isEntity: boolean, fallback?: PriceNode) => {
    const node = (isEntity && retailNodes[id]) || fallback
    if (!isPriced(node)) throw new Error(`计算价格失败：缺少产品${id}信息`)
    return node
  }
  const { services } = item
  const isEntity = !!item.isEntity
  // goods with options cost only what their options cost
  const isOnlyServices = isEntity && services.length > 0

  return {
    base: isOnlyServices ? 0 : nodeAmount(nodeOf(item.id, isEntity, nodes[item.id]), item, extraPhotos(item)),
    services: services.map(service => {
      const { id, peopleNum } = service
      const isRetail = isEntity || !!service.isEntity
      const num = Number(service.num)
      const node = nodeOf(id, isRetail, serviceNode(nodes, item.id, id))
      const amount = isRetail && !isEntity ? goodsAmount(node, num) : nodeAmount(node, { peopleNum, num })
      return { id, num, isEntity: isRetail, amount }
    }),
  }
}

export const isPriced = (node?: PriceNode): node is PricedNode =>
  Number.isFinite(Number(node?.price?.price ?? NaN))

/** Goods added to a shoot are priced per piece, not per person. */
export const goodsAmount = ({ price }: PricedNode, pieces: number) => round2(price.price * pieces)

type PricedNode = PriceNode & { price: PriceRow }

const sum = (counts: number | Record<string, number> = 0) =>
  typeof counts === 'number' ? counts : sumBy(Object.values(counts), Number)

/** Cart items carry the same photos in both fields. */
const extraPhotos = ({ jxjyNum, subjectJxjyNum }: EngineItem) => sum(jxjyNum) || sum(subjectJxjyNum)

/** The price for a number of people. Fewer than `minPeopleNum` make it cheaper. */
export function nodeAmount(
  { price, minPeopleNum, photoNum }: PricedNode,
  { peopleNum, num }: { peopleNum: number; num: number },
  extra = 0,
) {
  const surcharge = Number(price.addPeoplePrice ?? 0) * (peopleNum - minPeopleNum)
  return round2((Number(price.price) + surcharge + retouchAmount(extra, peopleNum, price, photoNum)) * num)
}

/** The price of extra retouched photos, with the discount for many photos. */
export function retouchAmount(
  count: number,
  peopleNum: number,
  { jxjyPrice, gonggePrice }: Pick<PriceRow, 'jxjyPrice' | 'gonggePrice'>,
  photoNum: number,
) {
  if (!count || !jxjyPrice) return 0
  const {
    now,
    addPeople = 0,
    minPeople = peopleNum,
  } = typeof jxjyPrice === 'number' ? { now: jxjyPrice } : jxjyPrice
  const full = (now + addPeople * (peopleNum - minPeople)) * count
  return round2(lessGridDiscount(full, photoNum + count, gonggePrice))
}

function lessGridDiscount(full: number, photos: number, grid?: GridDiscount) {
  const reached = Object.entries(grid?.discount ?? {})
    .filter(([from]) => Number(from) <= photos)
    .map(([, value]) => Number(value))
  return grid?.type === 'reduction'
    ? (full * Math.min(100, ...reached)) / 100
    : reached.reduce((left, step) => left - step, full)
}
