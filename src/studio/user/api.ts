import { listOf, orEmpty, type Sent } from '@/core/replies'
import { type CallOptions, get, post, read } from '@/core/request'
import {
  type BalanceReply,
  type Preference,
  type Profession,
  type ProtocolKey,
  type Purpose,
  toBalance,
  toProfession,
  toUser,
  type UserProtocol,
  type UserReply,
} from './records'

const USER = '/appointment_platform/user'
const CRM = '/project_crm/mobile'

export const fetchUserInfo = (options?: CallOptions) =>
  get<UserReply>(`${USER}/user/detail`, {}, options).then(toUser)
export const modifyUserInfo = (fields: object) =>
  post<UserReply>(`${USER}/user/edit_info`, fields).then(toUser)
export const modifyUserTagApi = (tags: {
  preference?: Preference[]
  purpose?: Purpose[]
  enablePush?: boolean
}) => post<UserReply>(`${USER}/user/edit_tag`, tags).then(toUser)
export const getPreferencesListApi = () =>
  get<{ preferences?: Preference[]; purposes?: Purpose[] }>(`${USER}/user/preferences`)
export const getProfessionsApi = () =>
  get<Sent<Profession, 'items'>[] | undefined>(`${USER}/user/professions`).then(professions =>
    listOf(professions, toProfession),
  )
export const fetchConsumeStore = () =>
  get<number[] | undefined>('/appointment_platform/order/order/consume_store_ids').then(orEmpty)
export const changeUserPasswordApi = (passwords: { password: string; passwordNew: string }) =>
  post<void>(`${USER}/user/change_user_password`, passwords)
export const userFeedbackApi = (content: string) =>
  post<boolean | undefined>(`${USER}/user/feedback`, { content })
/** Only the status "SUCCESS" means that the account was deleted. */
export const setUserCloseApi = () =>
  post<{ status: string; message?: string } | undefined>('/bsc-support/user/deleteAccount').then(
    reply => reply ?? { status: '' },
  )
export const getIndividuationStatusApi = () =>
  get<boolean>('/bsc-ab-split/ab-split/privacy/user/individuation/getStatus')
export const setIndividuationStatusApi = (status: boolean) =>
  post<void>('/bsc-ab-split/ab-split/privacy/user/individuation/setStatus', { status })
export const getProtocolVersionApi = (userProtocolKeys: readonly ProtocolKey[]) =>
  read<UserProtocol[] | undefined>('/bsc-support/userProtocol/accessWhiteUrls/getUserProtocols', {
    userProtocolKeys,
  })
export const agreeProtocolVersionApi = (userProtocolKeys: readonly ProtocolKey[]) =>
  post<boolean>('/bsc-support/userProtocol/setUserProtocol', { userProtocolKeys })
export const recordGuide = () => post<void>(`${CRM}/milestone/save_new_user_guide`)
export const fetchRecordGuide = () => get<boolean>(`${CRM}/milestone/is_need_new_user_guide`)

export const fetchUserGiftCardMoney = () =>
  get<BalanceReply | undefined>('/bsc-trade-web/giftCard/info').then(toBalance)
