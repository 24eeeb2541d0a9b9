import type { Page } from '@playwright/test'
import { loginBySms } from './accountSteps'
import { asCustomer, expect, HANGZHOU, open, readToast, remember, tapTwice, test } from './fixtures'
import { button, seeded, sent } from './photoSteps'

test('only the named friend can open and save a shared photo', async ({
  page,
  context,
  browser,
  backend,
}) => {
  async function phoneOf(userId?: number) {
    const other = await browser.newContext({ baseURL: backend.url })
    await remember(other, { storageCity: HANGZHOU, ...(userId && { login_token: `account-${userId}` }) })
    return other.newPage()
  }
  const photosOn = (page: Page) => page.getByRole('img', { name: '共享的照片', includeHidden: true })
  const { orderNo: orderNum, photos } = seeded(backend, 'nothing to ask, many photos')
  await asCustomer(context)
  await context.grantPermissions(['clipboard-read', 'clipboard-write'])
  await context.addInitScript('delete Navigator.prototype.share')
  await page.clock.install()

  // old links have a photo's position in place of its id
  await open(page, `/album/share/${orderNum}/2`)
  await page.getByRole('textbox', { name: '好友1' }).fill('13800000002')
  await button(page, '发起共享').click()
  await button(page, '取消').click()

  // after a reload, the photo can have another place in the list
  await open(page, `/order/preview/${orderNum}?photoId=${photos[2].photoId}&photoIndex=1&from=album`)
  await button(page, '分享好友').click()
  await expect(page.getByRole('dialog')).toContainText('共享这张照片')
  await button(page, '普通共享').click()
  await readToast(page, '链接已复制')
  await button(page, '指定共享').click()
  await page.getByRole('textbox', { name: '好友1' }).fill('13800000002')
  await button(page, '添加好友').click()
  await page.getByRole('textbox', { name: '好友2' }).fill('12345')
  await button(page, '发起共享').click()
  await readToast(page, '请输入正确手机号')
  await button(page, '删除好友2').click()
  await tapTwice(button(page, '发起共享'))
  await button(page, '确认').click()
  await readToast(page, '链接已复制')
  const third = [expect.objectContaining({ photoId: photos[2].photoId })]
  const all = photos.map(({ photoId }) => expect.objectContaining({ photoId }))
  expect(sent(backend, '/create_share_record')).toEqual([
    { orderNum, photos: all, shareType: 'appoint', whitePhones: ['13800000002'] },
    { orderNum, photos: third, shareType: 'normal' },
    { orderNum, photos: third, shareType: 'appoint', whitePhones: ['13800000002'] },
  ])
  const link = await page.evaluate(() => navigator.clipboard.readText())

  await page.goto(link)
  await button(page, '保存至我的青禾映相册').click()
  await readToast(page, '自己分享的照片不能保存')
  await page.goto(`${link}0`)
  await readToast(page, '共享的照片不存在')
  await expect(page.getByText('照片仅指定用户可见')).toBeHidden()

  const stranger = await phoneOf(3)
  await stranger.goto(link)
  await expect(stranger.getByText('啊哦~照片仅指定用户可见哦！')).toBeVisible()
  await expect(photosOn(stranger)).toHaveCount(0)
  await stranger.goto(`/#/order/preview/${orderNum}`)
  await expect(button(stranger, '重新加载')).toBeVisible()
  await stranger.context().close()

  const friend = await phoneOf()
  await friend.clock.install()
  await friend.goto(link)
  await button(friend, '登录查看照片').click()
  await loginBySms(friend, '13800000002')
  await expect(photosOn(friend)).toHaveCount(1)
  await tapTwice(button(friend, '保存至我的青禾映相册'))
  await expect(friend.getByText('1张照片已经保存至你的青禾映账号')).toBeVisible()
  expect(sent(backend, '/save_share_photos')).toHaveLength(1)
  await friend.goto(link)
  await button(friend, '查看我的相册').click()
  await expect(friend.getByRole('article')).toContainText('好友共享')
  await button(friend, '第1张照片').click()
  await expect(friend.getByRole('img', { name: '照片' })).toHaveAttribute('src', new RegExp(photos[2].path))
  await friend.goBack()
  backend.loseReply('POST /appointment_platform/user/photo_album/delete_share_photo')
  await button(friend, '删除').click()
  await button(friend, '确认').click()
  await expect(friend.getByText('暂无相册')).toBeVisible()
  await friend.context().close()
})

test('a visitor swipes through shared photos, and has to log in to save them', async ({ page, backend }) => {
  await open(page, `/album/receive/${backend.chain.shares[0].id}`)
  const top = page.getByRole('img', { name: '共享的照片' })
  const { photos } = seeded(backend, "a friend's, shared")
  await page.getByRole('group', { name: '1 / 2' }).hover()
  await page.mouse.wheel(400, 0)
  await expect(top).toHaveAttribute('src', new RegExp(photos[1].path))
  await expect(page.getByRole('group', { name: '2 / 2' })).toBeInViewport()
  await page.mouse.down()
  await page.mouse.move(330, 400, { steps: 4 })
  await page.mouse.up()
  await expect.poll(() => top.getAttribute('src')).toContain(photos[0].path)

  await button(page, '保存至我的青禾映相册').click()
  await expect(page).toHaveURL(/welcome/)
  expect(sent(backend, '/save_share_photos')).toEqual([])
})
