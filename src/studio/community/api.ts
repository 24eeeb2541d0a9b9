import { ApiError } from '@/core/apiError'
import { CHANNEL } from '@/core/host'
import { orEmpty, type Paging, type Rows, toPage } from '@/core/replies'
import { get, post, silently } from '@/core/request'
import {
  type AlbumOrderReply,
  type ContentDetailReply,
  type ContentReply,
  handleContentEnvConfig,
  handleOrderPhotos,
  handleSearchConfig,
  type OfficialPost,
  type PostBody,
  type PublishConfigReply,
  type SearchConfigReply,
  toPost,
  toPostDetail,
  type UserInfoReply,
} from './records'

const COMMUNITY = '/zeva_content_community/content/content_community'
const SEARCH = '/zeva_content_community/content/content_search'

export type CardsReply = Rows<ContentReply>

export const toCards = toPage(toPost)

export const getTagListApi = () =>
  get<PublishConfigReply>(`${COMMUNITY}/content_publish_config`).then(handleContentEnvConfig)
export const getContentEnvConfigApi = () =>
  get<{ contentEnvironment: string; contentPublishStreamerTitle: string; downPhotoStreamerTitle: string }>(
    `${COMMUNITY}/content_env_config`,
  )
export const getPublishTipApi = () =>
  silently(() =>
    get<{ isShowUnreleasedTips: boolean; unreleasedTipsContent: string; newMessageCount: number }>(
      `${COMMUNITY}/user_new_tips`,
    ),
  )
export const closeTipApi = () => post<boolean>(`${COMMUNITY}/content_tip_close`)
export const clearNewMessageApi = () => silently(() => post<void>(`${COMMUNITY}/clear_content_message`))
export const judgeCanPublishApi = () => get<boolean>(`${COMMUNITY}/unreleased_order_exists`)
export const getContentListApi = (params: Paging & { tagId: number }) =>
  get<CardsReply>(`${COMMUNITY}/content_list`, params).then(toCards)
export const getOfficialContentApi = (tagId: number) =>
  get<OfficialPost[] | undefined>(`${COMMUNITY}/official_content_list`, { tagId }).then(posts =>
    orEmpty(posts).sort((a, b) => a.sort - b.sort),
  )
export const getSearchContentApi = (params: Paging & { searchName: string; sortType: string }) =>
  get<CardsReply>(`${COMMUNITY}/content_search`, params).then(toCards)
export const contentLikeApi = (contentId: number) => post<void>(`${COMMUNITY}/content_like`, { contentId })
export const contentLikeCancelApi = (contentId: number) =>
  post<void>(`${COMMUNITY}/content_like_cancel`, { contentId })
export const publishContentApi = (form: PostBody) =>
  post<ContentReply>(`${COMMUNITY}/content_add`, form).then(toPost)
export const updateContentApi = (form: PostBody & { contentId: number }) =>
  post<void>(`${COMMUNITY}/content_update`, form)
export const contentDelete = (contentId: number) =>
  post<boolean>(`${COMMUNITY}/content_delete`, { contentId })
/** An empty reply counts as a refusal: the post was deleted. */
export const getContentDetail = async (contentId: number | string) => {
  const reply = await get<ContentDetailReply | undefined>(`${COMMUNITY}/content_detail`, { contentId })
  if (!reply) throw new ApiError(undefined, 0, true)
  return toPostDetail(reply)
}
export const getContentView = (contentId: number | string) =>
  silently(() => post<void>(`${COMMUNITY}/content_view`, { contentId }))
export const getContentShare = (contentId: number | string) =>
  silently(() => post<void>(`${COMMUNITY}/content_share`, { contentId }))
export const getContentUserInfo = () => get<UserInfoReply>(`${COMMUNITY}/content_user_info`)
export const getUserContentList = (params: Paging) =>
  get<CardsReply>(`${COMMUNITY}/my_content_list`, params).then(toCards)
export const getUserLikeContentList = (params: Paging) =>
  get<CardsReply>(`${COMMUNITY}/user_like_content_list`, params).then(toCards)
export const getZevaAlbumApi = (params: Paging & { orderNum: string }) =>
  get<Rows<AlbumOrderReply> | undefined>(`${COMMUNITY}/photo_album_list`, params).then(
    toPage(handleOrderPhotos),
  )

export const getSearchWordConfigApi = () =>
  get<SearchConfigReply>(`${SEARCH}/content_search_config`).then(handleSearchConfig)
export const addSearchWordApi = (searchWord: string) =>
  post<boolean>(`${SEARCH}/content_search_words_create`, { searchWord, brand: CHANNEL })
export const batchDeleteSearchApi = (searchWordIds: (number | string)[]) =>
  post<boolean>(`${SEARCH}/content_search_words_delete`, { searchWordIds })
