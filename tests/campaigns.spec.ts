import type { Page } from '@playwright/test'
import type { Backend } from '../backend/server'
import { asCustomer, expect, HANGZHOU, remember, test } from './fixtures'

const call = (name: string) => `GET /zeva_content_community/content/content_activity/${name}`
const sent = (backend: Backend, name: string) => backend.requests.filter(({ call }) => call.endsWith(name))

const top = (page: Page) => page.locator('.page:not([inert])')
const button = (page: Page, name: string) => top(page).getByRole('button', { name, exact: true })
const tab = (page: Page, name: string) => top(page).getByRole('tab', { name, exact: true })
const cards = (page: Page) => top(page).locator('.post-card')
const toast = (page: Page, text: string) => page.getByRole('status').filter({ hasText: text })
const scrolled = (page: Page) =>
  top(page)
    .locator('main')
    .evaluate(main => main.scrollTop)

/** Waits for the floating column, which stands aside while the page scrolls. */
async function floating(page: Page, name: string) {
  await expect(top(page).locator('.column.aside')).toHaveCount(0)
  return button(page, name)
}

async function filterBy(page: Page, character: string) {
  await top(page).locator('.sort-row .filter').click()
  await page.getByRole('radio', { name: character }).click()
  await button(page, '完成').click()
  await expect(page.getByRole('dialog')).toHaveCount(0)
}

const readUntil = (page: Page, text: string) =>
  expect(async () => {
    await top(page)
      .locator('main')
      .evaluate(main => main.scrollTo(0, main.scrollHeight))
    await expect(top(page).getByText(text)).toBeVisible({ timeout: 300 })
  }).toPass({ intervals: [50] })

