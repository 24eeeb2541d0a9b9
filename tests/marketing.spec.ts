import type { Backend } from '../backend/server'
import { asCustomer, expect, HANGZHOU, open, remember, test } from './fixtures'

/** 陈大川, who joined a few days ago, on his first visit with this phone. */
const asNewcomer = { login_token: 'account-2', storageCity: HANGZHOU }

const reported = (backend: Backend, name: string) =>
  backend.events.filter(({ event }) => event === name).map(({ properties }) => properties)

/** Adds all campaigns to the test page. */
const addCampaigns = (backend: Backend) =>
  backend.chain.campaigns.forEach(({ pages }) => pages.push('tests/desk'))

test('the home tab shows a pop-up to new customers, which opens a product', async ({
  backend,
  context,
  page,
}) => {
  const [popup, bubble] = ['popup', 'bubble'].map(type =>
    backend.chain.campaigns.find(({ resourceType }) => resourceType === type)!,
  )
  popup.content.resourceTemplate!.templateId = 'single_btn'
  bubble.pages.push('pages/index/index')
  const late = backend.hold('POST /bsc-support/resource/getResources', data =>
    JSON.stringify(data).includes('"bubble"'),
  )
  await remember(context, asNewcomer)
  await open(page, '/')
  const dialog = page.getByRole('dialog', { name: '活动' })
  await expect(dialog).toBeVisible()
  // the bubble waits until the pop-up is closed
  const bubbleCode = page.waitForResponse(/TouchBubble/)
  late.release()
  await bubbleCode
  await dialog.getByRole('button', { name: '查看活动' }).click()
  await expect(page).toHaveTitle('产品详情')
  await expect(page).toHaveURL(/\/prodDetail\/blue\/1004$/)

  await page.goBack()
  await expect(page).toHaveTitle('首页')
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await page.getByRole('complementary', { name: '活动' }).getByRole('button', { name: '关闭' }).click()
  await expect.poll(() => reported(backend, 'bubble_cancel_click')).toHaveLength(1)
  expect(reported(backend, 'bubble_view')).toHaveLength(1)

  const campaign = { page_name: 'pages/index/index', plan_name: '新朋友的第一张', exper_id: '' }
  await expect.poll(() => reported(backend, 'popup_view')).toMatchObject([campaign])
  await expect
    .poll(() => reported(backend, 'popup_click'))
    .toMatchObject([{ ...campaign, rank: 1, page_url: '/prodDetail/blue/1004' }])
})

test('a pop-up closes after five seconds', async ({ backend, context, page }) => {
  await remember(context, asNewcomer)
  await page.clock.install()
  await open(page, '/')
  await expect(page.getByRole('dialog')).toBeVisible()
  await page.clock.runFor(5000)
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await expect.poll(() => reported(backend, 'popup_view')).toHaveLength(1)
  expect(reported(backend, 'popup_cancel_click')).toEqual([])
})

test('new content takes the place of an open pop-up, which stays closed once it is closed', async ({
  backend,
  page,
}) => {
  const popup = backend.chain.campaigns.find(({ resourceType }) => resourceType === 'popup')!
  const events = [0, 60_000].map(delayRequestTime => ({
    eventId: 'page_begin',
    priority: 1,
    delayRequestTime,
  }))
  Object.assign(popup, { pages: ['tests/desk'], events, isFor: undefined })
  popup.content.resourceTemplate!.templateId = 'single_btn'
  await page.clock.install()
  await open(page, '/desk')
  const close = page.getByRole('dialog', { name: '活动' }).getByRole('button', { name: '关闭' })
  await expect(close).toBeVisible()
  await page.clock.runFor(60_000)
  await expect.poll(() => reported(backend, 'popup_view')).toHaveLength(2)
  await close.click()
  await page.clock.runFor(2000)
  await expect(page.getByRole('dialog')).toHaveCount(0)
})

test('pop-ups and bubbles wait until no layer is open', async ({ backend, page }) => {
  const events = [{ eventId: 'page_begin', priority: 1 }]
  for (const campaign of backend.chain.campaigns)
    Object.assign(campaign, { pages: ['tests/desk'], events, isFor: undefined })
  const campaigns = backend.hold('GET /bsc-support/config/getConfigs')
  await open(page, '/desk')
  await page.getByRole('button', { name: 'Open the layer' }).click()
  await expect(page.getByRole('dialog', { name: 'Layer' })).toBeVisible()
  campaigns.release()
  await expect.poll(() => reported(backend, 'float_view')).toHaveLength(1)
  await page.waitForTimeout(1000)
  await expect(page.getByLabel('活动').and(page.locator('[role=dialog], aside'))).toHaveCount(0)
  expect([...reported(backend, 'popup_view'), ...reported(backend, 'bubble_view')]).toEqual([])

  await page.getByRole('button', { name: 'Close' }).click()
  await expect(page.getByRole('dialog', { name: '活动' })).toBeVisible()
  await expect.poll(() => reported(backend, 'popup_view')).toHaveLength(1)
})

