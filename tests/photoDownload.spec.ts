import type { Locator, Page } from '@playwright/test'
import { range } from 'es-toolkit'
import sharp from 'sharp'
import { advance, nextStep } from '../backend/data/studioWork'
import { HOUR } from '../backend/data/times'
import { follow } from './accountSteps'
import { asCustomer, expect, lookAway, open, readToast, tapTwice, test } from './fixtures'
import { button, downloaded, openShareSheet, seeded, sent } from './photoSteps'

const ORDER = '/appointment_platform/order/order'
const SERVICE_DONE = 'POST /appointment_platform/order_sales_sku/order_sales_sku/set_service_completed'

test.beforeEach(async ({ context, page }) => {
  await asCustomer(context)
  await page.clock.install()
})

const tick = (page: Page, name: string) => page.getByRole('radio', { name, exact: true }).click()
const reasonBeside = (retry: Locator) => retry.locator('..')

test('a customer rates the shoot, then opens and saves a photo', async ({ page, backend }) => {
  const order = backend.chain.orders.find(({ userId, status }) => userId === 1 && status === 'wait_shooting')!
  while (nextStep(order)) advance(backend.chain, order)
  await open(page, `/photoForDownloadOld/${order.orderNo}`)

  const submit = button(page, '提 交')
  await submit.click()
  await readToast(page, '请完成评分哦')
  await expect(page.getByRole('progressbar', { name: '加载中' }), 'nothing is loading').toHaveCount(0)
  await tick(page, '5星')
  await tick(page, '确认')
  await tick(page, '已参与')
  backend.failOnce('POST /appointment_platform/question/nps/create_nps', { hangUp: true })
  await submit.click()
  await readToast(page, '网络异常，请切换网络后重试～')
  await expect(button(page, '定制海报')).toBeHidden()

  await tapTwice(submit)
  await expect(button(page, '定制海报')).toBeVisible()
  const rating = expect.objectContaining({
    orderNum: order.orderNo,
    npsAll: 10,
    retoucherResponse: 0,
    isShare: 1,
  })
  expect(sent(backend, '/create_nps')).toEqual([rating, rating])

  await button(page.getByRole('group', { name: /^1 \// }), '下载').click()
  const sheet = await openShareSheet(page)
  await tapTwice(button(page, '保存照片'))
  await expect.poll(() => backend.events.filter(({ event }) => event === 'save_img_click')).toHaveLength(1)
  const [file, ...others] = await sheet.taken()
  expect(await sharp(file).metadata()).toMatchObject({ format: 'jpeg', width: 900, height: 1200 })
  expect(others).toEqual([])

  await page.goBack()
  await expect.poll(() => sent(backend, '/order/photo')).toHaveLength(2)
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await follow(page, '/home/orderList')
  await expect(page.getByRole('article').filter({ hasText: order.orderNo })).toContainText('已完成')
})

test('a photo can be saved in a web view, on a phone and on a computer', async ({ page, backend }) => {
  const { orderNo: orderNum, photos } = seeded(backend, 'nothing to ask, many photos')
  const save = button(page, '保存照片')
  const byLongPress = page.getByRole('dialog', { name: '照片' })
  const seePhoto = async () => {
    await expect(byLongPress).toContainText('长按保存图片')
    await expect(byLongPress.getByRole('img').first()).toHaveAttribute('src', new RegExp(photos[0].path))
    await button(byLongPress, '关闭').click()
    await expect(page.getByRole('dialog')).toHaveCount(0)
  }
  await open(page, `/order/preview/${orderNum}`)

  // in the web view of another app, where the photo fails at first
  await page.route(`**${photos[0].path}`, route => route.abort())
  await save.click()
  await expect(byLongPress).toContainText('图片加载失败')
  await page.unrouteAll()
  await seePhoto()

  // the photo loaded too slowly, so the browser needs another tap
  const late = await openShareSheet(page, 'NotAllowedError')
  await save.click()
  await button(page.getByRole('dialog'), '保存照片').click()
  await expect.poll(late.taken).toHaveLength(1)
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await openShareSheet(page, 'NotAllowedError', 'NotAllowedError')
  await save.click()
  await button(page.getByRole('dialog'), '保存照片').click()
  await seePhoto()

  // a download that stands still blocks no other
  const isSaving = page.getByText('正在保存')
  await page.route(`**${photos[0].path}`, () => {})
  await save.click()
  await expect(isSaving).toBeVisible()
  await page.clock.fastForward(120_000)
  await readToast(page, '保存失败，请重试')
  await save.click()
  await expect(isSaving).toBeVisible()
  await follow(page, '/album')
  await expect(save).toBeHidden()
  await page.goBack()
  await page.unrouteAll()

  const sheet = await openShareSheet(page, 'AbortError')
  await save.click()
  expect(await sheet.taken()).toEqual([])
  await save.click()
  await expect.poll(sheet.taken).toHaveLength(1)

  await page.evaluate(() => Object.defineProperty(navigator, 'userAgent', { value: 'Windows' }))
  // the stored copy of a picture that was shown can lack the CDN's CORS headers
  await page.route(`**${photos[0].path}`, route => route.abort(), { times: 1 })
  const file = await downloaded(page, () => save.click())
  expect((await sharp(file).metadata()).format).toBe('jpeg')
  await expect(page.getByRole('status')).toBeHidden()

  // a photo that was only shown for a long press counts neither as saved nor as failed
  const saved = () =>
    backend.events.flatMap(({ event, properties }) =>
      event === 'save_img_click' ? [properties.is_success] : [],
    )
  await expect.poll(saved).toEqual([true, false, true, true])
})

test('of many photos, only those near the current one are drawn', async ({ page, backend }) => {
  const order = seeded(backend, 'nothing to ask, many photos')
  order.photos = range(40).map(at => ({ ...order.photos[0], photoId: 9000 + at }))
  const photos = page.getByRole('img', { name: '照片' })
  const photo = (place: number) => page.getByRole('group', { name: `${place} / 40` }).getByRole('img')
  const scrollTo = (share: number) =>
    page.locator('.track').evaluate((track, at) => {
      track.scrollTo({ left: at * (track.scrollWidth - track.clientWidth), behavior: 'instant' })
    }, share)

  await open(page, `/order/preview/${order.orderNo}?photoIndex=30`)
  await expect(photo(31)).toBeInViewport()
  // Safari cannot scroll to slides without a height
  const heights = page.locator('.slide').evaluateAll(slides => slides.map(slide => slide.clientHeight))
  expect(Math.min(...(await heights))).toBeGreaterThan(0)
  for (const [share, place] of [
    [1, 40],
    [0, 1],
    [0.51, 21],
  ]) {
    await scrollTo(share)
    await expect(photo(place)).toBeInViewport()
    await expect(page.getByText(`${place} / 40`, { exact: true })).toBeVisible()
    expect(await photos.count()).toBeLessThan(15)
  }
})

test('who has rated on another phone, or comes back to a page that got stuck, sees the photos', async ({
  page,
  backend,
}) => {
  const order = seeded(backend, 'not rated')
  const address = `/photoForDownload/${order.orderNo}`
  const photo = page.getByRole('img', { name: '成片' }).first()
  await open(page, address)
  for (const name of ['5星', '确认', '已参与']) await tick(page, name)
  Object.assign(order, { rated: true, serviceConfirmed: true })
  backend.failOnce('POST /appointment_platform/question/nps/create_nps', { message: '已经评价过了' })
  await button(page, '提 交').click()
  await readToast(page, '已经评价过了')
  await expect(photo).toBeVisible()

  const stuck = backend.hold(`GET ${ORDER}/photo`)
  await follow(page, '/album')
  await follow(page, address)
  await stuck.arrived
  await page.goBack()
  await follow(page, address)
  await expect(photo).toBeVisible()
  stuck.release()
})

test('the photo that was tapped opens, even if the album arrives late and leaves out a retaken one', async ({
  page,
  backend,
}) => {
  const order = seeded(backend, 'no posters, one retaken')
  order.photos.reverse()
  order.reserveTime = '2099-01-01 10:00:00'
  const album = backend.hold('GET /appointment_platform/user/photo_album/list')
  await open(page, '/home/profile')
  await album.arrived
  await follow(page, `/photoForDownload/${order.orderNo}`)
  await expect(page.getByText('此产品已重拍')).toBeVisible()
  const arrived = page.waitForResponse(/photo_album\/list/)
  album.release()
  await (await arrived).finished()
  const download = button(page.getByRole('group', { name: /^2 \// }), '下载')
  const { y } = (await download.boundingBox())!
  await download.scrollIntoViewIfNeeded()
  // only the first photo has a poster
  await expect(button(page, '定制海报')).toBeHidden()
  expect((await download.boundingBox())!.y).toBe(y)
  await download.click()
  await expect(page.getByRole('img', { name: '照片' })).toHaveAttribute(
    'src',
    new RegExp(order.photos[1].path),
  )
})

test('the download page with other ratings, unconfirmed services, retaken photos and marketing', async ({
  page,
  backend,
}) => {
  const addressOf = (label: string) => `/photoForDownload/${seeded(backend, label).orderNo}`
  const photo = page.getByRole('img', { name: '成片' }).first()

  await open(page, addressOf('short form'))
  await tick(page, '确认服务已完成')
  await button(page, '提 交').click()
  await readToast(page, '请填写完成后再提交～')
  await expect.poll(() => sent(backend, '/order/photo')).toHaveLength(1)
  await expect(photo).toBeHidden()
  await tick(page, '未参与')
  backend.failOnce(`POST ${ORDER}/confirm_service_completed`, { message: '稍后再试' })
  await button(page, '提 交').click()
  await readToast(page, '稍后再试')
  await expect(photo).toBeVisible()

  await follow(page, addressOf('rated, service open'))
  backend.failOnce(SERVICE_DONE, { message: '稍后再试' })
  await button(page, '确认').click()
  await readToast(page, '稍后再试')
  await button(page, '重新加载').click()
  await button(page, '确认').click()
  await expect(photo).toBeVisible()

  await follow(page, addressOf('not rated'))
  await tick(page, '5星')
  await page.keyboard.press('Escape')
  await expect(page).toHaveURL(new RegExp(addressOf('rated, service open')))

  await follow(page, addressOf('couple, with news'))
  await expect(page.getByRole('dialog')).toContainText('获得情侣限定会员')

  await follow(page, addressOf('no posters, one retaken'))
  await expect(page.getByRole('group', { name: '1 / 2' }).getByText('小二寸')).toBeVisible()
  await expect(button(page, '定制海报')).toBeHidden()
  await page.getByText('此产品已重拍').dispatchEvent('click')
  await button(page, '定制海报').click()
  await readToast(page, '此产品已重拍, 无法生成海报!')

  // the back end sends null when no rule applies
  backend.answer(`GET ${ORDER}/order_hit_gray_rule_detail`, () => null)
  await follow(page, addressOf('nothing to ask, many photos'))
  await expect(button(page, '邀好友')).toBeVisible()
  await expect(page.getByRole('img', { name: '送冲印' })).toBeVisible()

  await follow(page, addressOf("a friend's, shared"))
  await readToast(page, '没有找到这个订单')
  await expect(reasonBeside(button(page, '重新加载'))).toContainText('没有找到这个订单')
  await expect(button(page, '取照片')).toBeHidden()

  await follow(page, `${addressOf('gold line')}/true`)
  await button(page, '取片门店').click()
  await page.waitForURL(/wxUrlScheme/)
  const link = new URLSearchParams(page.url().split('wxUrlScheme?')[1])
  expect(link.get('query')).toMatch(/^takePictureOrderNum=QP\d+&x_stream_id=.+/)
  expect(link.get('path')).toBe(`pages/take-info-detail/index?${link.get('query')}`)
})

test('without photos, the customer reads the reason and is not asked for a rating', async ({
  page,
  backend,
}) => {
  const order = seeded(backend, 'viewing online')
  const { photos } = order
  await open(page, `/order/preview/${order.orderNo}`)
  await readToast(page, '照片还没有完成')
  await expect(reasonBeside(button(page, '重新加载'))).toContainText('照片还没有完成')

  await follow(page, `/photoForDownload/${order.orderNo}`)
  await expect(page.getByText('照片还没有准备好')).toBeVisible()
  expect(sent(backend, '/nps/status')).toEqual([])

  Object.assign(order, { status: 'finished', photos: [] })
  await page.reload()
  await expect(page.getByText('照片正在路上')).toBeVisible()
  await expect(page.getByRole('dialog')).toHaveCount(0)
  Object.assign(order, { rated: true, serviceConfirmed: true, photos })
  await page.reload()
  await expect(page.getByRole('img', { name: '成片' }).first()).toBeVisible()
})

test('new photos are in the album, and can be cropped, without a restart of the app', async ({
  page,
  backend,
}) => {
  const finish = (label: string, day: string) =>
    Object.assign(seeded(backend, label), { status: 'finished', reserveTime: `${day} 10:00:00` })
  const newest = page.locator('.page:not([inert])').getByRole('article').first()
  await open(page, '/home/profile')
  await expect(button(page, '查看相册').first()).toBeVisible()
  finish('viewing online', '2099-01-01')
  await follow(page, '/cutPhoto/selectPhoto')
  await expect(newest).toContainText('2099-01-01')

  await follow(page, '/album')
  await expect(newest).toContainText('2099-01-01')
  finish('viewing booked, trial group', '2099-02-01')
  await lookAway(page, 9 * HOUR)
  await expect(newest).toContainText('2099-02-01')
})

test('the album loads by pages, asks for a rating before it opens an own photo, and is cleared on logout', async ({
  page,
  backend,
}) => {
  const entryOf = (label: string) =>
    page.getByRole('article', { name: seeded(backend, label).reserveTime.slice(0, 10) })
  const openPhotoOf = (label: string) => button(entryOf(label), '第1张照片').click()
  const scrollDown = () => page.getByRole('main').evaluate(area => area.scrollTo(0, area.scrollHeight))

  await open(page, '/album')
  await expect(page.getByRole('article')).toHaveCount(10)
  backend.failOnce('GET /appointment_platform/user/photo_album/list', { message: '稍后再试' })
  await scrollDown()
  await readToast(page, '稍后再试')
  await button(page, '加载失败').click()
  await expect(async () => {
    await scrollDown()
    await expect(page.getByText('没有更多了~')).toBeVisible({ timeout: 500 })
  }).toPass()
  const own = backend.chain.orders.filter(
    order => order.userId === 1 && order.status === 'finished' && order.photos[0],
  )
  await expect(page.getByRole('article')).toHaveCount(own.length + 1)
  await expect(page.getByRole('article').last()).toContainText('好友共享')

  await openPhotoOf('not rated')
  await tick(page, '5星')
  await page.keyboard.press('Escape')
  await openPhotoOf('not rated, viewed online')
  await expect(page.getByRole('radio', { name: '5星' })).not.toBeChecked()
  await page.keyboard.press('Escape')

  await openPhotoOf('family, not confirmed')
  await button(page, '确认服务已完成').click()
  await expect(button(page, '分享秀')).toBeVisible()
  expect(seeded(backend, 'family, not confirmed').serviceConfirmed).toBe(true)
  await page.goBack()

  await openPhotoOf('short form without its sheet')
  backend.failOnce(SERVICE_DONE, { message: '稍后再试' })
  await button(page, '确认').click()
  await readToast(page, '稍后再试')
  await expect(button(page, '保存照片')).toBeVisible()

  const stored = () => page.evaluate(() => JSON.stringify(localStorage))
  await expect.poll(stored).toContain('/upload/scene/')
  await follow(page, '/setting')
  await page.getByRole('button', { name: /退出/ }).click()
  await expect.poll(stored).not.toContain('/upload/scene/')
})