test('from a link to the school season to a post of her own', async ({ context, page, backend }) => {
  const order = backend.chain.orders.find(({ label }) => label === 'finished, not rated')!
  backend.chain.sessions.set('link-token', 1)
  await remember(context, { storageCity: HANGZHOU, guideData: { community: true } })
  await page.goto('/#/activity/begin?x_stream_id=link-token')
  await expect(page).toHaveURL(/#\/activity\/begin$/)

  await button(page, '大学样片 1').click({ trial: true })
  const place = await scrolled(page)
  await button(page, '大学样片 1').click()
  await expect(page).toHaveURL(/prodDetail\/blue\/1005/)
  await page.goBack()
  await expect(button(page, '大学样片 1')).toBeInViewport()
  expect(await scrolled(page)).toBe(place)

  await filterBy(page, '留学生')
  await expect(top(page).getByRole('region', { name: '官方动态' })).toBeVisible()
  await tab(page, '最新').click()
  await expect(page.getByText('期待您的第一条发布哦～')).toBeVisible()
  await filterBy(page, '大学生')
  await expect(cards(page)).toHaveCount(6)
  const heart = cards(page).first().getByRole('button', { name: /^喜欢/ })
  await heart.click()
  await expect(heart).toHaveAttribute('aria-pressed', 'true')

  await (await floating(page, '发布')).dblclick()
  await button(page, '添加照片').click()
  expect(sent(backend, 'order_exists')).toHaveLength(1)
  await button(page, '青禾映相册').click()
  await top(page)
    .getByRole('article', { name: order.reserveTime.slice(0, 10) })
    .getByRole('checkbox', { name: '选择第1张' })
    .click()
  await button(page, '下一步').click()
  await page.getByLabel('标题').fill('我的新学生证')
  await page.getByLabel('正文').fill('红底的，很精神。')
  await button(page, '发布').click()
  await button(page, '同意').click()
  await expect(toast(page, '发布成功')).toBeVisible()

  await page.goBack()
  await tab(page, '最新').click()
  await expect(cards(page).first()).toContainText('我的新学生证')
  await (await floating(page, '发布')).click()
  await expect(toast(page, '请先拍摄证件照系列再来发布喔！')).toBeVisible()
})

const TAP = 'onpage_module_click'
const tapped = (module_area_name: string, module_title: string, content_type: string, more: object) => ({
  module_area_name,
  module_title,
  content_type,
  ...more,
})
const PHOTO_PAGE = { page_name: '承接页-公主照', is_remind_me: true }

interface Campaign {
  address: string
  name: string
  sections?: string[]
  /** What the event of a jump calls the section. */
  jumpKey?: string
  /** A tab, a sample of its group, and the tab at the end of the strip. */
  strip?: [string, string, string]
  taps: Record<string, object>
  post: object
  like: object
  top: [string, object]
  refusal?: string
}

// prettier-ignore
const CAMPAIGNS: Campaign[] = [
  {
    address: 'begin', name: '承接页-开学季',
    taps: {
      '小学样片 1': tapped('小学', 'blue', '产品', { content: 1001 }),
      入职套餐: tapped('活动中心', '入职套餐', '套餐', { content: '/#/packageDetail/blue/701/701' }),
      查看详情: tapped('见证档案', 'blue', '产品', { content: 1001 }),
    },
    post: tapped('vu', '', '最热', { content: '开学第一张' }),
    like: { tags: ['开学第一张'] },
    top: ['float_click', { page_name: '承接页-开学季' }],
  },
  {
    address: 'graduate', name: '承接页-毕业季',
    taps: {
      '探索自我样片 1': tapped('样片墙', '探索自我', '产品', { content: 1009 }),
      大师: tapped('活动中心', '大师', '套餐', { content: '/#/packageDetail/gold/703/703' }),
      '宣传栏 1': tapped('宣传栏', '宣传栏', '产品', { content: 1006 }),
    },
    post: tapped('寄给未来的照片', '', '最热', { content: '寄给未来的照片' }),
    like: { tags: ['寄给未来的照片'] },
    top: ['float_click', { page_name: '承接页-毕业季' }],
    refusal: '请先完成指定照片拍摄再来发布喔~(毕业照/青春日记/',
  },
  {
    address: 'guofeng', name: '承接页-国风vu',
    sections: ['拍摄攻略', '国风活动', '国风画卷'], jumpKey: 'text',
    strip: ['明风', '明风样片 1', '唐妆'],
    taps: { '唐妆样片 3': tapped('拍摄攻略', '唐妆', '承接页', { content: '望月' }) },
    post: tapped('vu', '', '最热', { content: '国风画卷' }),
    like: { tags: ['国风画卷'] },
    top: ['float_click', { page_name: '承接页-国风vu' }],
    refusal: '请先拍摄国风照再来发布喔',
  },
  {
    address: 'loverDay', name: '承接页-告白季',
    sections: ['拍摄攻略', '活动手册', '情书展厅'], jumpKey: 'content_name',
    strip: ['备婚', '备婚样片 1', '纪念日'],
    taps: {
      '纪念日样片 3': tapped('拍摄攻略', '纪念日', '承接页', { content_name: '/#/prodDetail/blue/1008/1008' }),
    },
    post: tapped('告白空间', '', '热门', { content_name: '我们领证啦' }),
    like: { from_page_name: '承接页-告白季' },
    top: ['floatClick', { page_type: '承接页-告白季' }],
    refusal: '请先拍摄青禾映情侣照/备婚照再来发布喔~',
  },
  {
    address: 'princessParty', name: '承接页-公主季',
    sections: ['拍摄攻略', '拍摄活动', '派对现场'], jumpKey: 'content_name',
    strip: ['森林', '森林花冠样片 1', '远航'],
    taps: { '海风远航样片 3': tapped('拍摄攻略', '海风', '远航', { ...PHOTO_PAGE, content_name: '信风' }) },
    post: tapped('派对现场', '筛选', '热门', { content_name: '森林里的下午茶' }),
    like: {},
    top: ['floatClick', { page_type: '承接页-公主季' }],
    refusal: '公主照再来发布喔~',
  },
]

for (const { address, name: page_name, sections = [], jumpKey = '', strip, taps, ...campaign } of CAMPAIGNS)
  test(`${address}: its bar, its tabs and its events`, async ({ context, page, backend }) => {
    backend.chain.subscriptions.add('1 princess_party_notice ')
    const events: [string, Record<string, unknown>][] = []
    await asCustomer(context)
    await page.goto(`/#/activity/${address}`)
    await expect(cards(page).first()).toBeAttached()

    const bar = (name: string) => top(page).getByRole('navigation').getByRole('button', { name })
    for (const name of sections.toReversed()) {
      await bar(name).click()
      const section = top(page).getByRole('region', { name, exact: true })
      await expect
        .poll(async () =>
          Math.abs(
            (await section.boundingBox())!.y -
              (await section.evaluate(element => parseFloat(getComputedStyle(element).scrollMarginTop))),
          ),
        )
        .toBeLessThan(2)
      await expect(bar(name)).toHaveAttribute('aria-current', 'true')
      events.push(['guide_banner_click', { page_name, [jumpKey]: name }])
    }
    if (strip) {
      await page.mouse.move(180, 400)
      await page.mouse.wheel(0, 700)
      await expect(bar(sections[1])).toHaveAttribute('aria-current', 'true')
      await page.mouse.wheel(0, -700)
      await expect(bar(sections[0])).toHaveAttribute('aria-current', 'true')

      await tab(page, strip[0]).click()
      await expect
        .poll(async () => Math.round((await button(page, strip[1]).boundingBox())!.x))
        .toBeLessThan(20)
      await expect(tab(page, strip[0])).toHaveAttribute('aria-selected', 'true')
      await button(page, strip[1]).hover()
      await page.mouse.wheel(5000, 0)
      await expect(tab(page, strip[2])).toHaveAttribute('aria-selected', 'true')
    }

    const visit = async (tap: () => Promise<void>, properties: object) => {
      await tap()
      await expect(page).not.toHaveURL(/activity/)
      await page.goBack()
      await expect(top(page).locator('.sort-row')).toBeAttached()
      events.push([TAP, { page_name, ...properties }])
    }
    for (const [name, properties] of Object.entries(taps))
      await visit(() => button(page, name).click(), properties)

    const post = cards(page).filter({ hasText: /我们领证啦|下午茶|外婆的旗袍|散伙饭之前|小班新同学/ })
    await post.getByRole('button', { name: /^喜欢/ }).click()
    await expect(post.getByRole('button', { pressed: true })).toBeVisible()
    events.push(['like_click', { page_name, is_like: 1, content_type: 'vu', ...campaign.like }])
    await visit(() => post.click(), campaign.post)

    await (await floating(page, '顶部')).click()
    await expect.poll(() => scrolled(page)).toBe(0)
    events.push([campaign.top[0], { ...campaign.top[1], float_title: '置顶' }])
    if (campaign.refusal) {
      await (await floating(page, '发布')).click()
      await expect(toast(page, campaign.refusal)).toBeVisible()
    }

    for (const [event, properties] of events)
      await expect
        .poll(() => backend.events)
        .toContainEqual(expect.objectContaining({ event, properties: expect.objectContaining(properties) }))
  })

test('a refused token, a failed configuration, a lost page of posts, a reload, an empty configuration', async ({
  page,
  backend,
}) => {
  backend.failOnce(call('school_season_config'))
  await page.goto('/#/activity/begin?x_stream_id=stale')
  await expect(page.getByRole('img', { name: '开学第一张' })).toBeVisible()
  await expect(button(page, '重新加载')).toBeAttached()
  await expect(page.getByText('期待您的第一条发布哦～')).toHaveCount(0)
  await button(page, '重新加载').click()
  await expect(cards(page)).toHaveCount(10)

  backend.breakGateway('gateway-1')
  backend.breakGateway('gateway-2')
  await readUntil(page, '加载失败')
  backend.mendGateway('gateway-1')
  backend.mendGateway('gateway-2')
  await button(page, '加载失败').click()
  await readUntil(page, '已经到底啦~')
  await expect(cards(page)).toHaveCount(23)
  await page.reload()
  await expect(cards(page)).toHaveCount(10)

  backend.answer(call('princess_season_config'), () => null)
  await page.goto('/#/activity/princessParty')
  await expect(page.getByText('期待你的第一条发布哟')).toBeVisible()
  await button(page, '派对现场').click()
  await expect(button(page, '派对现场')).toHaveAttribute('aria-current', 'true')
})

test("a link's token replaces nobody, and the party applies only the highlighted princess", async ({
  context,
  page,
  backend,
}) => {
  backend.chain.sessions.set('of-another', 2)
  await asCustomer(context)
  await page.goto('/#/activity/princessParty?x_stream_id=of-another')
  await expect.poll(() => sent(backend, 'is_subscribe_wx_app_notify')).toHaveLength(1)
  expect(
    backend.chain.sessions.get(sent(backend, 'is_subscribe_wx_app_notify')[0].headers['x-stream-id']!),
  ).toBe(1)

  await button(page, '筛选').click()
  await page.getByRole('radio', { name: '海风' }).click()
  const before = sent(backend, '/content_list').length
  await page.mouse.click(180, 600)
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await button(page, '筛选').click()
  await button(page, '完成').click()
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await filterBy(page, '森林')
  await expect(cards(page)).toHaveCount(2)
  const asked = sent(backend, '/content_list').slice(before)
  expect(asked.map(({ data }) => data.productIdsStr)).toEqual(['100911'])
})

test('the film plays, and nothing moves when the pictures come', async ({ page, backend }) => {
  let release!: () => void
  const held = new Promise<void>(resolve => (release = resolve))
  await page.route(/pictures\/(app|season)\/.*\.(png|jpg)/, route => held.then(() => route.continue()))
  await page.goto('/#/activity/loverDay', { waitUntil: 'commit' })
  await expect(cards(page)).toHaveCount(6)
  const places = () =>
    top(page)
      .locator('.sheet img')
      .evaluateAll(all =>
        all
          .filter(image => !image.closest('.posts, .board'))
          .map(image => Math.round(image.getBoundingClientRect().top)),
      )
  const before = await places()
  release()
  await page.locator('h1 img').evaluate((poster: HTMLImageElement) => poster.decode())
  expect(await places()).toEqual(before)

  await page.locator('video').evaluate((film: HTMLVideoElement) => film.play())
  await expect.poll(() => backend.events.map(({ event }) => event)).toContain('video_click')
  const part = await page.request.get('/pictures/app/activity/confessionSeason/520-new.mp4', {
    headers: { range: 'bytes=0-9' },
  })
  expect([part.status(), part.headers()['content-type'], (await part.body()).length]).toEqual([
    206,
    'video/mp4',
    10,
  ])
})

test('what a guest meets: notices, the words on the community, the login before an offer, the time of a section', async ({
  page,
  backend,
}) => {
  await page.goto('/#/activity/begin')
  await button(page, '晒照有礼').click()
  await expect(toast(page, '当前环境不支持跳转')).toBeVisible()
  // a neighbour of the front card takes a tap where it stands
  await button(page, '见证档案 1').click({ trial: true })
  await page.mouse.click(365, (await button(page, '见证档案 2').boundingBox())!.y + 100)
  await expect(page.getByRole('img', { name: '活动说明' })).toHaveAttribute('src', /开学须知/)
  await button(page, '关闭').click()
  await button(page, '了解ZEVA用户社区').click()
  await page
    .getByRole('dialog', { name: 'ZEVA用户社区' })
    .getByRole('img', { name: /vu社区/ })
    .click()
  await button(page, '前往vu社区').click()
  await expect(page).toHaveURL(/communityIndex\?tagId=11&contentId=11$/)

  await page.goto('/#/activity/loverDay')
  await button(page, '代写情书').click()
  await expect(page.getByRole('button', { name: '去使用密码登录' })).toBeVisible()

  await page.goto('/#/activity/princessParty')
  await button(page, '拍摄活动').click()
  const noted = (name: string) =>
    backend.events.filter(({ event }) => event === name).map(({ properties }) => properties)
  await expect
    .poll(() => noted('content_show_up'))
    .toMatchObject([{ content_name: '拍摄攻略', duration: expect.any(Number) }])
  expect(noted('icon_click')).toMatchObject([{ text: 'ZEVA用户社区' }, { text: '前往vu社区' }])
  expect(noted(TAP).map(({ module_title }) => module_title)).toEqual(['晒照有礼', undefined])
  await button(page, '幸运星抽奖').click()
  await expect(page).toHaveURL(/crm-v2.*luckyStar/)
})
