import type { Page } from '@playwright/test'
import { pick } from 'es-toolkit'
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

/** Waits for the floating buttons, which are hidden during scrolling. */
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
/** Pages use different names for these properties, and an event must contain only its own. */
// prettier-ignore
const OWN_PROPERTIES = [
  'page_name', 'page_type', 'from_page_name', 'module_area_name', 'module_title', 'content_type', 'content',
  'content_name', 'text', 'extra_text', 'float_title', 'is_remind_me', 'is_like', 'content_id', 'title', 'tags',
]
type Sent = [event: string, properties: object]

const noted = (backend: Backend, name: string) =>
  backend.events.filter(({ event }) => event === name).map(({ properties }) => properties)

/** A button, what analytics hears of it, and the address or the toast that follows. */
type Tap = [
  name: string,
  area: string,
  title: string,
  kind: string,
  content: unknown,
  outcome: RegExp | string,
]

interface Campaign {
  address: string
  name: string
  /** The property for the content of a tap. */
  contentKey: string
  sections?: string[]
  /** The property for the section of a jump. */
  jumpKey?: string
  /** A tab, a sample of its group, and the tab at the end of the strip. */
  strip?: [string, string, string]
  taps: Tap[]
  /** Additional properties of all taps. */
  withTaps?: object
  /** Buttons with events of their own. */
  buttons?: [name: string, sent: Sent, outcome: RegExp][]
  post: [title: string, area: string, character: string, sort: string, content: string]
  like: object
  top: Sent[]
  publish: Sent[]
  refusal?: string
}

const publishClick = (page_name: string): Sent => [
  'to_publish_click',
  { page_name, text: '发布', extra_text: '' },
]
const floatClick = (page_type: string, float_title: string): Sent => [
  'floatClick',
  { page_type, float_title },
]
/** The shared events of the three older pages. */
const older = (name: string, feed: string) => ({
  name,
  contentKey: 'content',
  buttons: [toCommunity(name)],
  like: { tags: [feed] },
  top: [['float_click', { page_name: name, float_title: '置顶' }] as Sent],
  publish: [publishClick(name)],
})
const toCommunity = (page_name: string): [string, Sent, RegExp] => [
  '前往vu社区',
  ['icon_click', { page_name, text: '前往vu社区' }],
  /communityIndex\?tagId=(\d+)&contentId=\1$/,
]

