import type { Page } from '@playwright/test'
import type { Backend } from '../backend/server'
import {
  asCustomer,
  expect,
  HANGZHOU,
  lookAway,
  pullDown,
  readToast,
  remember,
  tapTwice,
  test,
} from './fixtures'

const call = (method: string, name: string) =>
  `${method} /zeva_content_community/content/content_community/${name}`
const sent = (backend: Backend, name: string) =>
  backend.requests.filter(({ call }) => call.endsWith(`/${name}`))
const postBy = (backend: Backend, title: string) => backend.chain.posts.find(post => post.title === title)!

const top = (page: Page) => page.locator('.page:not([inert])')
const button = (page: Page, name: string | RegExp) => top(page).getByRole('button', { name, exact: true })
const cards = (page: Page) => top(page).locator('.post-card:visible')
const card = (page: Page, title: string) => cards(page).filter({ hasText: title })
const toast = (page: Page, text: string) => page.getByRole('status').filter({ hasText: text })

const GUIDE_SEEN = { guideData: { community: true } }
const XIAOMAN = { login_token: 'account-1', storageCity: HANGZHOU, ...GUIDE_SEEN }

/** Scrolls until the line below the list shows this text. */
const readUntil = (page: Page, text: string) =>
  expect(async () => {
    await top(page)
      .locator('main')
      .evaluate(main => main.scrollTo(0, main.scrollHeight))
    expect(await top(page).getByText(text).locator('visible=true').isVisible()).toBe(true)
  }).toPass({ intervals: [50] })

async function logIn(page: Page) {
  await page.getByRole('button', { name: '去使用密码登录' }).click()
  await page.getByPlaceholder('请输入手机号码').locator('visible=true').fill('13800000001')
  await page.getByPlaceholder('请输入您的密码').fill('qinghe123')
  await page.getByRole('checkbox').locator('visible=true').check()
  await page.getByRole('button', { name: '登录', exact: true }).click()
  await page.getByRole('button', { name: '点击完成验证' }).click()
}

test('after a long time in another app, the customer reads on in the feed', async ({
  backend,
  context,
  page,
}) => {
  await remember(context, XIAOMAN)
  await page.clock.install()
  await page.goto('/#/communityIndex?tagId=999')
  await readUntil(page, '已经到底啦~')
  const title = await cards(page).last().locator('.caption').innerText()
  const before = sent(backend, 'content_list').length
  await lookAway(page, 11 * 60_000)
  await expect.poll(() => sent(backend, 'content_list').length).toBeGreaterThan(before)
  await page.waitForTimeout(300)
  await expect(card(page, title)).toBeInViewport()
})

test('a guest reads the feed, logs in to like a post, and likes another one on its page', async ({
  page,
  backend,
}) => {
  await page.goto('/#/communityIndex?tagId=999')
  for (const name of ['下一步', '下一步', '下一步', '立即进入vu']) await button(page, name).click()
  await expect(page.getByRole('tab', { name: '全部' })).toHaveAttribute('aria-selected', 'true')
  await expect(page.getByRole('region', { name: '官方动态' })).toBeVisible()

  await page.getByRole('tab', { name: '在路上' }).click()
  await expect(page.getByText('期待你的第一条发布哟')).toBeVisible()
  await expect(page.getByRole('region', { name: '官方动态' })).toHaveCount(0)
  const onTheRoad = Number(sent(backend, 'content_list').at(-1)!.data.tagId)
  postBy(backend, '丹丹一岁啦').tagIds.push(onTheRoad)
  await pullDown(page)
  await expect(cards(page)).toContainText(['丹丹一岁啦'])

  backend.failOnce(call('GET', 'content_list'))
  await page.getByRole('tab', { name: '全部' }).click()
  await readUntil(page, '加载失败')
  await button(page, '加载失败').click()
  await readUntil(page, '已经到底啦~')
  await expect(cards(page)).toHaveCount(backend.chain.posts.length)
  await expect(button(page, '顶部')).toBeVisible()
  await page.getByRole('tab', { name: '在路上' }).click()
  await expect(button(page, '顶部'), 'no button to the top for a single post').toHaveCount(0)
  await page.getByRole('tab', { name: '全部' }).click()

  const liked = card(page, '认识十二年').getByRole('button', { name: /^喜欢/ })
  await liked.click()
  await logIn(page)
  await expect(liked).toHaveAttribute('aria-pressed', 'true')
  expect(sent(backend, 'content_like')).toEqual([])

  // a view that is not counted is nothing to tell the customer
  backend.failOnce(call('POST', 'content_view'), { message: '浏览失败' })
  let isTold = false
  void toast(page, '浏览失败')
    .waitFor()
    .then(() => (isTold = true))
    .catch(() => {})
  await card(page, '三十岁生日快乐').click()
  await expect(button(page, '喜欢 0')).toHaveText('喜欢')
  await tapTwice(top(page).getByRole('img', { name: '第1张照片' }))
  await expect(button(page, '喜欢 1')).toHaveAttribute('aria-pressed', 'true')
  expect(isTold).toBe(false)
  await page.goBack()
  await expect(card(page, '三十岁生日快乐').getByRole('button', { pressed: true })).toHaveText('1')

  await button(page, '我的 3').click()
  await expect(cards(page)).toHaveCount(3)
  await page.getByRole('tab', { name: '点赞' }).click()
  await card(page, '三十岁生日快乐').getByRole('button', { name: /^喜欢/ }).click()
  await expect(card(page, '三十岁生日快乐')).toHaveCount(0)
  await page.goBack()
  await expect(button(page, '我的')).toBeVisible()
  await expect(
    card(page, '三十岁生日快乐').getByRole('button', { pressed: false, name: '喜欢 0' }),
  ).toBeAttached()
})

