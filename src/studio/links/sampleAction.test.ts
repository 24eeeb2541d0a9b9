import { expect, test, vi } from 'vitest'
import type { Action } from './records'
import { runSampleAction } from './sampleAction'

const { opened, host } = vi.hoisted(() => ({
  opened: [] as unknown[],
  host: { inAlipay: false, inWechatMiniProgram: false },
}))
vi.mock('@/core/host', () => host)
vi.mock('@/core/miniProgramHost', () => ({ openInHost: (...to: unknown[]) => opened.push(to) }))
vi.mock('./links', () => ({ runAction: ({ type }: Action) => opened.push(type) }))

test.each([
  [{ type: 'jump_app_page', content: '/pages/order/index' }, true, [['/pages/order/index', true]]],
  [{ type: 'jump_app_page', content: '/pagesA/coupon' }, true, [['/pagesA/coupon', false]]],
  [{ type: 'jump_app_page', content: '/pagesA/coupon' }, false, []],
  [{ type: 'jump_wechat_live', id: '1' }, false, ['jump_wechat_live']],
  [{ content: 'notice.png' }, false, ['notice.png']],
  [{ type: 'popup_image' }, false, []],
  [{ type: 'popup_toast_content', content: '你好' }, false, []],
])('%j, in a mini program: %s', (action, inMiniProgram, where) => {
  opened.length = 0
  host.inWechatMiniProgram = inMiniProgram
  runSampleAction(action as Action, picture => opened.push(picture))
  expect(opened).toEqual(where)
})