// prettier-ignore
const CAMPAIGNS: Campaign[] = [
  {
    address: 'begin', ...older('承接页-开学季', '开学第一张'),
    taps: [
      ['小学样片 1', '小学', 'blue', '产品', 1001, /prodDetail\/blue\/1001/],
      ['学生认证', '活动中心', '学生认证', '承接页', '/crm-v2/#/student', /crm-v2.*student/],
      ['入职套餐', '活动中心', '入职套餐', '套餐', '/#/packageDetail/blue/701/701', /packageDetail\/blue\/701/],
      ['查看详情', '见证档案', 'blue', '产品', 1001, /prodDetail\/blue\/1001/],
    ],
    post: ['小班新同学', 'vu', '', '最热', '开学第一张'],
  },
  {
    address: 'graduate', ...older('承接页-毕业季', '寄给未来的照片'),
    taps: [
      ['探索自我样片 1', '样片墙', '探索自我', '产品', 1009, /prodDetail\/blue\/1009/],
      ['时光明信片', '活动中心', '时光明信片', '承接页', '明信片请到门店预订', '明信片请到门店预订'],
      ['大师', '活动中心', '大师', '套餐', '/#/packageDetail/gold/703/703', /packageDetail\/gold\/703/],
      ['宣传栏 1', '宣传栏', '宣传栏', '产品', 1006, /prodDetail\/blue\/1006/],
    ],
    post: ['散伙饭之前', '寄给未来的照片', '', '最热', '寄给未来的照片'],
    refusal: '请先完成指定照片拍摄再来发布喔~(毕业照/青春日记/',
  },
  {
    address: 'guofeng', ...older('承接页-国风vu', '国风画卷'),
    sections: ['拍摄攻略', '国风活动', '国风画卷'], jumpKey: 'text',
    strip: ['明风', '明风样片 1', '唐妆'],
    taps: [
      ['唐妆样片 3', '拍摄攻略', '唐妆', '承接页', '望月', /prodDetail\/blue\/1009/],
      ['团扇小礼', '国风活动', '团扇小礼', '承接页', '团扇在取片时一并送上', '团扇在取片时一并送上'],
      ['国风画卷 2', '国风画卷', '国风画卷', '产品', 1006, /prodDetail\/blue\/1006/],
    ],
    post: ['外婆的旗袍', 'vu', '', '最热', '国风画卷'],
    refusal: '请先拍摄国风照再来发布喔',
  },
  {
    address: 'loverDay', name: '承接页-告白季', contentKey: 'content_name',
    sections: ['拍摄攻略', '活动手册', '情书展厅'], jumpKey: 'content_name',
    strip: ['备婚', '备婚样片 1', '纪念日'],
    taps: [
      ['纪念日样片 3', '拍摄攻略', '纪念日', '承接页', '/#/prodDetail/blue/1008/1008', /prodDetail\/blue\/1008/],
      ['代写情书', '活动手册', '代写情书', 'url', '/crm-v2/#/letter', /crm-v2.*letter/],
      ['七夕告白季', '情书展厅', '青禾映七夕告白季', '承接页', '/crm-v2/#/hall', /crm-v2.*hall/],
      ['情书展厅 2', '情书展厅', '情侣日常', '产品', '/#/prodDetail/blue/1003/1003', /prodDetail\/blue\/1003/],
    ],
    buttons: [toCommunity('承接页-告白季')],
    post: ['我们领证啦', '告白空间', '', '热门', '我们领证啦'],
    like: { from_page_name: '承接页-告白季' },
    top: [floatClick('承接页-告白季', '置顶')],
    publish: [publishClick('承接页-告白季'), floatClick('承接页-告白季', '发布')],
    refusal: '请先拍摄青禾映情侣照/备婚照再来发布喔~',
  },
  {
    address: 'princessParty', name: '承接页-公主季', contentKey: 'content_name',
    sections: ['拍摄攻略', '拍摄活动', '派对现场'], jumpKey: 'content_name',
    strip: ['森林', '森林花冠样片 1', '远航'],
    taps: [
      ['海风远航样片 3', '拍摄攻略', '海风', '远航', '信风', /prodDetail\/blue\/1009/],
      ['幸运星抽奖', '拍摄活动', '活动', '站内活动', '幸运星抽奖', /crm-v2.*luckyStar/],
      ['活动清单', '拍摄活动', '活动', '站外活动', '活动清单', /crm-v2.*partyList/],
    ],
    withTaps: { page_name: '承接页-公主照', is_remind_me: true },
    buttons: [['社区首页', floatClick('承接页-公主季', '前往社区'), /communityIndex$/]],
    post: ['森林里的下午茶', '派对现场', '筛选', '热门', '森林里的下午茶'],
    like: {},
    top: [floatClick('承接页-公主季', '置顶'), ['guide_banner_click', { page_name: '承接页-公主季', content_name: '拍摄攻略' }]],
    publish: [publishClick('vu'), ['to_publish_click', { page_name: '承接页-公主季', text: '发布' }]],
    refusal: '公主照再来发布喔~',
  },
]

