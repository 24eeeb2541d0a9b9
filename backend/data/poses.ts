import { range } from 'es-toolkit'
import type { Picture, Pose } from '../../src/studio/pose/records'
import type { Order } from './orders'
import { PICTURES, scene, type Setting } from './pictures'
import { type Product, variantOfSku } from './products'

const BACKDROPS = ['cool', 'peach', 'film', 'lilac', 'taupe', 'sunny', 'blush'] as const
const MODELS = ['xiaotang', 'hua', 'fei', 'qing', 'rong', 'wan', 'jia', 'shu', 'yi', 'ayin', 'wenxing']

/** A sample picture; each number gives a different one. */
export function sample(number: number, people = 1) {
  const models = range(Math.min(people, 2)).map(at => MODELS[(number + 3 * at) % MODELS.length])
  return scene(`${BACKDROPS[number % BACKDROPS.length]}/${models.join('+')}` as Setting, 'tall')
}

export const samplePicture = (number: number, people = 1): Picture => ({
  imgHost: PICTURES,
  imgPath: sample(number, people),
})

export const poseAt = (skuId: number, people: number, index: number): Pose => ({
  id: skuId * 100 + index,
  ...samplePicture(skuId + index, people),
})

/** Official portraits have no poses, groups have the most. */
export function posesOf({ products }: { products: Product[] }, skuId: number): Pose[] {
  const product = variantOfSku(products, skuId)?.product
  if (!product || product.category === '证件照') return []
  const people = product.setting.split('+').length
  return range(people > 1 ? 24 : 12).map(index => poseAt(skuId, people, index))
}

export function poseChoiceOf(chain: { products: Product[] }, { lines, poses }: Order) {
  const needChooseProducts = lines.map(({ skuId }) => skuId).filter(id => posesOf(chain, id).length)
  const needChoosePoses = poses?.length ? 2 : Number(needChooseProducts.length > 0)
  return { needChoosePoses, needChooseProducts }
}