test('a question shows the time left, and its answer a result that closes by itself', async ({
  backend,
  page,
}) => {
  addCampaigns(backend)
  await page.clock.install()
  await open(page, '/desk')
  const bubble = page.getByRole('complementary', { name: '活动' })
  const contact = page.getByRole('button', { name: '客服' })
  const close = bubble.getByRole('button', { name: '关闭' })
  await expect(close).toHaveText(/^1\ds$/)
  const before = await close.textContent()
  await page.clock.runFor(1000)
  await expect(close).not.toHaveText(before!)
  const lifted = await contact.boundingBox()
  expect(lifted!.y + lifted!.height).toBeLessThan((await bubble.boundingBox())!.y)

  await bubble.getByRole('button', { name: '选项 1' }).click()
  await expect(bubble.getByRole('button', { name: '选项 1' })).toHaveCount(0)
  await page.clock.runFor(3000)
  await expect(bubble).toHaveCount(0)
  expect((await contact.boundingBox())!.y).toBeGreaterThan(lifted!.y)
  await expect
    .poll(() => reported(backend, 'bubble_click'))
    .toMatchObject([{ bubble_type: '问答气泡', plan_name: '预约体验', rank: 0, is_option: false }])
})

test('closing a bubble can trigger the next touch point', async ({ backend, page }) => {
  addCampaigns(backend)
  const isFloat = ({ resourceType }: { resourceType: string }) => resourceType === 'float_window'
  backend.chain.campaigns.find(isFloat)!.events = [{ eventId: 'bubble_cancel_click', priority: 1 }]
  await open(page, '/desk')
  const picture = page.getByRole('button', { name: '活动', exact: true })
  const close = page.getByRole('complementary', { name: '活动' }).getByRole('button', { name: '关闭' })
  await expect(close).toBeVisible()
  await expect(picture).toHaveCount(0)
  await close.click()
  await expect(picture).toBeVisible()
})

test('the floating buttons move aside while scrolling, and one scrolls to the top', async ({
  backend,
  page,
}) => {
  addCampaigns(backend)
  await open(page, '/desk')
  const picture = page.getByRole('button', { name: '活动', exact: true })
  const atRest = (await picture.boundingBox())!.x
  await picture.evaluate(async (button, x) => {
    const main = button.closest('section')!.querySelector('main')!
    main.scrollTop = 1500
    while (button.getBoundingClientRect().x <= x) {
      await new Promise(requestAnimationFrame)
      main.scrollTop++
    }
  }, atRest)
  await expect.poll(async () => (await picture.boundingBox())!.x).toBe(atRest)

  await page.getByRole('button', { name: '顶部' }).click()
  await expect(page.getByText('Line 1', { exact: true })).toBeInViewport()
  await expect(page.getByRole('button', { name: '顶部' })).toHaveCount(0)

  await expect.poll(async () => (await picture.boundingBox())!.x).toBe(atRest)
  await picture.click()
  await expect(page).toHaveTitle('ZEVA用户社区 | vu')
  await expect.poll(() => reported(backend, 'float_view')).toHaveLength(1)
  await expect
    .poll(() => reported(backend, 'float_click'))
    .toMatchObject([{ plan_name: '晒出你的照片', page_url: '/communityIndex' }])
})

test('a floating picture moves to the edge when it would cover a button', async ({
  backend,
  context,
  page,
}) => {
  await asCustomer(context)
  backend.chain.campaigns = backend.chain.campaigns.filter(
    ({ resourceType }) => resourceType === 'float_window',
  )
  backend.chain.campaigns.forEach(({ pages }) => pages.push('pages/profile/index'))
  await open(page, '/home/profile')
  const float = page.getByRole('button', { name: '活动', exact: true })
  await expect(float).toHaveAttribute('data-tucked')
  const takesTapsWhereItWas = () =>
    float.evaluate(button => {
      const { left, width } = button.parentElement!.getBoundingClientRect()
      const { top, height } = button.getBoundingClientRect()
      const target = document.elementFromPoint(left + width / 2, top + height / 2)
      return button.parentElement!.contains(target)
    })
  await expect.poll(takesTapsWhereItWas).toBe(false)

  // once brought back, it stays while a countdown goes on changing the page
  await float.click()
  for (let second = 0; second < 3; second++) {
    await page.evaluate(() => document.querySelector('.page:not([inert]) main')!.append(''))
    await page.waitForTimeout(400)
    await expect(float).not.toHaveAttribute('data-tucked')
  }
})

