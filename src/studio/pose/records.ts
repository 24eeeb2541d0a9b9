import type { Amount } from '@/core/replies'

export interface Picture {
  imgHost: string
  imgPath: string
}

export const addressOf = ({ imgHost, imgPath }: Picture) => imgHost + imgPath

/** Whatever else the back end says of a pose travels back when it is saved. */
export interface Pose extends Picture {
  id: number
}

/** The poses that are picked for a product, in the order of picking. */
export interface ProductPoses {
  productId: number
  productName: string
  productPose: Pose[]
}

export const MOST_POSES = 10

export const posesOf = (selection: ProductPoses[], productId?: number) =>
  selection.find(entry => entry.productId === productId)?.productPose ?? []

/** Picks a pose, or takes it back. Nothing when the product has all that it may have. */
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

/** A selection as it is saved: without the products that have no pose. */
export const toSaved = (selection: ProductPoses[]) =>
  selection
    .filter(({ productPose }) => productPose.length)
    .map(entry => ({
      ...entry,
      productPose: entry.productPose.map(pose => ({ ...pose, imgUrl: pose.imgPath })),
    }))

export interface SamplePoolReply {
  status: string
  /** 0 without a choice of poses, 1 while they are to be chosen, 2 once they are. */
  needChoosePoses?: Amount
  makeupModelling?: Picture[]
  productPoseList?: { product_pose?: Picture[] }[]
  photographyAction?: Picture[]
}

/** The looks and poses that an order's customer can look at. */
export const toSamplePool = (reply: SamplePoolReply) => ({
  waitsForShoot: reply.status === 'wait_shooting',
  choice: Number(reply.needChoosePoses ?? 0),
  looks: (reply.makeupModelling ?? []).map(addressOf),
  chosen: (reply.productPoseList ?? []).flatMap(entry => entry.product_pose ?? []).map(addressOf),
  library: (reply.photographyAction ?? []).map(addressOf),
})
