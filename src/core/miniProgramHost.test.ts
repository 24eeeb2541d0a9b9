import { createPinia } from 'pinia'
import { afterEach, expect, test, vi } from 'vitest'
import { loadScript } from './loadScript'
import { loadHostScripts, openInHost } from './miniProgramHost'
import { monitor } from './monitor'
import { notices } from './notices'
import { read } from './request'
import { useWxConfig } from './wxConfig'

vi.mock('./host', async original => ({ ...(await original()), inWechat: true, inWechatMiniProgram: true }))
vi.mock('./loadScript')
vi.mock('./monitor')
vi.mock('./request')

afterEach(() => vi.unstubAllGlobals())

test('the host scripts are loaded in order, before a page opens in the host', async () => {
  const steps: string[] = []
  vi.mocked(loadScript).mockImplementation(async src => {
    steps.push(`ask ${src}`)
    await new Promise(resolve => setTimeout(resolve))
    steps.push(`run ${src}`)
    if (src === 'bridge') vi.stubGlobal('wx', { navigateTo: ({ url = '' }) => steps.push(`open ${url}`) })
  })
  loadHostScripts({ wechat: ['base', 'bridge'], alipay: ['other'], douyin: [], xiaohongshu: [] })
  await openInHost('/page', false)
  expect(steps).toEqual(['ask base', 'run base', 'ask bridge', 'run bridge', 'open /page'])
})

test('when the host cannot open a page, it is reported and the customer sees a dialog', async () => {
  vi.stubGlobal('wx', { switchTab: ({ fail }: { fail(): void }) => fail() })
  await openInHost('/page?x_stream_id=secret', true)
  expect(monitor.error).toHaveBeenCalledWith('navigate_fail /page')
  expect(notices.dialogs).toMatchObject([{ content: '小程序跳转失败，请重启小程序再试' }])
})

test.each([
  ['ready', true],
  ['error', false],
])('after WeChat\'s answer "%s", its functions are enabled: %s', async (answer, configured) => {
  location.hash = '#/member/level'
  vi.mocked(read).mockResolvedValue({ signature: 'signed' })
  const config = vi.fn()
  vi.stubGlobal('wx', { config, ready() {}, error() {}, [answer]: (run: () => void) => run() })

  const store = useWxConfig(createPinia())
  expect([await store.configWx(), store.wechatConfiged]).toEqual([configured, configured])
  expect(vi.mocked(read).mock.lastCall?.[1]).toMatchObject({ url: `${location.origin}/` })
  expect(config.mock.lastCall?.[0]).toMatchObject({ signature: 'signed' })
})