for (const { address, name: page_name, sections = [], jumpKey = '', strip, ...campaign } of CAMPAIGNS)
  test(`${address}: its bar, its tabs and its events`, async ({ context, page, backend }) => {
    backend.chain.subscriptions.add('1 princess_party_notice ')
    const events: Sent[] = []
    await remember(context, {
      login_token: 'account-1',
      storageCity: HANGZHOU,
      guideData: { community: true },
    })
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

    async function expectOutcome(outcome: RegExp | string) {
      if (typeof outcome === 'string') return expect(toast(page, outcome)).toBeVisible()
      await expect(page).toHaveURL(outcome)
      await page.goBack()
      await expect(top(page).locator('.sort-row')).toBeAttached()
    }
    const noteTap = (
      module_area_name: string,
      module_title: string,
      content_type: string,
      content: unknown,
      more?: object,
    ) =>
      events.push([
        TAP,
        { page_name, module_area_name, module_title, content_type, [campaign.contentKey]: content, ...more },
      ])

    for (const [name, area, title, kind, content, outcome] of campaign.taps) {
      // these two boards move by themselves, so a real tap could miss
      if (/^(国风画卷|情书展厅) /.test(name)) await button(page, name).dispatchEvent('click')
      else await button(page, name).click()
      await expectOutcome(outcome)
      noteTap(area, title, kind, content, campaign.withTaps)
    }
    for (const [name, sent, outcome] of campaign.buttons ?? []) {
      await (await floating(page, name)).click()
      await expectOutcome(outcome)
      events.push(sent)
    }

    const [title, ...opened] = campaign.post
    const content_id = backend.chain.posts.find(post => post.title === title)!.contentId
    const post = cards(page).filter({ hasText: title })
    const heart = post.getByRole('button', { name: /^喜欢/ })
    await heart.click()
    await expect(heart).toHaveAttribute('aria-pressed', 'true')
    events.push([
      'like_click',
      { page_name, is_like: 1, content_id, title, content_type: 'vu', ...campaign.like },
    ])
    await post.click()
    noteTap(...opened)
    // a like on the post's own page also shows in the feed
    await top(page).locator('footer').getByRole('button', { name: /^喜欢/ }).click()
    await expectOutcome(new RegExp(`theCircleDetail.*contentId=${content_id}`))
    await expect(heart).toHaveAttribute('aria-pressed', 'false')

    await (await floating(page, '顶部')).click()
    await expect.poll(() => scrolled(page)).toBe(0)
    await (await floating(page, '发布')).click()
    await expectOutcome(campaign.refusal ?? /communityPublish.*tagId=11/)
    events.push(...campaign.top, ...campaign.publish)

    const names = events.map(([event]) => event)
    await expect
      .poll(() =>
        backend.events
          .filter(({ event, properties }) => names.includes(event) && properties.page_name !== 'vu-详情页')
          .map(({ event, properties }) => [event, pick(properties, OWN_PROPERTIES)]),
      )
      .toEqual(events)

    // only the party page measures how long sections are visible; sections passed by a jump do not count
    const left = noted(backend, 'content_show_up').map(({ content_name }) => content_name)
    if (address !== 'princessParty') return expect(left).toEqual([])
    expect([...left.slice(0, 3), left.at(-1)]).toEqual(['拍摄攻略', '派对现场', '拍摄活动', '派对现场'])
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

  // also after a jump, such as a tap on the phone's status bar
  for (const [place, section] of [
    [2300, '派对现场'],
    [0, '拍摄攻略'],
  ] as const) {
    await top(page)
      .locator('main')
      .evaluate((main, top) => main.scrollTo({ top, behavior: 'instant' }), place)
    await expect(button(page, section)).toHaveAttribute('aria-current', 'true')
  }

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
  const named = { module_title: '森林', content_type: '森林', content_name: '森林' }
  await expect
    .poll(() => noted(backend, TAP))
    .toMatchObject([{ page_name: '承接页-公主照', module_area_name: '派对现场', ...named }])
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
  await expect.poll(() => noted(backend, 'video_click')).toMatchObject([{ page_name: '承接页-告白季' }])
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
  // the neighbour of the current card can be tapped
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
  await expect
    .poll(() => noted(backend, 'content_show_up'))
    .toMatchObject([{ content_name: '拍摄攻略', duration: expect.any(Number) }])
  expect(noted(backend, 'icon_click')).toMatchObject([{ text: 'ZEVA用户社区' }, { text: '前往vu社区' }])
  expect(noted(backend, TAP).map(({ module_title }) => module_title)).toEqual(['晒照有礼', undefined])
})
