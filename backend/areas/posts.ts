import { uniq } from 'es-toolkit'
import type { ContentDetailReply, ContentReply } from '../../src/studio/community/records'
import type { Chain } from '../data'
import { PICTURES, scene } from '../data/pictures'
import { type Post, TAGS } from '../data/posts'
import { variantBy } from '../data/products'
import type { Call } from '../reply'
import { readerOf } from './reader'

export const likesOf = (post: Post) => post.likes + post.likedBy.length

/** What is searched: the words of a post, and the names of its products and moments. */
export const wordsOf = (chain: Chain, { title, text, tagIds, photos }: Post) =>
  [
    title,
    text,
    ...TAGS.filter(({ tagId }) => tagIds.includes(tagId)).map(({ name }) => name),
    ...productsOf(chain, photos).map(({ fullName }) => fullName),
  ].join('\n')

/** What the photos show; one that was uploaded shows no product. */
const productsOf = (chain: Chain, photos: Post['photos']) =>
  uniq(photos.flatMap(({ skuId }) => skuId || [])).map(skuId => variantBy(chain.products, skuId))

const authorOf = (chain: Chain, { userId }: Post) => {
  const { profile, level } = chain.customers.find(customer => customer.userId === userId)!
  return { userName: profile.name, userLevel: level, headSculpture: profile.headSculpture, sex: profile.sex }
}

export const toCard = (call: Call, post: Post): ContentReply => ({
  contentId: post.contentId,
  commentTitle: post.title,
  comment: post.text,
  host: PICTURES,
  coverImg: post.photos[0].path,
  likeNum: likesOf(post),
  isLike: post.likedBy.includes(readerOf(call)?.userId ?? 0),
  isStar: post.featured,
  isViolation: false,
  shareCount: post.shares,
  pageView: post.views,
  userInfo: authorOf(call.chain, post),
})

export function toDetail(call: Call, post: Post): ContentDetailReply {
  const { chain } = call
  const { coverImg: _, ...card } = toCard(call, post)
  const products = productsOf(chain, post.photos)
  return {
    ...card,
    orderNum: post.orderNo,
    createdAt: post.createdAt,
    photos: post.photos.map(({ path, skuId }) => ({
      path,
      productId: skuId,
      categoryId: products.find(({ variant }) => variant.skuId === skuId)?.product.spuId ?? 0,
    })),
    products: products.map(({ product, variant, fullName }) => ({
      productId: variant.skuId,
      productFullName: fullName,
      productMainImg: scene(product.setting, 'square'),
    })),
    productHost: PICTURES,
    userTags: TAGS.filter(({ tagId }) => post.tagIds.includes(tagId)).map(({ tagId, name, spuIds }) => ({
      tagId,
      tagName: name,
      categoryIds: spuIds,
    })),
    isOwn: post.userId === readerOf(call)?.userId,
    isManager: false,
    status: 'published',
  }
}
