import { PASSWORD } from '../backend/data/customers'
import { orderBy } from '../backend/data/orderSeed'
import { button, sentTo, shown } from './accountSteps'
import { expect, readToast, remember, test } from './fixtures'
import { asMember } from './members'

const USER = '/appointment_platform/user'

test('a member sees news one at a time, in order, and only once', async ({ backend, context, page }) => {
  await asMember(context, '苏禾')
  const level = page.getByRole('dialog', { name: '等级提升' })
  const medals = page.getByRole('dialog', { name: '恭喜你领取新徽章' })
  const dot = page.getByRole('img', { name: '有更新' })

  await page.goto('/#/home/profile')
  await expect(level.getByAltText('恭喜你成为圈内人')).toBeVisible()
  await expect(dot).toBeVisible()
  await expect(page.getByRole('dialog')).toHaveCount(1)

  // closed pop-ups stay closed, even if the back end was not told
  backend.failOnce(`POST ${USER}/user_member/alert_check`)
  await button(page, '关闭').click()
  await expect(medals.getByRole('listitem')).toHaveText(['我愿意', '走马上任'])
  await page.keyboard.press('Escape')
  await expect(dot).toBeHidden()
  await expect(page.getByRole('dialog')).toHaveCount(0)
  expect(sentTo(backend, 'showList')).toHaveLength(1)

  await button(page, '首页').click()
  await button(page, '我的').click()
  await level.getByRole('button', { name: '关闭' }).click()
  await expect.poll(() => sentTo(backend, 'alert_check')).toHaveLength(2)

  await button(page, '首页').click()
  await button(page, '我的').click()
  await expect.poll(() => sentTo(backend, 'showList')).toHaveLength(3)
  await button(page, '圈内人').click()
  await expect(shown(page).getByText('下一等级：艺术家')).toBeVisible()
  await expect.poll(() => backend.events.filter(({ event }) => event === 'upgradepopupView')).toHaveLength(2)
})

test('while the app still logs in, it does not tell customers that they have nothing', async ({
  backend,
  context,
  page,
}) => {
  await asMember(context, '林小满')
  const login = backend.hold('GET /user_auth/login/token')
  await page.goto('/#/home/profile')
  await login.arrived
  await expect(button(page, /优惠券/)).toHaveText(/^\s*–/)
  await expect(button(page, /登录中/)).toBeVisible()
  login.release()
  await expect(button(page, /优惠券/)).toHaveText(/^\s*6张/)
})

test('the products on the own tab stay in place while the photos load', async ({
  backend,
  context,
  page,
}) => {
  await asMember(context, '林小满')
  await page.goto('/#/home/profile')
  const photo = button(page, '查看相册').first()
  await expect(photo).toBeVisible()
  const photos = backend.hold('GET /appointment_platform/user/photo_album/list')
  await page.reload()
  await photos.arrived
  const products = page.getByRole('region', { name: '猜你喜欢' })
  const before = await products.boundingBox()
  photos.release()
  await expect(photo).toBeVisible()
  expect(await products.boundingBox()).toEqual(before)
})

test('wide photos are sharp in their upright tiles', async ({ backend, context, page }) => {
  // drawings always are
  backend.pictures.asFiles = true
  const [newest] = orderBy(backend.chain, 'finished, family line').photos
  newest.path = newest.path.replace('portrait', 'wide')
  await asMember(context, '林小满')
  await page.goto('/#/home/profile')
  const photos = button(page, '查看相册').locator('img')
  const sharpness = () =>
    photos.evaluateAll((images: HTMLImageElement[]) =>
      images.map(({ naturalHeight, height }) => naturalHeight > height * devicePixelRatio),
    )
  await expect.poll(sharpness).toEqual([true, true])
})

