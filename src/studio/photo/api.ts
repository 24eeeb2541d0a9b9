import { orEmpty, type Paging } from '@/core/replies'
import { get, post } from '@/core/request'
import type { CutType, Fit, SizeBlock } from './crop'
import {
  type AlbumReply,
  handleAlbumData,
  type OrderPhotosReply,
  type PhotoShareType,
  type SharePhotoOrder,
  type ShareRecordReply,
  toOrderPhotos,
  toShareRecord,
} from './records'

const ALBUM = '/appointment_platform/user/photo_album'
const CROP = '/project_support_domain/crop_tool/crop'

export const getOrderPhotoApi = (orderNum: string) =>
  get<OrderPhotosReply>('/appointment_platform/order/order/photo', { orderNum }).then(toOrderPhotos)
/** Whether to announce the couple membership that came with the order. */
export const getShowCpMemberLayer = (orderNum: string) =>
  get<boolean>('/appointment_platform/order/order/is_show_cp_member_layer', { orderNum })

export const getPhotoAlbumApi = (params: Paging & { lastOrderReserveTime: string }) =>
  get<AlbumReply | undefined>(`${ALBUM}/list`, params).then(handleAlbumData)

export const createShareRecordApi = (
  { orderNum, photos }: SharePhotoOrder,
  shareType: PhotoShareType,
  whitePhones: string[],
) =>
  post<{ shareRecordId: string }>(`${ALBUM}/create_share_record`, {
    orderNum,
    photos: photos.map(({ photoId, path, sizeData }) => ({ photoId, path, sizeData })),
    shareType,
    ...(whitePhones.length > 0 && { whitePhones }),
  }).then(reply => reply.shareRecordId)
/** @unused */
export const updateShareRecordApi = (params: {
  shareRecordId: string
  shareType: PhotoShareType
  whitePhones: string[]
}) => post<void>(`${ALBUM}/update_share_record`, params)
export const getShareRecordDetailApi = (shareRecordId: string) =>
  get<ShareRecordReply>(`${ALBUM}/share_record_detail`, { shareRecordId }).then(toShareRecord)
export const saveSharePhotosApi = (shareRecordId: string) =>
  post<{ photoCount: number }>(`${ALBUM}/save_share_photos`, { shareRecordId }).then(
    reply => reply.photoCount,
  )
export const deleteSharePhotoApi = (orderNum: string) =>
  post<boolean>(`${ALBUM}/delete_share_photo`, { orderNum })

export const getPictureTypeApi = (orderNum: string, photoVersionId: number) =>
  get<string>(`${ALBUM}/picture_type`, { orderNum, photoVersionId })
/** @unused */
export const getPictureMeasureApi = () => get<object>(`${ALBUM}/picture_measure`)
export const getPictureMeasures = (pictureType: string) =>
  get<SizeBlock[] | undefined>(`${CROP}/picture_measures`, { pictureType }).then(orEmpty)
/** The suggested crop for a frame of this ratio. */
export const aiAlgoApi = (ratio: string, picturePath: string, cropType: CutType) =>
  get<Fit>(`${CROP}/detail`, { radio: ratio, picturePath, cropType })
