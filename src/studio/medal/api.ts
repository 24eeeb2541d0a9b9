import { listOf } from '@/core/replies'
import { get, post } from '@/core/request'
import { type MedalGroupReply, type MedalReply, toMedal, toMedalDetail } from './records'

const MEDAL = '/appointment_platform/user/medal'

export const fetchMedalList = ({ withAllLight = false } = {}) =>
  get<{ medalData?: MedalGroupReply[]; medalNum?: number } | undefined>(`${MEDAL}/list`, {
    withAllLight,
  }).then(({ medalData, medalNum = 0 } = {}) => ({
    list: listOf(medalData, group => ({ ...group, medals: listOf(group.medals, toMedal) })),
    total: medalNum,
  }))
export const fetchMedalDetail = (params: { parentId?: number; id?: number }) =>
  get<MedalReply>(`${MEDAL}/detail`, params).then(toMedalDetail)
export const fetchNewlyGetMedal = () =>
  get<MedalReply[] | undefined>(`${MEDAL}/showList`).then(medals => listOf(medals, toMedal))
export const hideMedalPopup = (recordIds: number[]) => post<void>(`${MEDAL}/cancelAlert`, { recordIds })