test('a long drag turns the member card, and the selected figure survives a reload', async ({
  context,
  page,
}) => {
  await asMember(context, '林小满')
  await page.goto('/#/home/profile')
  await expect(button(page, '还需3562成长值或2次消费升级至圈内人')).toBeVisible()

  async function dragLeft(pixels: number, y = 140) {
    await page.mouse.move(150, y)
    await page.mouse.down()
    await page.mouse.move(150 - pixels, y, { steps: 5 })
    await page.mouse.up()
  }
  await dragLeft(60)
  await expect(button(page, '查看爱好者')).toHaveAttribute('aria-current', 'true')
  await expect(page.getByRole('dialog')).toHaveCount(0)
  await dragLeft(100)
  const advice = button(page, '还需3562成长值或2次消费升级至此等级')
  await expect.poll(async () => (await advice.boundingBox())!.x).toBe(20)
  // a tap whose finger slips
  await dragLeft(10, (await advice.boundingBox())!.y + 10)
  await expect(page.getByRole('dialog', { name: '升级为圈内人' })).toContainText('1438/5000')
  await button(page, '我知道了').click()

  await button(page, '查看爱好者').click()
  await button(page, '我的形象').click()
  await button(page, '换个形象').click()
  await page.reload()
  await expect(page.locator('img[src$="v2_girl_2.png"]')).toBeVisible()
})

test('a member of the top level claims the gift and sees its code', async ({ backend, context, page }) => {
  await page.clock.install()
  await asMember(context, '沈阿姨')
  await page.goto('/#/home/profile')
  await expect(page.getByText('领奖品')).toBeVisible()

  backend.failOnce(`POST ${USER}/user_member/receive_welfare_retail`)
  await button(page, /艺术家礼/).click()
  await button(page, '立即领取').click()
  await readToast(page, '服务繁忙')
  await expect(page.getByRole('dialog')).toHaveCount(0)

  await button(page, /艺术家礼/).click()
  await button(page, '立即领取').dblclick()
  await page.getByRole('dialog', { name: '领取成功' }).getByRole('button', { name: '查看提货码' }).click()
  await expect(shown(page)).toContainText('QHA8')
  await expect(shown(page)).toContainText('六寸')
  expect(sentTo(backend, 'receive_welfare_retail')).toHaveLength(2)

  await page.goBack()
  await button(page, /艺术家礼/).click()
  await button(page, '查看提货码').click()
  await expect(shown(page)).toContainText('QHA8')
  await page.reload()
  await expect(shown(page)).toContainText('QHA8')
})

test('a second customer on the same phone sees no data of the first one', async ({ context, page }) => {
  await page.clock.install()
  await remember(context, { login_token: 'account-1', 'READ-COUPON-NUM': 1 })
  await page.goto('/#/home/profile')
  await expect(page.getByRole('region', { name: '我的相册' })).toBeVisible()
  await expect(page.getByRole('img', { name: '有更新' })).toBeVisible()
  await button(page, '查看艺术家').click()

  await page.getByRole('navigation', { name: '常用工具' }).getByRole('button', { name: '更多' }).click()
  await button(page, '设置').click()
  await button(page, '退出登录').click()
  await readToast(page, '退出成功')
  await button(page, '我的').click()
  const account = page.getByRole('navigation', { name: '我的账户' }).getByRole('button')
  const noData = [/^\s*0张\s*优惠券/, /^\s*0\s*纪念值/, /^\s*0\s*勋章/, /^\s*0\s*礼品卡/]
  await expect(account).toHaveText(noData)

  await button(page, /登录\/注册/).click()
  await button(page, /密码登录/).click()
  await shown(page).getByPlaceholder('请输入手机号码').fill('13800000002')
  await shown(page).getByPlaceholder(/密码/).fill(PASSWORD)
  await shown(page)
    .getByRole('checkbox', { name: /已阅读并同意/ })
    .check()
  await button(page, '登录').click()
  await page.getByRole('button', { name: '点击完成验证' }).click()
  await readToast(page, '登录成功')

  await expect(page.getByRole('heading', { name: 'Hi，陈大川' })).toBeVisible()
  await expect(button(page, '查看新鲜人')).toHaveAttribute('aria-current', 'true')
  await expect(account).toHaveText(noData)
  await expect(page.getByRole('region', { name: '我的相册' })).toBeHidden()
  expect(await page.evaluate(() => localStorage.getItem('READ-COUPON-NUM'))).toBeNull()

  // he has not set a birthday
  await button(page, '生日礼').click()
  await expect(page).toHaveTitle('个人信息')
})
