import { listOf } from '@/core/replies'
import { dottedDate } from '@/core/time'
import { findUserLevel } from '../member/records'
import type { Gender } from '../user/records'

/** A post in a list. */
export interface Post {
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
}

/** A post by the studio, shown above the others. */
export interface OfficialPost {
  contentId: number
  sort: number
  host: string
  coverImg: string
}

interface Author {
  userName: string
  userLevel: string
  headSculpture: string
  sex: Gender | ''
}

/** For posts without author data. */
const NO_AUTHOR: Author = { userName: '', userLevel: '', headSculpture: '', sex: '' }

export interface ContentReply extends Omit<
  Post,
  'userName' | 'userLevel' | 'headSculpture' | 'userSex' | 'isLike'
> {
  isLike: boolean | 0 | 1
  userInfo?: Author
}

export const toPost = ({ userInfo = NO_AUTHOR, ...content }: ContentReply): Post => ({
  ...content,
  isLike: !!content.isLike,
  likeNum: content.likeNum ?? 0,
  userName: userInfo.userName,
  userLevel: userInfo.userLevel,
  headSculpture: userInfo.headSculpture,
  userSex: userInfo.sex,
})

interface PhotoReply {
  photoId: number
  path: string
  host: string
  productId: number
  categoryId: number
  /** The photo belongs to one of the author's orders. */
  isCustomerPhoto?: boolean
}

/** A photo in the publish form. */
export interface PostPhoto extends PhotoReply {
  thumbImg: string
  tagIds: number[]
  productName?: string
  productFullName?: string
  /** The text of its badge. */
  sizeData?: string
}

/** The product behind a post's photos. */
export interface PostProduct {
  productId: number
  productFullName: string
  productMainImg: string
  categoryId: number
  /** "on" when it can be booked, "off" when it is no longer sold. */
  categoryStatus: string
  /** A brand line of this app, or another mini program's. */
  productModule: string
  jumpType: string
  jumpProgramConfig?: { appid?: string; miniProgramPath?: string }
  jumpNativeConfig?: { jumpNativeType?: string }
}

export interface ContentDetailReply {
  orderNum: string
  createdAt?: string
  shareCount: number
  pageView: number
  commentTitle: string
  comment: string
  host: string
  photos?: (Omit<PhotoReply, 'host'> & { host?: string })[]
  products?: PostProduct[]
  productHost: string
  userTags?: { tagId: number; tagName: string; categoryIds?: number[] }[]
  userInfo?: Author
  shareConfig?: {
    shareTitle: string
    shareImgUrl: string
    shareDesc: string
    webUrl: string
    shareMiniLink: string
  }
  isManager: boolean
  isLike: boolean | 0 | 1
  likeNum: number
  isOwn: boolean
  isStar: boolean
  status: string
  isViolation: boolean
  promoterType?: string
}

export type PostDetail = ReturnType<typeof toPostDetail>

/** A post with all details. */
export function toPostDetail(reply: ContentDetailReply) {
  const { userInfo = NO_AUTHOR, photos = [], products = [], userTags = [] } = reply
  return {
    orderNum: reply.orderNum,
    userInfo: {
      shareCount: reply.shareCount,
      createdAt: dottedDate(reply.createdAt ?? ''),
      coverImg: userInfo.headSculpture,
      userName: userInfo.userName,
      userLevel: findUserLevel(userInfo.userLevel),
      sex: userInfo.sex,
      pageView: reply.pageView,
    },
    bannerList: photos.map(({ host = reply.host, ...photo }) => ({
      ...photo,
      host,
      url: host + photo.path,
      id: photo.categoryId,
      tagIds: userTags.filter(tag => tag.categoryIds?.includes(photo.categoryId)).map(tag => tag.tagId),
      productFullName: products.find(product => product.productId === photo.productId)?.productFullName,
    })),
    comment: { commentTitle: reply.commentTitle ?? '', comment: reply.comment ?? '' },
    productList: products.map(product => ({
      ...product,
      productMainImg: reply.productHost + product.productMainImg,
    })),
    userTags: userTags.map(({ tagId, tagName }) => ({ id: tagId, name: tagName })),
    shareConfig: reply.shareConfig,
    config: {
      isManager: reply.isManager,
      isLike: !!reply.isLike,
      likeNum: reply.likeNum ?? 0,
      isOwn: reply.isOwn,
      isStar: reply.isStar,
      status: reply.status,
      isViolation: reply.isViolation,
      promoterType: reply.promoterType,
    },
  }
}

export interface UserInfoReply extends Author {
  userPhone: string
  togetherDays?: number
  userViewCount: number
  userLikeCount: number
  userShareCount: number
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

export interface AlbumOrderReply {
  orderNum: string
  reserveTime: string
  isCouldShare: boolean
  photos?: (Omit<PostPhoto, 'thumbImg' | 'tagIds'> & { tagIds?: number[] })[]
}

/** An order of the customer with photos to post. */
export const handleOrderPhotos = ({ photos, ...order }: AlbumOrderReply) => ({
  ...order,
  isOwn: true,
  photos: listOf(photos, (photo): PostPhoto => ({
    tagIds: [],
    ...photo,
    thumbImg: photo.host + photo.path,
    isCustomerPhoto: true,
  })),
})

export const likesAfterTap = (wasLiked: boolean, count: number) => (wasLiked ? count - 1 : count + 1)

/** The publish form. */
export interface PublishForm {
  onum: string
  title: string
  content: string
  tagList: Pick<SceneTag, 'id' | 'name'>[]
  /** The first one is the cover. */
  imgList: PostPhoto[]
  /** For an existing post. */
  contentId?: number
  isStar: boolean
  /** 0: without an order; 1: with an order; 99: changes an existing post. */
  type: 0 | 1 | 99
}

export const emptyForm = (): PublishForm => ({
  onum: '',
  title: '',
  content: '',
  tagList: [],
  imgList: [],
  isStar: false,
  type: 0,
})

export const toEditForm = (contentId: number, post: PostDetail): PublishForm => ({
  onum: post.orderNum,
  title: post.comment.commentTitle,
  content: post.comment.comment,
  tagList: post.userTags,
  imgList: post.bannerList.map(photo => ({
    ...photo,
    thumbImg: photo.url,
    // the back end can leave the mark out, and a post without such a photo cannot be saved
    isCustomerPhoto: photo.isCustomerPhoto ?? !!photo.productId,
  })),
  contentId,
  isStar: post.config.isStar,
  type: 99,
})

export const toPostBody = (form: PublishForm) => ({
  photos: form.imgList,
  commentTitle: form.title,
  comment: form.content,
  tagIds: form.tagList.map(({ id }) => id),
  orderNum: form.onum,
})

export type PostBody = ReturnType<typeof toPostBody>

/** A change to a post, sent to all lists that show it. */
export type PostChange = Partial<Post> & { contentId: number; isDelete?: boolean }
