import { orderBy, sumBy } from 'es-toolkit'
import type {
  AlbumOrderReply,
  OfficialPost,
  PostPhoto,
  PublishConfigReply,
  SearchConfigReply,
  UserInfoReply,
} from '../../src/studio/community/records'
import type { Chain } from '../data'
import { togetherDays } from '../data/customers'
import { ALL_POSTS, HOT_WORDS, OFFICIAL_POSTS, type Post, TAGS } from '../data/posts'
import { PICTURES, scene } from '../data/pictures'
import { variantBy } from '../data/products'
import { timeText } from '../data/times'
import { type Call, customerIfLoggedIn, customerOf, Refusal, type Replies } from '../reply'
import { pageOf } from './page'
import { likesOf, searchTextOf, toAuthor, toCard, toDetail } from './posts'

const DEFAULT_WORD = '全家福'
const DEFAULT_TIPS = '大家都在搜'

const newestFirst = (posts: Post[]) => orderBy(posts, ['createdAt'], ['desc'])

const tagPicture = (name: string, look: string) => `${PICTURES}/theCircle/tag-${look}-${name}.png`

export const SORTS: Record<string, (posts: Post[]) => Post[]> = {
  recommend: posts => orderBy(posts, ['featured', likesOf], ['desc', 'desc']),
  star: posts => newestFirst(posts.filter(({ featured }) => featured)),
  hot: posts => orderBy(posts, [likesOf], ['desc']),
  publishTime: newestFirst,
}

/** Posts can be read without a login. */
export const community: Replies = {
  'GET /zeva_content_community/content/content_community/content_publish_config': (): PublishConfigReply => ({
    tagList: TAGS.map(({ tagId, name, setting, spuIds, isPicture }) => ({
      tagId,
      tagName: name,
      categoryIds: spuIds,
      coverImg: PICTURES + scene(setting, 'square'),
      showType: isPicture ? 'image' : 'text',
      imageConfig: isPicture
        ? {
            width: 88,
            height: 28,
            normalImage: tagPicture(name, 'normal'),
            selectedImage: tagPicture(name, 'selected'),
          }
        : undefined,
    })),
    defaultTips: DEFAULT_TIPS,
    defaultSearchWord: DEFAULT_WORD,
    defaultTipsContent: '那天发生了什么？和大家说说吧',
    ruleExplainImgList: [{ imgUrl: PICTURES + scene('cool/xiaotang', 'tall', '只发自己的-照片~好好说话') }],
  }),
  'GET /zeva_content_community/content/content_community/content_env_config': () => ({
    contentEnvironment: 'open_beta_period',
    contentPublishStreamerTitle: '把这组照片晒给大家看看',
    downPhotoStreamerTitle: '喜欢这组照片？晒到社区吧',
  }),

  'GET /zeva_content_community/content/content_community/user_new_tips': call => ({
    unreleasedTipsContent: '你有一组照片还没和大家见面',
    isShowUnreleasedTips: !customerOf(call).tipClosed && unpostedOrders(call).length > 0,
    newMessageCount: sumBy(ownPosts(call), ({ newLikes = [] }) => newLikes.length),
  }),
  'POST /zeva_content_community/content/content_community/content_tip_close': call =>
    (customerOf(call).tipClosed = true),
  'POST /zeva_content_community/content/content_community/clear_content_message': call => {
    for (const post of ownPosts(call)) post.newLikes = []
    return true
  },
  'GET /zeva_content_community/content/content_community/unreleased_order_exists': call =>
    unpostedOrders(call).length > 0,

  'GET /zeva_content_community/content/content_community/content_list': call =>
    cards(call, newestFirst(postsUnder(call))),
  'GET /zeva_content_community/content/content_community/official_content_list': call =>
    OFFICIAL_POSTS.filter(
      ({ postId, onlyUnder = Number(call.data.tagId) }) =>
        onlyUnder === Number(call.data.tagId) &&
        postsUnder(call).some(({ contentId }) => contentId === postId),
    ).map(({ postId, path }, index): OfficialPost => ({
      contentId: postId,
      sort: index + 1,
      host: PICTURES,
      coverImg: path,
    })),
  'GET /zeva_content_community/content/content_community/content_search': call => {
    const { searchName, sortType } = call.data
    const found = call.chain.posts.filter(post => searchTextOf(call.chain, post).includes(searchName))
    return cards(call, (SORTS[sortType] ?? SORTS.recommend)(found))
  },
  'GET /zeva_content_community/content/content_community/my_content_list': call =>
    cards(call, ownPosts(call)),
  'GET /zeva_content_community/content/content_community/user_like_content_list': call => {
    const { userId } = customerOf(call)
    return cards(
      call,
      call.chain.posts.filter(({ likedBy }) => likedBy.includes(userId)),
    )
  },

  'GET /zeva_content_community/content/content_community/content_detail': call =>
    toDetail(call, postBy(call.chain, call.data.contentId)),
  'POST /zeva_content_community/content/content_community/content_view': ({ chain, data }) =>
    ++postBy(chain, data.contentId).views,
  'POST /zeva_content_community/content/content_community/content_share': ({ chain, data }) =>
    ++postBy(chain, data.contentId).shares,
  'POST /zeva_content_community/content/content_community/content_like': call => like(call, true),
  'POST /zeva_content_community/content/content_community/content_like_cancel': call => like(call, false),

  'POST /zeva_content_community/content/content_community/content_add': call => {
    const { chain } = call
    if (!unpostedOrders(call).some(({ orderNo }) => orderNo === call.data.orderNum))
      throw new Refusal('这个订单不能发布')
    const post: Post = {
      ...draftOf(call),
      contentId: ++chain.lastPostId,
      userId: customerOf(call).userId,
      createdAt: timeText(Date.now()),
      likes: 0,
      likedBy: [],
      views: 0,
      shares: 0,
      featured: false,
    }
    chain.posts.unshift(post)
    return toCard(call, post)
  },
  'POST /zeva_content_community/content/content_community/content_update': call => {
    Object.assign(ownPost(call), draftOf(call), { featured: false, breaksRules: false })
    return true
  },
  'POST /zeva_content_community/content/content_community/content_delete': call => {
    const own = ownPost(call)
    call.chain.posts = call.chain.posts.filter(post => post !== own)
    return true
  },

  'GET /zeva_content_community/content/content_community/content_user_info': (call): UserInfoReply => {
    const customer = customerOf(call)
    const posts = ownPosts(call)
    return {
      ...toAuthor(customer),
      userPhone: customer.profile.phone,
      togetherDays: togetherDays(customer),
      userViewCount: sumBy(posts, ({ views }) => views),
      userLikeCount: sumBy(posts, likesOf),
      userShareCount: sumBy(posts, ({ shares }) => shares),
    }
  },
  'GET /zeva_content_community/content/content_community/photo_album_list': call => {
    const { userId } = customerOf(call)
    const unposted = unpostedOrders(call)
    const orders = call.chain.orders.filter(
      order =>
        order.userId === userId &&
        order.status === 'finished' &&
        order.photos.length > 0 &&
        (!call.data.orderNum || order.orderNo === call.data.orderNum),
    )
    return pageOf(
      orders.map((order): AlbumOrderReply => ({
        orderNum: order.orderNo,
        reserveTime: order.reserveTime,
        isCouldShare: unposted.includes(order),
        photos: order.photos.map(({ photoId, path, skuId, sizeData }) => {
          const { product, fullName } = variantBy(call.chain.products, skuId)
          return {
            photoId,
            path,
            sizeData,
            host: PICTURES,
            productId: skuId,
            productName: product.name,
            productFullName: fullName,
            categoryId: product.spuId,
            tagIds: TAGS.filter(
              ({ spuIds, skuIds }) => spuIds.includes(product.spuId) || skuIds?.includes(skuId),
            ).map(({ tagId }) => tagId),
          }
        }),
      })),
      call.data,
    )
  },

  'GET /zeva_content_community/content/content_search/content_search_config': (call): SearchConfigReply => ({
    defaultTips: DEFAULT_TIPS,
    defaultSearchWord: DEFAULT_WORD,
    searchWords: customerIfLoggedIn(call)?.searchWords ?? [],
    hotWords: HOT_WORDS,
  }),
  'POST /zeva_content_community/content/content_search/content_search_words_create': call => {
    const customer = customerOf(call)
    const { searchWord } = call.data
    const others = customer.searchWords.filter(word => word.searchWord !== searchWord)
    const searchWordId = Math.max(0, ...customer.searchWords.map(word => word.searchWordId)) + 1
    customer.searchWords = [{ searchWordId, searchWord }, ...others]
    return true
  },
  'POST /zeva_content_community/content/content_search/content_search_words_delete': call => {
    const customer = customerOf(call)
    const ids = call.data.searchWordIds.map(Number)
    customer.searchWords = customer.searchWords.filter(({ searchWordId }) => !ids.includes(searchWordId))
    return true
  },
}

