import { ignoreApiError } from './apiError'
import { get, read } from './request'

/** In milliseconds since 1970. */
export const getServerTimeApi = () =>
  get<number>('/core_gear/util/getServerTime', { format: 'Uu' }).then(microseconds => microseconds / 1000)

/** A token for an upload, and the host of the uploaded file. */
export const getUploadTokenApi = (params: { project: string; persistentOps?: string; dirRule?: string }) =>
  get<{ token: string; host: string }>('/file_system/qiniu/upload_token', params)

/**
 * The ids that take part in a feature test. Empty after a failure.
 * @unused
 */
export const abTestApi = (params: { featureName: string; mixIds: (number | string)[] }) =>
  read<{ featureName: string; disableIds: number[]; enableIds: number[] }>(
    '/ab_test/which/mix',
    params,
  ).catch(failure => {
    ignoreApiError(failure)
    return { featureName: params.featureName, disableIds: [], enableIds: [] }
  })
