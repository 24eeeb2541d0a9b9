import { ignoreApiError } from './apiError'
import { get, read } from './request'

/** The server's clock, in milliseconds since the epoch. */
export const getServerTimeApi = () =>
  get<number>('/core_gear/util/getServerTime', { format: 'Uu' }).then(microseconds => microseconds / 1000)

/** Where an upload may go, and the host under which it can be seen. */
export const getUploadTokenApi = (params: { project: string; persistentOps?: string; dirRule?: string }) =>
  get<{ token: string; host: string }>('/file_system/qiniu/upload_token', params)

/** Which of the ids take part in a feature; none when nobody knows. */
export const abTestApi = (params: { featureName: string; mixIds: (number | string)[] }) =>
  read<{ featureName: string; disableIds: number[]; enableIds: number[] }>(
    '/ab_test/which/mix',
    params,
  ).catch(failure => {
    ignoreApiError(failure)
    return { featureName: params.featureName, disableIds: [], enableIds: [] }
  })
