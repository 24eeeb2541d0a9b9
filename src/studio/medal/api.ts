import { get, post } from '@/core/request'
import { type MedalGroupReply, type MedalReply, toMedal, toMedalDetail } from './records'

const MEDAL = '/appointment_platform/user/medal'

export const fetchMedalList = ({ withAllLight = false } = {}) =>
  get<{ medalData: MedalGroupReply[]; medalNum: number }>(`${MEDAL}/list`, { withAllLight }).then(
    ({ medalData, medalNum }) => ({
      list: medalData.map(group => ({ ...group, medals: group.medals.map(toMedal) })),
      total: medalNum,
    }),
  )
export const fetchMedalDetail = (params: { parentId?: number; id?: number }) =>
  get<MedalReply>(`${MEDAL}/detail`, params).then(toMedalDetail)
export const fetchNewlyGetMedal = () =>
  get<MedalReply[]>(`${MEDAL}/showList`).then(medals => medals.map(toMedal))
export const hideMedalPopup = (recordIds: number[]) => post<void>(`${MEDAL}/cancelAlert`, { recordIds })
