import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'

const opened: unknown[] = []
vi.mock('@/core/navigation/appRouter', () => ({
  appRouter: {
    push: (name: string, params: object) => opened.push([name, params]),
    open: (address: string) => opened.push(address),
  },
}))
vi.mock('@/core/settings', async original => ({
  settings: {
    ...(await original<typeof import('@/core/settings')>()).settings,
    ownHosts: ['m.qinghe.example'],
    urlSchemePage: 'https://m.qinghe.example/#/wxUrlScheme',
    miniProgramIds: { ZEVA: 'zeva', FAMILY: 'family', TINDRASHOU: 'tindrashou', JILAN: 'jilan' },
  },
}))
vi.mock('@/core/notices', () => ({ toast: (text: string) => opened.push(text) }))
vi.stubGlobal('$location', {
  set href(address: string) {
    opened.push(address)
  },
})

const { openContent } = await import('./content')
const { openLink, runAction } = await import('./links')
const { setToken } = await import('@/core/session')

beforeEach(() => {
  setActivePinia(createPinia())
  setToken('t')
  opened.length = 0
})

const REFUSED = '当前环境不支持跳转'
const scheme = (name: string, path: string, query: string) =>
  `https://m.qinghe.example/#/wxUrlScheme?appName=${name}&path=${encodeURIComponent(path)}&query=${encodeURIComponent(query)}`
const detail = 'familyReserve/pages/newProductDetail/index'

it.each([
  [{ jumpType: 'none' }, []],
  [
    { jumpType: 'category', brand: 'zeva_gold', jumpContent: '88' },
    [['prodDetail', { brand: 'gold', showPid: '88', pickPid: '88' }]],
  ],
  [{ jumpType: 'product', brand: 'zeva_family', jumpContent: '88' }, [REFUSED]],
  [{ jumpType: 'url', jumpLinkType: 'h5', jumpContent: '/pages/order/index' }, ['/pages/order/index']],
  [
    { jumpType: 'normalUrl', jumpLinkType: 'h5', jumpContent: 'https://a.example' },
    [['webview', { url: 'https://a.example' }]],
  ],
  [
    { jumpType: 'url', jumpLinkType: 'h5', jumpContent: scheme('family_app', detail, 'id=1') },
    [scheme('family_app', detail, 'id=1&cityId=&x_stream_id=t')],
  ],
  [
    { jumpType: 'url', jumpLinkType: 'h5', jumpContent: encodeURIComponent(scheme('show_pic', '/', '')) },
    [scheme('show_pic', '/', '')],
  ],
  [
    {
      jumpType: 'url',
      jumpLinkType: 'miniApp',
      jumpAppid: 'family',
      jumpContent: `${detail}?id=1&from=/a?b=2`,
    },
    [scheme('family_app', detail, 'id=1&from=/a?b=2&cityId=&x_stream_id=t')],
  ],
  [
    { jumpType: 'url', jumpLinkType: 'mini_program', jumpAppid: 'jilan', jumpContent: `${detail}?id=1` },
    [scheme('retail_wx_app', '/pages/main/index/index', '')],
  ],
  [{ jumpType: 'url', jumpLinkType: 'mini_program', jumpAppid: 'unknown' }, [REFUSED]],
])('the card %j opens %j', (jump, where) => {
  openContent(jump)
  expect(opened).toEqual(where)
})

it('opens a product link in the app, also with missing path segments', () => {
  void openLink('https://m.qinghe.example/#/prodDetail/blue/12?f=1')
  expect(opened).toEqual([
    ['prodDetail', { brand: 'blue', showPid: '12', pickPid: undefined, storeId: undefined }],
  ])
})

it('opens pages of the app only when they are allowed', () => {
  runAction({ type: 'jump_app_page', content: '/coupon' })
  runAction({ type: 'jump_app_page', content: '/coupon' }, { appPages: false })
  // pictures without a target
  runAction({ type: 'jump_app_page', content: '' })
  runAction({ type: 'jump_h5' })
  expect(opened).toEqual(['/coupon', REFUSED])
})