function postBy(chain: Chain, id: number | string): Post {
  const post = chain.posts.find(({ contentId }) => contentId === Number(id))
  if (!post) throw new Refusal('这条动态已经不在了')
  return post
}

export function postsUnder({ chain, data }: Call) {
  const tagId = Number(data.tagId)
  return chain.posts.filter(({ tagIds }) => tagId === ALL_POSTS || tagIds.includes(tagId))
}

function ownPosts(call: Call) {
  const { userId } = customerOf(call)
  return call.chain.posts.filter(post => post.userId === userId)
}

function ownPost(call: Call) {
  const post = postBy(call.chain, call.data.contentId)
  if (post.userId !== customerOf(call).userId) throw new Refusal('只能修改自己的动态')
  return post
}

/** The customer's finished orders without a post. */
export function unpostedOrders(call: Call) {
  const { userId } = customerOf(call)
  return call.chain.orders.filter(
    order =>
      order.userId === userId &&
      order.status === 'finished' &&
      order.photos.length > 0 &&
      !call.chain.posts.some(({ orderNo }) => orderNo === order.orderNo),
  )
}

function like(call: Call, liked: boolean) {
  const { userId } = customerOf(call)
  const post = postBy(call.chain, call.data.contentId)
  post.likedBy = post.likedBy.filter(id => id !== userId)
  post.newLikes = post.newLikes?.filter(id => id !== userId) ?? []
  if (liked) post.likedBy.push(userId)
  if (liked && userId !== post.userId) post.newLikes.push(userId)
  return true
}

function draftOf({ data }: Call) {
  return {
    title: data.commentTitle,
    text: data.comment,
    tagIds: data.tagIds,
    orderNo: data.orderNum,
    photos: data.photos.map(({ photoId, host, path, productId }: PostPhoto) => ({
      photoId,
      host,
      path,
      skuId: productId,
    })),
  }
}

export const cards = (call: Call, posts: Post[]) =>
  pageOf(
    posts.map(post => toCard(call, post)),
    call.data,
  )