/** Long-presses a photo in the grid and drags it. */
async function dragPhoto(
  page: Page,
  number: number,
  to: { x: number; y: number },
  end: 'touchEnd' | 'touchCancel' = 'touchEnd',
) {
  const finger = await page.context().newCDPSession(page)
  await finger.send('Input.dispatchTouchEvent', {
    type: 'touchStart',
    touchPoints: [await middleOf(page, number)],
  })
  await expect(page.getByText('移动到此处删除')).toBeVisible()
  await finger.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: [to] })
  await finger.send('Input.dispatchTouchEvent', { type: end, touchPoints: [] })
  await expect(page.getByText('移动到此处删除')).toBeHidden()
}

async function middleOf(page: Page, number: number) {
  const tile = button(page, `第${number}张照片`)
  await tile.click({ trial: true })
  const { x, y, width, height } = (await tile.boundingBox())!
  return { x: x + width / 2, y: y + height / 2 }
}

test('a customer publishes a post, changes it and deletes it', async ({ context, page, backend }) => {
  const order = backend.chain.orders.find(({ label }) => label === 'more photos than a post holds')!
  const title = '<b>夏天</b>'
  const photosOfPost = () =>
    backend.chain.posts
      .find(post => post.orderNo === order.orderNo)
      ?.photos.map(({ photoId }) => photoId % 100)
  await remember(context, XIAOMAN)
  await page.clock.install()
  await page.goto('/#/communityIndex')
  await button(page, '发布').click()
  await button(page, '添加照片').click()
  await button(page, '青禾映相册').click()
  await button(page, '下一步').click()
  await readToast(page, '请至少选择一张您待发布的客片')
  await readUntil(page, '没有更多了~')
  const box = top(page).getByRole('article', { name: order.reserveTime.slice(0, 10) })
  for (const number of [4, 1, 2, 3]) await box.getByRole('checkbox', { name: `选择第${number}张` }).click()
  await button(page, '下一步').click()

  const STRIP = { x: 180, y: 700 }
  await expect(button(page, /做自己/)).toBeVisible()
  await dragPhoto(page, 3, await middleOf(page, 1))
  await dragPhoto(page, 1, STRIP, 'touchCancel')
  await dragPhoto(page, 2, STRIP)
  await button(page, '第2张照片').dragTo(button(page, '第3张照片'), { steps: 4 })

  await page.getByLabel('标题').fill(title)
  await page.getByLabel('正文').fill('<img src=x onerror=alert(1)>')
  await page.evaluate(() => history.back())
  await page.getByRole('button', { name: '继续编辑' }).click()
  await button(page, '发布').click()
  backend.failOnce(call('POST', 'content_add'))
  const consent = page.waitForResponse(/setUserProtocol/)
  await button(page, '同意').click()
  await readToast(page, '服务繁忙')
  // until it is saved, the next try asks for it again
  await (await consent).finished()
  await expect(page.getByRole('dialog')).toHaveCount(0)
  const publishing = backend.hold(call('POST', 'content_add'))
  await button(page, '发布').dblclick()
  await publishing.arrived
  // the reply arrives while the app undoes this step
  await page.evaluate(() => {
    const stepped = new Promise(resolve => addEventListener('popstate', resolve, { once: true }))
    history.back()
    return stepped.then(() => {})
  })
  publishing.release()
  await readToast(page, '发布成功')
  expect(sent(backend, 'content_add')).toHaveLength(2)
  expect(photosOfPost()).toEqual([3, 4, 2])
  await expect(card(page, title)).toHaveCount(1)
  await expect(page.locator('.waterfall'), 'the previous feed, not a second one').toHaveCount(1)
  // official posts come first in the left column
  await expect(top(page).locator('.waterfall .column').last().locator('.post-card').first()).toContainText(
    title,
  )

  await card(page, title).click()
  await expect(top(page).getByText('<img src=x onerror=alert(1)>')).toBeVisible()
  await button(page, '修改').click()
  await expect(page.getByLabel('标题')).toHaveValue(title)
  await page.reload()
  await expect(page.getByLabel('标题')).toHaveValue(title)
  await button(page, '第3张照片').click()
  await button(page, '删除').click()
  await button(page, '关闭').click()
  await button(page, '添加照片').click()
  await button(page, '青禾映相册').click()
  for (const name of ['移除第2张', '移除第1张']) await button(page, name).click()
  await box.getByRole('checkbox', { name: '选择第5张' }).click()
  await button(page, '下一步').click()
  await page.getByLabel('标题').fill('秋天')
  backend.loseReply(call('POST', 'content_update'))
  await button(page, '发布').click()
  await readToast(page, '发布成功')
  await expect(top(page).getByRole('heading', { name: '秋天' })).toBeVisible()
  expect(photosOfPost()).toEqual([5])

  await page.goBack()
  await card(page, '秋天').click()
  await button(page, '删除').click()
  await button(page, '确定').dblclick()
  await readToast(page, '删除成功')
  await expect(cards(page).first()).toBeVisible()
  await expect(card(page, '秋天')).toHaveCount(0)
  expect(sent(backend, 'content_delete')).toHaveLength(1)
})

