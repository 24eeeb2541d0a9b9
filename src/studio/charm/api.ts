import { get, post } from '@/core/request'

// The questionnaire before the shoot of a professional portrait.

interface Charm {
  charmType: string
  charmName: string
  /** Paths in the app's picture folder; the first is the thumbnail. */
  images?: string[]
}

export interface CharmConfig {
  type?: Charm[]
  attribute?: { attributeType: string; attributeName: string }[]
}

export interface CharmAnswers {
  /** Empty when none is chosen. */
  charmType: string
  attributeType: string
  myIdea?: string
}

type Sent = CharmAnswers & { orderId: number; module: string }

const CHARM = '/appointment_platform/order/charm_workplace'

export const getCharmWorkplaceConfigApi = (params: { module?: string } = {}) =>
  get<CharmConfig | undefined>(`${CHARM}/get_charm_workplace_config`, params)

export const getCharmWorkplaceByIdApi = (orderId: number) =>
  get<Partial<CharmAnswers & { id: number }> | undefined>(`${CHARM}/get_order_charm_workplace`, { orderId })

export const submitCharmWorkplaceApi = (answers: Sent) =>
  post<boolean>(`${CHARM}/submit_charm_workplace`, answers)

export const editCharmWorkplaceApi = (answers: Sent & { id: number }) =>
  post<boolean>(`${CHARM}/change_charm_workplace`, answers)
