import { uniq } from 'es-toolkit'
import type { ContentDetailReply, ContentReply, PostProduct } from '../../src/studio/community/records'
import type { Chain } from '../data'
import type { Customer } from '../data/customers'
import { PICTURES, scene } from '../data/pictures'
import { type Post, TAGS } from '../data/posts'
import { type Product, variantBy } from '../data/products'
import { type Call, customerIfLoggedIn } from '../reply'

export const likesOf = (post: Post) => post.likes + post.likedBy.length

/** The searchable text of a post, with the names of its products and tags. */
export const searchTextOf = (chain: Chain, { title, text, tagIds, photos }: Post) =>
  [
    title,
    text,
    ...TAGS.filter(({ tagId }) => tagIds.includes(tagId)).map(({ name }) => name),
    ...productsOf(chain, photos).map(({ fullName }) => fullName),
  ].join('\n')

/** Uploaded photos belong to no product. */
const productsOf = (chain: Chain, photos: Post['photos']) =>
  uniq(photos.flatMap(({ skuId }) => skuId || [])).map(skuId => variantBy(chain.products, skuId))

const authorOf = (chain: Chain, { userId }: Post) =>
  chain.customers.find(customer => customer.userId === userId)!

/** The family and wedding lines open their own mini programs; the children's line sells nothing here. */
function jumpTargetOf({
  line,
  spuId,
}: Product): Omit<PostProduct, 'productId' | 'productFullName' | 'productMainImg'> {
  const product = { categoryId: spuId, categoryStatus: line === 'kids' ? 'off' : 'on' }
  const elsewhere = (productModule: string, appid: string, page: string) => ({
    ...product,
    productModule,
    jumpType: 'url',
    jumpProgramConfig: { appid, miniProgramPath: `${page}?id=${spuId}&from=vu` },
  })
  if (line === 'family')
    return elsewhere('zeva_family', 'wx-family', '/familyReserve/pages/newProductDetail/index')
  if (line === 'dorve') return elsewhere('dorvek_photography', 'wx-dorvek', '/pages/product/detail')
  return {
    ...product,
    productModule: `zeva_${line}`,
    jumpType: 'native',
    jumpNativeConfig: { jumpNativeType: 'product' },
  }
}

export const toAuthor = ({ profile, level }: Customer) => ({
  userName: profile.name,
  userLevel: level,
  headSculpture: profile.headSculpture,
  sex: profile.sex,
})

export const toCard = (call: Call, post: Post): ContentReply => ({
  contentId: post.contentId,
  commentTitle: post.title,
  comment: post.text,
  host: post.photos[0].host,
  coverImg: post.photos[0].path,
  likeNum: likesOf(post),
  isLike: post.likedBy.includes(customerIfLoggedIn(call)?.userId ?? 0) ? 1 : 0,
  isStar: post.featured,
  isViolation: !!post.breaksRules,
  shareCount: post.shares,
  pageView: post.views,
  userInfo: toAuthor(authorOf(call.chain, post)),
})

export function toDetail(call: Call, post: Post): ContentDetailReply {
  const { chain } = call
  const { coverImg, ...card } = toCard(call, post)
  const isOwn = post.userId === customerIfLoggedIn(call)?.userId
  const products = productsOf(chain, post.photos)
  return {
    ...card,
    orderNum: post.orderNo,
    createdAt: post.createdAt,
    photos: post.photos.map(({ skuId, ...photo }) => ({
      ...photo,
      productId: skuId,
      categoryId: products.find(({ variant }) => variant.skuId === skuId)?.product.spuId ?? 0,
    })),
    products: products.map(({ product, variant, fullName }) => ({
      productId: variant.skuId,
      productFullName: fullName,
      productMainImg: scene(product.setting, 'square'),
      ...jumpTargetOf(product),
    })),
    productHost: PICTURES,
    userTags: TAGS.filter(({ tagId }) => post.tagIds.includes(tagId)).map(
      ({ tagId, name, spuIds, skuIds = [] }) => ({
        tagId,
        tagName: name,
        categoryIds: [...spuIds, ...skuIds.map(skuId => variantBy(chain.products, skuId).product.spuId)],
      }),
    ),
    shareConfig: {
      shareTitle: post.title,
      shareDesc: post.text,
      shareImgUrl: card.host + coverImg,
      webUrl: `/#/theCircleDetail?contentId=${post.contentId}`,
      shareMiniLink: `/pagesB/community/detail/index?contentId=${post.contentId}`,
    },
    isOwn,
    isManager: isOwn,
    promoterType: authorOf(chain, post).isOfficial ? 'official' : 'user',
    status: 'published',
  }
}
