import { get, read } from '@/core/request'
import type { Match } from './engine'
import { toTouchPoint, type TouchConfig, type TouchReply } from './records'

export const getTouchConfigApi = () => get<TouchConfig | undefined>('/bsc-support/config/getConfigs')

interface Visitor {
  cityId: string | 0
  userPlatformUnionId: string
}

export const getTouchPointApi = ({ resourceId, resourceType, event }: Match, visitor: Visitor) =>
  read<TouchReply[] | undefined>('/bsc-support/resource/getResources', {
    ...visitor,
    resourceIdEvents: [{ event, resourceId, resourceType }],
  }).then(replies => toTouchPoint(replies?.[0]))
