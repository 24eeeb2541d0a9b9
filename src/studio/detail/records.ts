import type { Content } from '../product/records'

/** Photos that a customer has published of a shoot. */
export interface BuyerPostReply {
  shareOrderId: number
  categoryId: number
  categoryName?: string
  products?: { productName: string }[]
  comment: string
  /** The base of photos that are no whole address. */
  domain: string
  photos: string[]
  userIcon: string
  userName: string
  userLevel: string
  userId: number
  createdAt?: string
  isCouldDelete: boolean
}

export type BuyerPost = ReturnType<typeof toBuyerPost>

export const toBuyerPost = ({
  shareOrderId,
  categoryName = '',
  products = [],
  domain,
  photos,
  ...post
}: BuyerPostReply) => ({
  ...post,
  id: shareOrderId,
  productName: `${categoryName}-${products.map(({ productName }) => productName).join('-')}`,
  photos: photos.map(photo => (photo.includes('http') ? photo : domain + photo)),
})

/** Photographs of a product, as its page lays them out. */
export interface Samples {
  /** Those with a name can be jumped to. */
  groups: { name: string; pictures: string[] }[]
  video?: { address: string; cover: string }
}

export function toSamples(contents: readonly Content[]): Samples {
  const video = contents.findLast(({ type }) => type === 'video')
  return {
    groups: contents.flatMap(({ type, value, subContents = [] }) => {
      if (type === 'text') return { name: value, pictures: subContents.map(({ value }) => value) }
      return type === 'image' ? { name: '', pictures: [value] } : []
    }),
    video: video?.action?.content ? { address: video.action.content, cover: video.value } : undefined,
  }
}
