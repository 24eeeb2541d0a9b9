import type { Replies } from '../reply'
import { PICTURES } from '../data/pictures'

/** What any app asks for. */
export const services: Replies = {
  'GET /core_gear/util/getServerTime': () => Date.now() * 1000,
  'GET /file_system/qiniu/upload_token': () => ({ token: 'upload', host: PICTURES }),

  // every feature under test is on for everybody
  'POST /ab_test/isEnable': () => true,
  'POST /ab_test/which/mix': ({ data }) => ({
    featureName: data.featureName,
    disableIds: [],
    enableIds: data.mixIds,
  }),
}
