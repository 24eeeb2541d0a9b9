import { identity } from 'es-toolkit'
import { listOf, type Paging, type Rows, toPage } from '@/core/replies'
import { get, post } from '@/core/request'
import { type Pose, type ProductPoses, type SamplePoolReply, toSamplePool } from './records'

const POSES = '/appointment_platform/order/shooting_action'

/** Selected poses are sent back with all fields that they came with. */
const WHOLE = { keepNulls: true }

export const getSamplePoolApi = (orderNum: string) =>
  get<SamplePoolReply>(`${POSES}/sample_pool`, { orderNo: orderNum }).then(toSamplePool)

export const getActionListApi = (params: Paging & { productId: number; orderId: number }) =>
  get<Rows<Pose> | undefined>(`${POSES}/action_list`, params, WHOLE).then(toPage(identity))

export const getShootingActionApi = (orderId: number) =>
  get<{ photographicPoseList?: ProductPoses[] } | undefined>(
    `${POSES}/get_shooting_action`,
    { orderId },
    WHOLE,
  ).then(reply =>
    listOf(reply?.photographicPoseList, entry => ({ ...entry, productPose: entry.productPose ?? [] })),
  )

export const saveShootingActionApi = (params: { orderId: number; photographicPoseList: ProductPoses[] }) =>
  post<boolean>(`${POSES}/save_shooting_action`, params)
