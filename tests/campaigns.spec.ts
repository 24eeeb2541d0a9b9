/*
 * Drives the campaign pages in a browser against the test back end and checks both what a customer
 * sees and which analytics events arrive. A table of campaigns feeds one generated test per
 * address: it walks through jumps, samples, taps, a like and the publish button, collects the
 * expected events in the same order, and compares the whole list near the end. The remaining tests
 * cover publishing, refused tokens and failed requests, filters, picture loading and guests. The
 * locator helpers mostly start from the page that is not inert, so a page left underneath does not
 * answer.
 */
import type { Page } from '@playwright/test'
import { pick } from 'es-toolkit'
import type { Backend } from '../backend/server'
import { asCustomer, expect, HANGZHOU, remember, test } from './fixtures'

/**
 * Builds the full key, method and path, by which the back end is told which request to fail or
 * answer differently.
 */
const call = (name: string) => `GET /zeva_content_community/content/content_activity/${name}`
/**
 * Compares only the end of the key, so a bare name is enough. The leading slash in '/content_list'
 * keeps out longer names that merely end in content_list.
 */
const sent = (backend: Backend, name: string) => backend.requests.filter(({ call }) => call.endsWith(name))

/**
 * Pages that are inert stay in the document but cannot be used. Without this restriction a name
 * found on two pages would make a locator ambiguous, and Playwright would refuse to click.
 */
const top = (page: Page) => page.locator('.page:not([inert])')
/**
 * The exact match keeps '大学样片 1' from also finding a name such as '大学样片 10'.
 */
const button = (page: Page, name: string) => top(page).getByRole('button', { name, exact: true })
const tab = (page: Page, name: string) => top(page).getByRole('tab', { name, exact: true })
const cards = (page: Page) => top(page).locator('.post-card')
/**
 * Searched in the whole document, not just in the current page. The text may be a fragment of the
 * message, which the refusals in the table make use of.
 */
const toast = (page: Page, text: string) => page.getByRole('status').filter({ hasText: text })
/**
 * The main element is what scrolls, so the position is read there and not from the window.
 */
const scrolled = (page: Page) =>
  top(page)
    .locator('main')
    .evaluate(main => main.scrollTop)

/** Waits for the floating buttons, which are hidden during scrolling. */
async function floating(page: Page, name: string) {
  // The caller taps the returned button later, so nothing may scroll between this wait and the
  // tap.
  await expect(top(page).locator('.column.aside')).toHaveCount(0)
  return button(page, name)
}

/**
 * Waiting until no dialog is left keeps the next tap from landing on a sheet that is still
 * closing.
 */
async function filterBy(page: Page, character: string) {
  await top(page).locator('.sort-row .filter').click()
  await page.getByRole('radio', { name: character }).click()
  await button(page, '完成').click()
  await expect(page.getByRole('dialog')).toHaveCount(0)
}

/**
 * Every attempt jumps to the present bottom, which moves down as further posts load. The
 * visibility is read at once instead of being waited for, so a miss leads straight to the next
 * scroll 50 ms later.
 */
const readUntil = (page: Page, text: string) =>
  expect(async () => {
    await top(page)
      .locator('main')
      .evaluate(main => main.scrollTo(0, main.scrollHeight))
    expect(await top(page).getByText(text).isVisible()).toBe(true)
  }).toPass({ intervals: [50] })

