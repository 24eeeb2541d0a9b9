import { randomUUID } from 'node:crypto'
import type { WechatSignature } from '../../src/core/wxConfig'
import type { Replies } from '../reply'
import { PICTURES } from '../data/pictures'

/** Calls that are independent of the studio's business. */
export const services: Replies = {
  'GET /core_gear/util/getServerTime': () => Date.now() * 1000,
  'GET /file_system/qiniu/upload_token': ({ chain }) => {
    const token: string = randomUUID()
    chain.uploads.tokens.add(token)
    return { token, host: `${PICTURES}/upload` }
  },
  'POST /user_auth/getJssdk': ({ data }): WechatSignature => ({
    debug: data.debug,
    appId: 'wx-stand-in',
    timestamp: Math.floor(Date.now() / 1000),
    nonceStr: 'stand-in',
    signature: `signed:${data.url}`,
  }),

  // every feature under test is switched on
  'POST /ab_test/isEnable': () => true,
  'POST /ab_test/which/mix': ({ data }) => ({
    featureName: data.featureName,
    disableIds: [],
    enableIds: data.mixIds,
  }),
}
