import { compressed } from '@/core/picture'
import { type Amount, listOf } from '@/core/replies'
import { settings } from '@/core/settings'
import { handlePhotoTemplate, type PosterTemplate, type TemplateReply } from './templates'

export interface PhotoReply {
  photoVersionId: number
  path: string
  productId: number
  isRetakePhoto?: boolean
  sizeData?: string
}

export type Photo = ReturnType<typeof handleOrderPhoto>

const handleOrderPhoto = (reply: PhotoReply, domain: string, isShare: unknown = false) => ({
  photoId: reply.photoVersionId,
  img: domain + reply.path,
  thumbImg: compressed(domain) + reply.path,
  path: reply.path,
  productId: reply.productId,
  /** Deleted, because the product was shot again. */
  isRetakePhoto: !!reply.isRetakePhoto,
  /** The print size as text. */
  sizeData: reply.sizeData ?? '',
  /** The customer may show the photos in the community. */
  isShare: !!isShare,
})

/** Photos of these products have an animated version in place of posters. */
export const isAnimated = (productId: number) => settings.gifProducts.includes(String(productId))

export const effectPictureOf = ({ path }: Photo) => `${settings.gifHost}${path.slice(0, -3)}gif`

export interface OrderPhotosReply {
  photo?: PhotoReply[]
  domain: string
  templates?: Record<string, { template?: TemplateReply[] }>
  templateDomain?: string
  isShare?: boolean
  storePhone?: string
  takePhotoType?: number
  takePhotoNum?: string
  watchPicOrderNum?: string
  photoUpdateButtonActionType?: string
}

export function toOrderPhotos({ domain, templateDomain = '', isShare = false, ...reply }: OrderPhotosReply) {
  const templates = Object.entries(reply.templates ?? {}).map(
    ([productId, { template }]): [string, PosterTemplate[]] => [
      productId,
      listOf(template, one => handlePhotoTemplate(one, templateDomain)),
    ],
  )
  return {
    photos: listOf(reply.photo, photo => handleOrderPhoto(photo, domain, isShare)),
    templateMap: Object.fromEntries(templates),
    isShare,
    takePhotoInfo: {
      storePhone: reply.storePhone ?? '',
      takePhotoType: reply.takePhotoType ?? 0,
      takePictureOrderNum: reply.takePhotoNum ?? '',
      watchPicOrderNum: reply.watchPicOrderNum ?? '',
      isShowPhotoAgainModifyBtn: !!reply.photoUpdateButtonActionType,
    },
  }
}

export type TakePhotoInfo = ReturnType<typeof toOrderPhotos>['takePhotoInfo']

/** How prints are delivered. */
export const TAKE_PHOTO_TYPE = { NO_BTN: 0, TAKE_PHOTO_BTN: 1, ONLINE_PHOTO_BTN: 2, OFFLINE_PHOTO_BTN: 3 }

/** The button for each way, and its page in the pick-up mini program. */
export const TAKE_PHOTO_BTN_INFO: Partial<Record<number, { btnName: string; jumpPath: string }>> = {
  [TAKE_PHOTO_TYPE.TAKE_PHOTO_BTN]: { btnName: '取照片', jumpPath: '/pages/cabinet/index' },
  [TAKE_PHOTO_TYPE.ONLINE_PHOTO_BTN]: { btnName: '物流信息', jumpPath: 'pages/take-info-detail/index' },
  [TAKE_PHOTO_TYPE.OFFLINE_PHOTO_BTN]: { btnName: '取片门店', jumpPath: 'pages/take-info-detail/index' },
}

export interface AlbumEntryReply {
  orderNum: string
  reserveTime?: string
  module?: string
  storeId?: number
  isShare?: boolean
  orderFrom: 'own' | 'share'
  shareUserId?: Amount
  photos?: PhotoReply[]
}

export interface AlbumReply {
  data?: AlbumEntryReply[]
  domain: string
  /** Without shared orders. */
  total: number
  earliestShareOrderTime?: string
}

/** The photos of an own order, or photos that a friend has shared. */
export type AlbumEntry = ReturnType<typeof toAlbumEntry>

const toAlbumEntry = (reply: AlbumEntryReply, domain: string) => ({
  orderNum: reply.orderNum,
  reserveTime: reply.reserveTime ?? '',
  module: reply.module,
  storeId: reply.storeId,
  canDisplay: !!reply.isShare,
  isOwn: reply.orderFrom === 'own',
  shareUserId: Number(reply.shareUserId ?? 0),
  photos: listOf(reply.photos, photo => handleOrderPhoto(photo, domain, reply.isShare)),
})

export const handleAlbumData = ({
  data,
  domain = '',
  total = 0,
  earliestShareOrderTime = '',
}: Partial<AlbumReply> = {}) => ({
  data: listOf(data, entry => toAlbumEntry(entry, domain)).filter(({ photos }) => photos.length),
  shareLastTime: earliestShareOrderTime,
  total,
})

export interface AlbumPaging {
  /** The last loaded page. */
  page: number
  pageSize: number
  /** The cursor for the next page: the time of the last loaded entry. */
  lastOrderReserveTime: string
  total: number
  /** The time of the oldest shared order. */
  shareLastTime: string
}

/** True when all own and all shared orders are loaded. */
export const albumIsWhole = ({ page, pageSize, total, lastOrderReserveTime, shareLastTime }: AlbumPaging) =>
  page * pageSize >= total && (!shareLastTime || shareLastTime >= lastOrderReserveTime)

/** For everybody with the link, or only for the listed phone numbers. */
export type PhotoShareType = 'normal' | 'appoint'

/** The photos of an order to share. */
export interface SharePhotoOrder {
  orderNum: string
  photos: Photo[]
}

export interface ShareRecordReply {
  shareType: PhotoShareType
  orderUserId?: number | string
  orderNum: string
  userName?: string
  userIcon?: string
  photos?: PhotoReply[]
  domain: string
  /** 0: not allowed; 2: already saved. */
  downloadFlag: number
  reserveTime?: string
}

export const toShareRecord = ({
  photos,
  domain,
  downloadFlag,
  reserveTime = '',
  ...record
}: ShareRecordReply) => ({
  ...record,
  photos: listOf(photos, photo => handleOrderPhoto(photo, domain)),
  hasSaved: downloadFlag === 2,
  noRightSave: downloadFlag === 0,
  reserveTime: reserveTime.slice(0, 10),
})
