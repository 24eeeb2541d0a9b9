import { isEqual, uniq } from 'es-toolkit'
import type { Amount } from '@/core/replies'

export interface Picture {
  imgHost: string
  imgPath: string
}

export const addressOf = ({ imgHost, imgPath }: Picture) => imgHost + imgPath

/** Other fields are sent back unchanged when the pose is saved. */
export interface Pose extends Picture {
  id: number
}

/** The selected poses of a product, in the order of selection. */
export interface ProductPoses {
  productId: number
  productName: string
  productPose: Pose[]
}

export const MOST_POSES = 10

export const posesOf = (selection: ProductPoses[], productId?: number) =>
  selection.find(entry => entry.productId === productId)?.productPose ?? []

/** Selects or removes a pose. Undefined when the product already has the maximum. */
export function togglePose(selection: ProductPoses[], product: { id: number; name: string }, pose: Pose) {
  const picked = posesOf(selection, product.id)
  const others = picked.filter(({ id }) => id !== pose.id)
  if (others.length === picked.length && picked.length >= MOST_POSES) return undefined

  const productPose = others.length < picked.length ? others : [...picked, pose]
  const entry = { productId: product.id, productName: product.name, productPose }
  return selection.some(({ productId }) => productId === product.id)
    ? selection.map(other => (other.productId === product.id ? entry : other))
    : [...selection, entry]
}

const idsOf = (selection: ProductPoses[], productId: number) =>
  posesOf(selection, productId).map(({ id }) => id)

/** The selection, but for products that were not changed since `before`, the poses that another phone has saved. */
export function withLatest(selection: ProductPoses[], before: ProductPoses[], latest: ProductPoses[]) {
  const productIds = uniq([...selection, ...latest].map(({ productId }) => productId))
  return productIds.flatMap(id => {
    const isChanged = !isEqual(idsOf(selection, id), idsOf(before, id))
    return (isChanged ? selection : latest).filter(({ productId }) => productId === id)
  })
}

/** Leaves out products without poses. */
export const toSaved = (selection: ProductPoses[]) =>
  selection
    .filter(({ productPose }) => productPose.length)
    .map(entry => ({
      ...entry,
      productPose: entry.productPose.map(pose => ({ ...pose, imgUrl: pose.imgPath })),
    }))

export interface SamplePoolReply {
  status: string
  /** 0: no poses on offer; 1: to be chosen; 2: chosen. */
  needChoosePoses?: Amount
  makeupModelling?: Picture[]
  productPoseList?: { product_pose?: Picture[] }[]
  photographyAction?: Picture[]
}

/** Examples of looks and poses for an order. */
export const toSamplePool = (reply: SamplePoolReply) => ({
  waitsForShoot: reply.status === 'wait_shooting',
  choice: Number(reply.needChoosePoses ?? 0),
  looks: (reply.makeupModelling ?? []).map(addressOf),
  chosen: (reply.productPoseList ?? []).flatMap(entry => entry.product_pose ?? []).map(addressOf),
  library: (reply.photographyAction ?? []).map(addressOf),
})