test('an unfinished post survives a reload, and is published once even when the reply is lost', async ({
  context,
  page,
  backend,
}) => {
  await remember(context, XIAOMAN)
  await page.goto('/#/communityPublish')
  await button(page, '添加照片').click()
  await button(page, '青禾映相册').click()
  await top(page).locator('[role=checkbox]:enabled').first().click()
  await button(page, '下一步').click()
  await page.getByLabel('标题').fill('雨后')
  await page.getByLabel('正文').fill('一起淋了雨')
  await page.reload()
  await expect(page.getByLabel('正文')).toHaveValue('一起淋了雨')
  const otherTab = await context.newPage()
  await otherTab.goto('/#/communityIndex')
  await expect(cards(otherTab).first()).toBeVisible()

  backend.loseReply(call('POST', 'content_add'))
  await button(page, '发布').click()
  await button(page, '同意').click()
  await expect(toast(page, '发布成功')).toBeVisible()
  await expect(card(page, '雨后')).toHaveCount(1)
  expect(sent(backend, 'content_add')).toHaveLength(1)
  await lookAway(page)
  for (const reloads of [false, true]) {
    if (reloads) await otherTab.reload()
    await otherTab.evaluate(() => (location.hash = '/communityPublish'))
    await expect(otherTab.getByLabel('正文'), 'the post is no longer half-written').toHaveValue('')
    await otherTab.goBack()
    await expect(cards(otherTab).first()).toBeVisible()
  }

  await card(page, '雨后').click()
  await button(page, '修改').click()
  await expect(page.getByLabel('正文')).toHaveValue('一起淋了雨')
  await page.goBack()
  await expect(top(page).getByRole('heading', { name: '雨后' }), 'nothing was changed').toBeVisible()
  backend.loseReply(call('POST', 'content_delete'))
  await button(page, '删除').click()
  await button(page, '确定').click()
  await expect(toast(page, '删除成功')).toBeVisible()
  await expect(card(page, '雨后')).toHaveCount(0)
})

for (const [who, records] of Object.entries({ guest: {}, customer: XIAOMAN })) {
  test(`a ${who} searches, and finds the words again after a reload`, async ({ context, page, backend }) => {
    await remember(context, records)
    await page.goto('/#/communitySearch')
    const bar = page.getByRole('searchbox')
    await button(page, '青禾映').click()
    await expect(cards(page).first()).toBeVisible()
    await bar.fill('没有这个词')
    await page.getByRole('tab', { name: '最新' }).click()
    await readUntil(page, '已经到底啦~')
    await expect(cards(page)).toHaveCount(backend.chain.posts.length)

    await bar.press('Enter')
    await expect(page.getByText('啊呀，暂时没有找到相关内容')).toBeVisible()
    await page.reload()
    const history = page.getByRole('region', { name: '历史搜索' })
    await expect(history.getByRole('button')).toContainText(['没有这个词', '青禾映'])
    await history.getByRole('button', { name: '青禾映' }).click({ delay: 700 })
    await button(page, '删除没有这个词').click()
    await expect(history).not.toContainText('没有这个词')
    await button(page, '闺蜜').click()
    await button(page, '清空').click()
    await expect(button(page, '删除青禾映')).toHaveCount(0)
    await page.reload()
    await expect(history.getByRole('button')).toContainText(['闺蜜', '青禾映'])
  })
}