test('floating buttons do not come back over a button where the page has stopped', async ({
  context,
  page,
}) => {
  await asCustomer(context)
  await open(page, '/home/orderList')
  const float = page.getByRole('button', { name: '客服', exact: true })
  await expect(float).toBeVisible()
  const button = page.getByRole('button', { name: '门店导航' }).first()
  const isAlwaysFree = await button.evaluate(
    async (button, float) => {
      const top = (element: Element) => element.getBoundingClientRect().top
      button.closest('main')!.scrollBy(0, top(button) - top(float!))
      // until the floating buttons have moved aside
      await new Promise(resolve => setTimeout(resolve, 200))
      for (const end = performance.now() + 800; performance.now() < end;) {
        const { left, top, width, height } = button.getBoundingClientRect()
        if (!button.contains(document.elementFromPoint(left + width / 2, top + height / 2))) return false
        await new Promise(requestAnimationFrame)
      }
      return true
    },
    await float.elementHandle(),
  )
  expect(isAlwaysFree).toBe(true)
})

test('floating buttons make room as soon as a button appears below them', async ({ context, page }) => {
  await asCustomer(context)
  await open(page, '/home/orderList')
  const float = page.getByRole('button', { name: '客服', exact: true })
  await expect(page.getByRole('button', { name: '门店导航' }).first()).toBeVisible()
  await expect(float).not.toHaveAttribute('data-tucked')
  const hasMadeRoom = await float.evaluate(async float => {
    const { left, top } = float.getBoundingClientRect()
    const button = document.createElement('button')
    button.textContent = '去付款'
    button.style.cssText = `position: fixed; left: ${left}px; top: ${top}px`
    document.querySelector('.page:not([inert]) main')!.append(button)
    await new Promise(requestAnimationFrame)
    return float.hasAttribute('data-tucked')
  })
  expect(hasMadeRoom).toBe(true)
})

test('the button to the top leaves the last button of a list free', async ({ context, page }) => {
  await asCustomer(context)
  for (const address of ['/storeList', '/storeProd/blue/101']) {
    await open(page, address)
    const last = page.getByRole('button', { name: '立即预约' }).last()
    await expect(last).toBeVisible()
    const list = page.getByRole('main').last()
    await list.evaluate(main => main.scrollTo(0, main.scrollHeight))
    const { y } = (await page.getByRole('button', { name: '顶部' }).boundingBox())!
    const { y: lastY, height } = (await last.boundingBox())!
    expect(lastY + height, address).toBeLessThanOrEqual(y)
  }
})

test('the home tab shows the bubble only to customers without a current order', async ({
  backend,
  context,
  page,
}) => {
  backend.chain.campaigns = backend.chain.campaigns.filter(({ resourceType }) => resourceType !== 'popup')
  backend.chain.campaigns.forEach(({ pages }) => pages.push('pages/index/index'))
  backend.chain.orders.length = Math.min(1, backend.chain.orders.length)
  const bubble = page.getByRole('complementary', { name: '活动' })
  // requested together with the bubble
  const float = page.getByRole('button', { name: '活动', exact: true })
  await remember(context, { storageCity: HANGZHOU })
  backend.chain.sessions.set('hers', 1).set('his', 2)
  for (const [token, bubbles] of [
    ['', 0],
    ['hers', 0],
    ['his', 1],
  ] as const) {
    if (token) {
      await page.evaluate(token => (location.hash = `#/xStreamLogin?x_stream_id=${token}`), token)
      await expect(page).toHaveTitle('我的')
      await page.getByRole('button', { name: '首页', exact: true }).click()
    } else await open(page, '/')
    await expect(float.first()).toBeVisible()
    if (token === 'hers') await expect(page.getByRole('complementary', { name: '当前订单' })).toBeVisible()
    await expect(bubble).toHaveCount(bubbles)
  }

  // back on the tab, it is not shown as a new one
  await page.getByRole('button', { name: '切换城市' }).click()
  await expect(page).toHaveTitle('选择城市')
  await page.goBack()
  await expect(page).toHaveTitle('首页')
  await page.waitForTimeout(1500)
  await expect(bubble).toHaveCount(0)
  await expect.poll(() => reported(backend, 'bubble_view')).toHaveLength(1)
})