test('a customer opens the school campaign from a link and publishes a post', async ({
  context,
  page,
  backend,
}) => {
  const order = backend.chain.orders.find(({ label }) => label === 'finished, not rated')!
  // The session must exist before the page opens, because the token in the link is the only login
  // this test provides.
  backend.chain.sessions.set('link-token', 1)
  await remember(context, { storageCity: HANGZHOU, guideData: { community: true } })
  await page.goto('/#/activity/begin?x_stream_id=link-token')
  // The end of the pattern makes sure that the token has been taken out of the address.
  await expect(page).toHaveURL(/#\/activity\/begin$/)

  // A trial click scrolls the button into view without pressing it, so the position read next is
  // the one the real tap leaves from. The return must restore exactly that position.
  await button(page, '大学样片 1').click({ trial: true })
  const place = await scrolled(page)
  await button(page, '大学样片 1').click()
  await expect(page).toHaveURL(/prodDetail\/blue\/1005/)
  await page.goBack()
  await expect(button(page, '大学样片 1')).toBeInViewport()
  expect(await scrolled(page)).toBe(place)

  // This character has no posts, so the latest tab shows the empty notice while the official
  // section stays; the next filter brings six posts.
  await filterBy(page, '留学生')
  await expect(top(page).getByRole('region', { name: '官方动态' })).toBeVisible()
  await tab(page, '最新').click()
  await expect(page.getByText('期待您的第一条发布哦～')).toBeVisible()
  await filterBy(page, '大学生')
  await expect(cards(page)).toHaveCount(6)
  // Only the beginning of the name is matched, so the locator still finds the heart if the rest of
  // its name changes with the tap.
  const heart = cards(page).first().getByRole('button', { name: /^喜欢/ })
  await heart.click()
  await expect(heart).toHaveAttribute('aria-pressed', 'true')

  // Picks the first photo of one order, whose album is named by the date part of the reserve time.
  // It needs the publish page on top and returns there.
  const choosePhotoOf = async ({ reserveTime }: { reserveTime: string }) => {
    await button(page, '添加照片').click()
    await button(page, '青禾映相册').click()
    await top(page)
      .getByRole('article', { name: reserveTime.slice(0, 10) })
      .getByRole('checkbox', { name: '选择第1张' })
      .click()
    await button(page, '下一步').click()
  }
  const outside = page.getByText('这些照片不属于本次活动')
  // A double tap must behave like a single one; the count of order_exists requests further down
  // proves it.
  await (await floating(page, '发布')).dblclick()
  await choosePhotoOf(backend.chain.orders.find(({ label }) => label === 'complete, family line')!)
  // Counted only after a photo has been chosen, so that a second request from the double tap would
  // have arrived by now.
  expect(sent(backend, 'order_exists')).toHaveLength(1)
  await expect(outside).toBeVisible()
  // The photo of the family line is taken out first, so the warning must disappear when only the
  // accepted order's photo is left.
  await button(page, '第1张照片').click()
  await button(page, '删除').click()
  await choosePhotoOf(order)
  await expect(outside).toBeHidden()
  await page.getByLabel('标题').fill('我的新学生证')
  await page.getByLabel('正文').fill('红底的，很精神。')
  await button(page, '发布').click()
  await button(page, '同意').click()
  await expect(toast(page, '发布成功')).toBeVisible()

  await page.goBack()
  await tab(page, '最新').click()
  await expect(cards(page).first()).toContainText('我的新学生证')
  // The same tap opened the publish page earlier. Now that the order's photo has been published,
  // it must end in a refusal.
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
/**
 * Has the shape to which the received events are mapped before the comparison, so both lists can
 * be compared directly.
 */
type Sent = [event: string, properties: object]

/**
 * Returns the properties uncut, unlike the comparison in the campaign test, so callers match a
 * part of them or read a single one.
 */
const tracked = (backend: Backend, name: string) =>
  backend.events.filter(({ event }) => event === name).map(({ properties }) => properties)

/** A tap on a card, with the properties of its event. */
interface Tap {
  /**
   * The accessible name of the button to tap. For a post it is the title, by which the post is
   * also found in the back end.
   */
  card: string
  /**
   * Expected as module_area_name.
   */
  area: string
  /**
   * Expected as module_title, which can differ from the visible name: the card '小学样片 1' reports
   * 'blue'.
   */
  title: string
  type: string
  /**
   * A product number, an address or a text, depending on the page and the card.
   */
  content: unknown
}
/** The address that opens, or the text of the toast. */
type Outcome = RegExp | string

/**
 * One row holds the steps for a page and the events they must cause. Where sections, strip or
 * buttons are missing, the test skips those steps.
 */
interface Campaign {
  address: string
  name: string
  /** The property for the content of a tap. */
  contentKey: string
  /**
   * Listed in page order: the test jumps through them from last to first, and then expects a short
   * scroll to lead from the first to the second.
   */
  sections?: string[]
  /** The property for the section of a jump. */
  jumpKey?: string
  /**
   * The tab to tap, the sample that must then stand at the left, and the tab that must be selected
   * at the far end of the strip.
   */
  strip?: { tab: string; firstSample: string; lastTab: string }
  taps: (Tap & { opens: Outcome })[]
  /** Additional properties of all taps. */
  withTaps?: object
  /** Buttons with events of their own. */
  buttons?: { name: string; event: Sent; opens: RegExp }[]
  /**
   * The post that is liked in the feed and then opened, together with the event of opening it.
   */
  post: Tap
  /**
   * Merged over the shared properties of the like event; an empty object leaves them unchanged.
   */
  like: object
  /**
   * What one tap on the button to the top sends, in order; a page may report more than one event.
   */
  top: Sent[]
  publish: Sent[]
  /**
   * A part of the message shown when the customer may not publish. Without it, the publish page is
   * expected to open.
   */
  refusal?: string
}

/**
 * The empty extra_text matters, since the comparison tells an empty property from a missing one.
 * The princess row therefore writes out its second publish event, which has no extra_text.
 */
const publishClick = (page_name: string): Sent => [
  'to_publish_click',
  { page_name, text: '发布', extra_text: '' },
]
/**
 * Not interchangeable with the float_click of the older pages: the event is spelled differently
 * and carries page_type in place of page_name.
 */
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
/**
 * Used by older above its own declaration, which works because older is first called in the table
 * below. The back reference in the pattern demands the same number twice: tagId=11&contentId=11
 * passes, tagId=11&contentId=12 does not.
 */
const toCommunity = (page_name: string) => ({
  name: '前往vu社区',
  event: ['icon_click', { page_name, text: '前往vu社区' }] as Sent,
  opens: /communityIndex\?tagId=(\d+)&contentId=\1$/,
})

// prettier-ignore
const CAMPAIGNS: Campaign[] = [
  {
    address: 'begin', ...older('承接页-开学季', '开学第一张'),
    taps: [
      { card: '小学样片 1', area: '小学', title: 'blue', type: '产品', content: 1001, opens: /prodDetail\/blue\/1001/ },
      { card: '学生认证', area: '活动中心', title: '学生认证', type: '承接页', content: '/crm-v2/#/student', opens: /crm-v2.*student/ },
      { card: '入职套餐', area: '活动中心', title: '入职套餐', type: '套餐', content: '/#/packageDetail/blue/701/701', opens: /packageDetail\/blue\/701/ },
      { card: '查看详情', area: '见证档案', title: 'blue', type: '产品', content: 1001, opens: /prodDetail\/blue\/1001/ },
    ],
    post: { card: '小班新同学', area: 'vu', title: '', type: '最热', content: '开学第一张' },
  },
  {
    address: 'graduate', ...older('承接页-毕业季', '寄给未来的照片'),
    taps: [
      { card: '探索自我样片 1', area: '样片墙', title: '探索自我', type: '产品', content: 1009, opens: /prodDetail\/blue\/1009/ },
      { card: '时光明信片', area: '活动中心', title: '时光明信片', type: '承接页', content: '明信片请到门店预订', opens: '明信片请到门店预订' },
      { card: '大师', area: '活动中心', title: '大师', type: '套餐', content: '/#/packageDetail/gold/703/703', opens: /packageDetail\/gold\/703/ },
      { card: '宣传栏 1', area: '宣传栏', title: '宣传栏', type: '产品', content: 1006, opens: /prodDetail\/blue\/1006/ },
    ],
    post: { card: '散伙饭之前', area: '寄给未来的照片', title: '', type: '最热', content: '寄给未来的照片' },
    refusal: '请先完成指定照片拍摄再来发布喔~(毕业照/青春日记/',
  },
  {
    address: 'guofeng', ...older('承接页-国风vu', '国风画卷'),
    sections: ['拍摄攻略', '国风活动', '国风画卷'], jumpKey: 'text',
    strip: { tab: '明风', firstSample: '明风样片 1', lastTab: '唐妆' },
    taps: [
      { card: '唐妆样片 3', area: '拍摄攻略', title: '唐妆', type: '承接页', content: '望月', opens: /prodDetail\/blue\/1009/ },
      { card: '团扇小礼', area: '国风活动', title: '团扇小礼', type: '承接页', content: '团扇在取片时一并送上', opens: '团扇在取片时一并送上' },
      { card: '国风画卷 2', area: '国风画卷', title: '国风画卷', type: '产品', content: 1006, opens: /prodDetail\/blue\/1006/ },
    ],
    post: { card: '外婆的旗袍', area: 'vu', title: '', type: '最热', content: '国风画卷' },
    refusal: '请先拍摄国风照再来发布喔',
  },
  {
    address: 'loverDay', name: '承接页-告白季', contentKey: 'content_name',
    sections: ['拍摄攻略', '活动手册', '情书展厅'], jumpKey: 'content_name',
    strip: { tab: '备婚', firstSample: '备婚样片 1', lastTab: '纪念日' },
    taps: [
      { card: '纪念日样片 3', area: '拍摄攻略', title: '纪念日', type: '承接页', content: '/#/prodDetail/blue/1008/1008', opens: /prodDetail\/blue\/1008/ },
      { card: '代写情书', area: '活动手册', title: '代写情书', type: 'url', content: '/crm-v2/#/letter', opens: /crm-v2.*letter/ },
      { card: '七夕告白季', area: '情书展厅', title: '青禾映七夕告白季', type: '承接页', content: '/crm-v2/#/hall', opens: /crm-v2.*hall/ },
      { card: '情书展厅 2', area: '情书展厅', title: '情侣日常', type: '产品', content: '/#/prodDetail/blue/1003/1003', opens: /prodDetail\/blue\/1003/ },
    ],
    buttons: [toCommunity('承接页-告白季')],
    post: { card: '我们领证啦', area: '告白空间', title: '', type: '热门', content: '我们领证啦' },
    like: { from_page_name: '承接页-告白季' },
    top: [floatClick('承接页-告白季', '置顶')],
    publish: [publishClick('承接页-告白季'), floatClick('承接页-告白季', '发布')],
    refusal: '请先拍摄青禾映情侣照/备婚照再来发布喔~',
  },
  {
    address: 'princessParty', name: '承接页-公主季', contentKey: 'content_name',
    sections: ['拍摄攻略', '拍摄活动', '派对现场'], jumpKey: 'content_name',
    strip: { tab: '森林', firstSample: '森林花冠样片 1', lastTab: '远航' },
    taps: [
      { card: '海风远航样片 3', area: '拍摄攻略', title: '海风', type: '远航', content: '信风', opens: /prodDetail\/blue\/1009/ },
      { card: '幸运星抽奖', area: '拍摄活动', title: '活动', type: '站内活动', content: '幸运星抽奖', opens: /crm-v2.*luckyStar/ },
      { card: '活动清单', area: '拍摄活动', title: '活动', type: '站外活动', content: '活动清单', opens: /crm-v2.*partyList/ },
    ],
    withTaps: { page_name: '承接页-公主照', is_remind_me: true },
    buttons: [{ name: '社区首页', event: floatClick('承接页-公主季', '前往社区'), opens: /communityIndex$/ }],
    post: { card: '森林里的下午茶', area: '派对现场', title: '筛选', type: '热门', content: '森林里的下午茶' },
    like: {},
    top: [floatClick('承接页-公主季', '置顶'), ['guide_banner_click', { page_name: '承接页-公主季', content_name: '拍摄攻略' }]],
    publish: [publishClick('vu'), ['to_publish_click', { page_name: '承接页-公主季', text: '发布' }]],
    refusal: '公主照再来发布喔~',
  },
]

// The defaults let pages without a section bar run through the same code: an empty list causes no
// jumps, and jumpKey is then not used.
for (const { address, name: page_name, sections = [], jumpKey = '', strip, ...campaign } of CAMPAIGNS)
  test(`${address}: section bar, tabs and analytics events`, async ({ context, page, backend }) => {
    // Stored before the page loads, so that the party page finds the reminder switched on and
    // reports is_remind_me as true with its taps.
    backend.chain.subscriptions.add('1 princess_party_notice ')
    const events: Sent[] = []
    await remember(context, {
      login_token: 'account-1',
      storageCity: HANGZHOU,
      guideData: { community: true },
    })
    await page.goto(`/#/activity/${address}`)
    // The first jump goes to the last section, which might not reach its place while the feed is
    // missing and the page is still short.
    await expect(cards(page).first()).toBeAttached()

    const bar = (name: string) => top(page).getByRole('navigation').getByRole('button', { name })
    // The page opens at the first section, so going backwards makes every jump a real one. It also
    // ends at the top, where the steps for the strip begin.
    for (const name of sections.toReversed()) {
      await bar(name).click()
      const section = top(page).getByRole('region', { name, exact: true })
      // A section has arrived when its top edge lies at its own scroll margin. With a margin of 50
      // px, a position between 48 and 52 passes. The check repeats because the scroll takes time.
      await expect
        .poll(async () =>
          Math.abs(
            (await section.boundingBox())!.y -
              (await section.evaluate(element => parseFloat(getComputedStyle(element).scrollMarginTop))),
          ),
        )
        .toBeLessThan(2)
      await expect(bar(name)).toHaveAttribute('aria-current', 'true')
      // The property that holds the section differs by page, hence the computed key. Only taps on
      // the bar are expected; an additional event caused by the scrolling below would break the
      // final comparison.
      events.push(['guide_banner_click', { page_name, [jumpKey]: name }])
    }
    if (strip) {
      // The wheel acts on whatever lies under the pointer, so the pointer has to be over the page
      // first.
      await page.mouse.move(180, 400)
      await page.mouse.wheel(0, 700)
      await expect(bar(sections[1])).toHaveAttribute('aria-current', 'true')
      await page.mouse.wheel(0, -700)
      await expect(bar(sections[0])).toHaveAttribute('aria-current', 'true')

      await tab(page, strip.tab).click()
      // Polled until the strip has come to rest with the first sample of the tapped tab at its
      // left edge.
      await expect
        .poll(async () => Math.round((await button(page, strip.firstSample).boundingBox())!.x))
        .toBeLessThan(20)
      await expect(tab(page, strip.tab)).toHaveAttribute('aria-selected', 'true')
      // Moves the pointer onto the strip, so that the sideways wheel scrolls it to its end and not
      // something else.
      await button(page, strip.firstSample).hover()
      await page.mouse.wheel(5000, 0)
      await expect(tab(page, strip.lastTab)).toHaveAttribute('aria-selected', 'true')
    }

    // A string means that the campaign page stays and shows a toast; a pattern means that another
    // address opens, from which the test returns. Either way the campaign page is on top
    // afterwards, ready for the next step.
    async function expectOutcome(outcome: Outcome) {
      if (typeof outcome === 'string') return expect(toast(page, outcome)).toBeVisible()
      await expect(page).toHaveURL(outcome)
      // The waiting starts before the return, because the reply could otherwise pass unnoticed. It
      // applies only to the row with withTaps, whose events depend on that reply.
      const reminder = campaign.withTaps && page.waitForResponse(/is_subscribe_wx_app_notify/)
      await page.goBack()
      // Finding the feed's sort row in the current page shows that the return is complete.
      await expect(top(page).locator('.sort-row')).toBeAttached()
      // the next tap's event tells whether the customer wants to be reminded
      if (reminder) await (await reminder).finished()
    }
    // Only records what should arrive. The additional properties come last and can replace earlier
    // ones: on the party page, withTaps turns the page_name '承接页-公主季' into '承接页-公主照'.
    const expectTap = ({ area, title, type, content }: Tap, more?: object) =>
      events.push([
        TAP,
        {
          page_name,
          module_area_name: area,
          module_title: title,
          content_type: type,
          [campaign.contentKey]: content,
          ...more,
        },
      ])

    for (const { opens, ...tap } of campaign.taps) {
      // these two boards move by themselves, so a real tap could miss
      if (/^(国风画卷|情书展厅) /.test(tap.card)) await button(page, tap.card).dispatchEvent('click')
      else await button(page, tap.card).click()
      await expectOutcome(opens)
      expectTap(tap, campaign.withTaps)
    }
    for (const { name, event, opens } of campaign.buttons ?? []) {
      await (await floating(page, name)).click()
      await expectOutcome(opens)
      events.push(event)
    }

    const title = campaign.post.card
    // The event must carry the post's id, which is looked up by title so that the table need not
    // repeat it.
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
    // Called without withTaps: opening a post is reported under the page's usual name and without
    // the reminder, also on the party page.
    expectTap(campaign.post)
    // a like on the post's own page also shows in the feed
    await top(page).locator('footer').getByRole('button', { name: /^喜欢/ }).click()
    // Comes after the tap on the heart in the footer, because expectOutcome leaves the post's page
    // again.
    await expectOutcome(new RegExp(`theCircleDetail.*contentId=${content_id}`))
    await expect(heart).toHaveAttribute('aria-pressed', 'false')

    await (await floating(page, '顶部')).click()
    // The way up takes time, and the publish button is hidden until the scrolling has ended.
    await expect.poll(() => scrolled(page)).toBe(0)
    await (await floating(page, '发布')).click()
    await expectOutcome(campaign.refusal ?? /communityPublish.*tagId=11/)
    events.push(...campaign.top, ...campaign.publish)

    // Only event names that occur in the expected list are compared. Others, such as
    // content_show_up, are ignored, but a surplus event with an expected name still fails the
    // test.
    const names = events.map(([event]) => event)
    // Events can arrive late, so the whole list is read again until it matches in content and
    // order. Those named 'vu-详情页' are left out, since the visit to the post can add events that
    // the table does not list.
    await expect
      .poll(() =>
        backend.events
          .filter(({ event, properties }) => names.includes(event) && properties.page_name !== 'vu-详情页')
          .map(({ event, properties }) => [event, pick(properties, OWN_PROPERTIES)]),
      )
      .toEqual(events)

    // only the party page measures how long sections are visible; sections passed by a jump do not count
    const left = tracked(backend, 'content_show_up').map(({ content_name }) => content_name)
    if (address !== 'princessParty') return expect(left).toEqual([])
    // A section is reported when it is left. The three jumps leave 拍摄攻略, 派对现场 and 拍摄活动 in turn,
    // and the final tap on the top button leaves 派对现场 again. What happens in between depends on
    // the scrolling and is not compared.
    expect([...left.slice(0, 3), left.at(-1)]).toEqual(['拍摄攻略', '派对现场', '拍摄活动', '派对现场'])
  })

test('campaign pages handle a refused token, failed requests, a reload and an empty configuration', async ({
  page,
  backend,
}) => {
  // Fails a single request, so that the reload button can succeed afterwards.
  backend.failOnce(call('school_season_config'))
  // No session belongs to this token, and the page must open nevertheless.
  await page.goto('/#/activity/begin?x_stream_id=stale')
  await expect(page.getByRole('img', { name: '开学第一张' })).toBeVisible()
  await expect(button(page, '重新加载')).toBeAttached()
  // A failed load must not look like a feed without posts.
  await expect(page.getByText('期待您的第一条发布哦～')).toHaveCount(0)
  await button(page, '重新加载').click()
  await expect(cards(page)).toHaveCount(10)

  // Both gateways are down, because a request might still get its answer through the one that is
  // left.
  backend.breakGateway('gateway-1')
  backend.breakGateway('gateway-2')
  await readUntil(page, '加载失败')
  backend.mendGateway('gateway-1')
  backend.mendGateway('gateway-2')
  await button(page, '加载失败').click()
  await readUntil(page, '已经到底啦~')
  // Ten posts from the first batch and thirteen loaded later: the failed request neither loses nor
  // repeats any.
  await expect(cards(page)).toHaveCount(23)
  await page.reload()
  await expect(cards(page)).toHaveCount(10)

  // With no configuration at all, the empty feed and the section bar must still work.
  backend.answer(call('princess_season_config'), () => null)
  await page.goto('/#/activity/princessParty')
  await expect(page.getByText('期待你的第一条发布哟')).toBeVisible()
  await button(page, '派对现场').click()
  await expect(button(page, '派对现场')).toHaveAttribute('aria-current', 'true')
})

test('the token of a link does not replace the customer, and the party filters by the selected princess', async ({
  context,
  page,
  backend,
}) => {
  backend.chain.sessions.set('of-another', 2)
  await asCustomer(context)
  await page.goto('/#/activity/princessParty?x_stream_id=of-another')
  await expect.poll(() => sent(backend, 'is_subscribe_wx_app_notify')).toHaveLength(1)
  // Translates the token of the request back into a customer. The link's token would give 2, so 1
  // shows that the existing login was kept.
  expect(
    backend.chain.sessions.get(sent(backend, 'is_subscribe_wx_app_notify')[0].headers['x-stream-id']!),
  ).toBe(1)

  // also after a jump, such as a tap on the phone's status bar
  for (const [place, section] of [
    [2300, '派对现场'],
    [0, '拍摄攻略'],
  ] as const) {
    // An instant scroll passes over the sections in between, so the bar has to work out the
    // current one from the position reached.
    await top(page)
      .locator('main')
      .evaluate((main, top) => main.scrollTo({ top, behavior: 'instant' }), place)
    await expect(button(page, section)).toHaveAttribute('aria-current', 'true')
  }

  await button(page, '筛选').click()
  await page.getByRole('radio', { name: '海风' }).click()
  // Remembers how many lists have been requested so far, so that the check below sees only the
  // later ones.
  const before = sent(backend, '/content_list').length
  // Closes the sheet without confirming, which must discard the choice of 海风.
  await page.mouse.click(180, 600)
  await expect(page.getByRole('dialog')).toHaveCount(0)
  // Opened again and confirmed as it is: had the discarded choice survived, this would now filter
  // by it and send a request.
  await button(page, '筛选').click()
  await button(page, '完成').click()
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await filterBy(page, '森林')
  await expect(cards(page)).toHaveCount(2)
  const asked = sent(backend, '/content_list').slice(before)
  // Exactly one request, the one for 森林. Neither the abandoned choice nor the confirmation without
  // a change may ask for posts.
  expect(asked.map(({ data }) => data.productIdsStr)).toEqual(['100911'])
  const named = { module_title: '森林', content_type: '森林', content_name: '森林' }
  // Matching an array also compares its length, so a second tap event would fail here.
  await expect
    .poll(() => tracked(backend, TAP))
    .toMatchObject([{ page_name: '承接页-公主照', module_area_name: '派对现场', ...named }])
})

test('the video plays, and nothing moves when the pictures load', async ({ page, backend }) => {
  // The promise calls its function at once, so release is assigned before anything uses it.
  let release!: () => void
  const held = new Promise<void>(resolve => (release = resolve))
  // Holds the pictures back until release is called, which allows measuring the layout without
  // them. The route must be in place before the page opens.
  await page.route(/pictures\/(app|season)\/.*\.(png|jpg)/, route => held.then(() => route.continue()))
  // The load event would wait for the held pictures, so the navigation counts as done as soon as
  // the reply begins.
  await page.goto('/#/activity/loverDay', { waitUntil: 'commit' })
  await expect(cards(page)).toHaveCount(6)
  // Top edges in whole pixels. The boards move by themselves and would spoil the comparison, so
  // their pictures are left out, as are those of the posts.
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
  // Resolves once the poster has been loaded and decoded, so the second measurement cannot come
  // before it.
  await page.locator('h1 img').evaluate((poster: HTMLImageElement) => poster.decode())
  expect(await places()).toEqual(before)

  // Started by script and not by a tap, so the event has to follow from the playback itself.
  await page.locator('video').evaluate((film: HTMLVideoElement) => film.play())
  await expect.poll(() => tracked(backend, 'video_click')).toMatchObject([{ page_name: '承接页-告白季' }])
  // Both ends of a byte range are included, so 0-9 means ten bytes, and the reply to a partial
  // request has status 206.
  const part = await page.request.get('/pictures/app/activity/confessionSeason/520-new.mp4', {
    headers: { range: 'bytes=0-9' },
  })
  expect([part.status(), part.headers()['content-type'], (await part.body()).length]).toEqual([
    206,
    'video/mp4',
    10,
  ])
})

test('a guest sees notices, the explanation of the community and the login before an offer', async ({
  page,
  backend,
}) => {
  await page.goto('/#/activity/begin')
  await button(page, '晒照有礼').click()
  await expect(toast(page, '当前环境不支持跳转')).toBeVisible()
  // the neighbour of the current card can be tapped
  await button(page, '见证档案 1').click({ trial: true })
  // Clicks a point, 100 px below the neighbour's top edge. A click through the locator would aim
  // at the middle of the card and might scroll it first.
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
  // This card takes a logged-in customer straight to the letter; a guest must get the login
  // instead.
  await button(page, '代写情书').click()
  await expect(page.getByRole('button', { name: '去使用密码登录' })).toBeVisible()

  await page.goto('/#/activity/princessParty')
  // The jump ends the time in which the first section was visible, so one report with a duration
  // is due.
  await button(page, '拍摄活动').click()
  await expect
    .poll(() => tracked(backend, 'content_show_up'))
    .toMatchObject([{ content_name: '拍摄攻略', duration: expect.any(Number) }])
  expect(tracked(backend, 'icon_click')).toMatchObject([{ text: 'ZEVA用户社区' }, { text: '前往vu社区' }])
  // The tap on 代写情书 would appear here under that title. Its absence shows that a tap ending at the
  // login is not reported.
  expect(tracked(backend, TAP).map(({ module_title }) => module_title)).toEqual(['晒照有礼', undefined])
})