test('a post is shown as deleted only when the back end says so', async ({ context, page, backend }) => {
  await asCustomer(context)
  const show = (id: number | string) => page.goto(`/#/theCircleDetail?contentId=${id}`)
  for (const id of ['', 'abc', 99999]) {
    await show(id)
    await expect(top(page).getByText('你查看的vu内容已删除哦')).toBeVisible()
  }

  await show(postBy(backend, '加我领内部优惠').contentId)
  await expect(top(page).getByText('您查看的vu内容已违规哦')).toBeVisible()
  await expect(top(page).getByRole('button')).toHaveCount(0)
  await show(postBy(backend, '转让一张优惠券').contentId)
  await expect(top(page).getByRole('button')).toHaveText(['删除', '修改'])

  await page.route('**/content_detail*', route => route.abort())
  await show(postBy(backend, '丹丹一岁啦').contentId)
  await expect(button(page, '重新加载')).toBeVisible()
  await page.unrouteAll()
  await button(page, '重新加载').click()
  await button(page, /已下架/).click()
  await expect(toast(page, '此产品已下架')).toBeVisible()

  await show(postBy(backend, '九张都舍不得删').contentId)
  await button(page, /去拍同款/).click()
  await expect(page).toHaveURL(/prodDetail\/blue\/1009/)
  await show(postBy(backend, '外婆的第一张合影').contentId)
  await button(page, /去拍同款/).click()
  await expect(page).toHaveURL(/appName=family_app&path=%2FfamilyReserve.*&query=id%3D3001%26from%3Dvu$/)

  backend.answer('GET /zeva_content_community/content/content_community/content_detail', () => null)
  await show(postBy(backend, '我们领证啦').contentId)
  await expect(top(page).getByText('你查看的vu内容已删除哦')).toBeVisible()
})

test('a post that is opened from the feed keeps its text in place on a slow network', async ({
  context,
  page,
}) => {
  await page.clock.install()
  await remember(context, XIAOMAN)
  await page.goto('/#/communityIndex')
  const cover = card(page, '认识十二年').locator('img').first()
  await expect(cover).toBeVisible()
  // the photo in the size of the screen
  await page.route(/\/w\/1200/, () => {})
  await cover.click()
  const photos = top(page).locator('.photos')
  await expect(photos).toBeVisible()
  const { height } = (await photos.boundingBox())!
  await page.clock.runFor(4000)
  expect((await photos.boundingBox())!.height).toBe(height)
})

test('a post that its author has deleted meanwhile disappears from the feed', async ({
  context,
  page,
  backend,
}) => {
  await remember(context, XIAOMAN)
  await page.goto('/#/communityIndex')
  await expect(card(page, '丹丹一岁啦')).toBeVisible()
  backend.chain.posts = backend.chain.posts.filter(({ title }) => title !== '丹丹一岁啦')
  await card(page, '丹丹一岁啦').click()
  await expect(top(page).getByText('你查看的vu内容已删除哦')).toBeVisible()
  await page.goBack()
  await expect(cards(page).first()).toBeVisible()
  await expect(card(page, '丹丹一岁啦')).toHaveCount(0)
})

test('a guest who opens the page with their posts logs in and returns to it', async ({ backend, page }) => {
  await page.goto('/#/theCircleMy')
  await logIn(page)
  await expect(top(page).getByRole('heading', { name: '林小满' })).toBeVisible()
  await expect(cards(page)).toHaveCount(3)

  // the session ends: going back from the login opens the page, not another login
  backend.chain.sessions.clear()
  await cards(page).first().getByRole('button', { name: /^喜欢/ }).click()
  await expect(page).toHaveTitle('登录注册')
  await page.goBack()
  await page.waitForLoadState('networkidle')
  await expect(cards(page)).toHaveCount(3)
  await expect(page).not.toHaveTitle('登录注册')
})

test('a customer whose login gets no answer at first finds the photos all the same', async ({
  context,
  page,
  backend,
}) => {
  await remember(context, XIAOMAN)
  // the app's try and the page's, each on both gateways
  for (let i = 0; i < 4; i++) backend.loseReply('GET /appointment_platform/user/user/detail')
  await page.goto('/#/communityPhoto')
  await expect(button(page, '第1张照片').first()).toBeVisible()
})

test('without any photo the picker offers no next step', async ({ context, page, backend }) => {
  await remember(context, XIAOMAN)
  backend.answer(call('GET', 'photo_album_list'), () => ({ list: [], total: 0 }))
  await page.goto('/#/communityPhoto')
  await expect(page.getByText('暂无照片')).toBeVisible()
  await expect(button(page, '取消')).toBeVisible()
  await expect(button(page, '下一步')).toBeHidden()
})
