import { ignoreApiError } from '@/core/apiError'
import { listOf } from '@/core/replies'
import { dottedDate } from '@/core/time'
import { pictureSize } from '@/core/picture'
import { findUserLevel } from '../member/records'
import type { Gender } from '../user/records'

/** A post as lists show it. */
export interface ContentCard {
  contentId: number
  commentTitle: string
  comment: string
  coverImg: string
  host: string
  likeNum: number
  userName: string
  userLevel: string
  headSculpture: string
  userSex: Gender | ''
  isStar: boolean
  shareCount: number
  isLike: boolean
  pageView: number
  isViolation: boolean
  /** The cover's own size. */
  imgWidth?: number
  imgHeight?: number
}

interface Author {
  userName: string
  userLevel: string
  headSculpture: string
  sex: Gender | ''
}

export interface ContentReply extends Omit<
  ContentCard,
  'userName' | 'userLevel' | 'headSculpture' | 'userSex' | 'imgWidth' | 'imgHeight'
> {
  userInfo: Author
}

export const handleContentItem = ({ userInfo, ...content }: ContentReply): ContentCard => ({
  ...content,
  userName: userInfo.userName,
  userLevel: userInfo.userLevel,
  headSculpture: userInfo.headSculpture,
  userSex: userInfo.sex,
})

export interface ContentDetailReply {
  orderNum: string
  createdAt: string
  shareCount: number
  pageView: number
  commentTitle: string
  comment: string
  host: string
  photos?: { path: string; productId: number; categoryId: number }[]
  products?: { productId: number; productFullName: string; productMainImg: string }[]
  productHost: string
  userTags?: { tagId: number; tagName: string; categoryIds?: number[] }[]
  userInfo: Author
  shareConfig?: unknown
  isManager: boolean
  isLike: boolean
  likeNum: number
  isOwn: boolean
  isStar: boolean
  status: string
  isViolation: boolean
  promoterType?: string
}

/** A post as its own page shows it. */
export function handleContentDetail(reply: ContentDetailReply) {
  const { userInfo, photos = [], products = [], userTags = [] } = reply
  return {
    orderNum: reply.orderNum,
    userInfo: {
      shareCount: reply.shareCount,
      createdAt: dottedDate(reply.createdAt),
      coverImg: userInfo.headSculpture,
      userName: userInfo.userName,
      userLevel: findUserLevel(userInfo.userLevel),
      sex: userInfo.sex,
      pageView: reply.pageView,
    },
    bannerList: photos.map(photo => ({
      ...photo,
      url: reply.host + photo.path,
      id: photo.categoryId,
      tagIds: userTags.filter(tag => tag.categoryIds?.includes(photo.categoryId)).map(tag => tag.tagId),
      productFullName: products.find(product => product.productId === photo.productId)?.productFullName,
    })),
    comment: { commentTitle: reply.commentTitle, comment: reply.comment },
    productList: products.map(product => ({
      ...product,
      productMainImg: reply.productHost + product.productMainImg,
    })),
    userTags: userTags.map(({ tagId, tagName }) => ({ id: tagId, name: tagName })),
    shareConfig: reply.shareConfig,
    config: {
      isManager: reply.isManager,
      isLike: reply.isLike,
      likeNum: reply.likeNum,
      isOwn: reply.isOwn,
      isStar: reply.isStar,
      status: reply.status,
      isViolation: reply.isViolation,
      promoterType: reply.promoterType,
    },
  }
}

export interface SceneTag {
  id: number
  name: string
  categoryIds: number[]
  coverImg: string
  showType: string
  imageWidth?: number
  imageHeight?: number
  normalImage?: string
  selectedImage?: string
}

export interface PublishConfigReply {
  tagList?: {
    tagId: number
    tagName: string
    categoryIds?: number[]
    coverImg: string
    showType: string
    imageConfig?: { width: number; height: number; normalImage: string; selectedImage: string }
  }[]
  defaultTipsContent: string
  defaultSearchWord: string
  defaultTips: string
  ruleExplainImgList?: { imgUrl: string }[]
}

export const handleContentEnvConfig = (reply: PublishConfigReply) => ({
  tagList: listOf(reply.tagList, ({ tagId, tagName, imageConfig, ...tag }): SceneTag => ({
    categoryIds: [],
    ...tag,
    id: tagId,
    name: tagName,
    imageWidth: imageConfig?.width,
    imageHeight: imageConfig?.height,
    normalImage: imageConfig?.normalImage,
    selectedImage: imageConfig?.selectedImage,
  })),
  defaultTipsContent: reply.defaultTipsContent,
  defaultSearchWord: reply.defaultSearchWord,
  prefix: reply.defaultTips,
  ruleExplainImgList: listOf(reply.ruleExplainImgList, ({ imgUrl }) => imgUrl),
})

export interface SearchWord {
  id: number | string
  content: string
}

export interface SearchConfigReply {
  defaultTips: string
  defaultSearchWord: string
  searchWords?: { searchWordId: number; searchWord: string }[]
  hotWords?: string[]
}

export const handleSearchConfig = (reply: SearchConfigReply) => ({
  prefix: reply.defaultTips,
  defaultSearchWord: reply.defaultSearchWord,
  historySearch: listOf(reply.searchWords, ({ searchWordId, searchWord }): SearchWord => ({
    id: searchWordId,
    content: searchWord,
  })),
  hotSearch: (reply.hotWords ?? []).map((word, index): SearchWord => ({ id: `hot_${index}`, content: word })),
})

interface AlbumPhoto {
  photoId: number
  path: string
  host: string
  productName: string
  productFullName: string
  productId: number
  categoryId: number
  tagIds: number[]
  sizeData?: string
}

export interface AlbumOrderReply {
  orderNum: string
  reserveTime: string
  isCouldShare: boolean
  photos?: AlbumPhoto[]
}

/** An order of the customer's own, whose photos can be posted. */
export const handleOrderPhotos = ({ photos, ...order }: AlbumOrderReply) => ({
  ...order,
  isOwn: true,
  photos: listOf(photos, photo => ({ ...photo, thumbImg: photo.host + photo.path, isCustomerPhoto: true })),
})

/** The like count after a tap. */
export const likesAfterTap = (wasLiked: boolean, count: number) => (wasLiked ? count - 1 : count + 1)

/** Adds the size of each cover, so that a list can keep its room. */
export const preLoadImg = (cards: ContentCard[]) =>
  Promise.all(
    cards.map(async card => {
      const { width, height } = await pictureSize(card.host + card.coverImg).catch(failure => {
        ignoreApiError(failure)
        return { width: 160, height: 239 }
      })
      return { ...card, imgWidth: width, imgHeight: height }
    }),
  )

/** A change of one post, on its way to the lists that show it. */
export type ContentChange = Partial<ContentCard> & { contentId: number; isDelete?: boolean }
