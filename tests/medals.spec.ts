import sharp from 'sharp'
import { button, shown } from './accountSteps'
import { expect, readToast, test } from './fixtures'
import { asMember, loseConnection } from './members'
import { fileIn } from './photoSteps'

test('a member makes a poster with a medal and their avatar', async ({ backend, context, page }) => {
  await page.clock.install()
  await asMember(context, '林小满')
  // colours that appear nowhere else on the poster
  const paint = (path: string, fill: string) =>
    page.route(path, route =>
      route.fulfill({
        contentType: 'image/svg+xml',
        body: `<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"><path d="M0 0h9v9H0z" fill="${fill}"/></svg>`,
      }),
    )
  await paint('**/pictures/avatar/**', '#00f')
  await paint('**/pictures/medal/green/**', '#0f0')

  loseConnection(backend, 'GET /appointment_platform/user/medal/list')
  await page.goto('/#/medal/list')
  await button(page, '重新加载').click()
  await button(page, '已点亮 初次见面').click()
  await expect(page.getByText('已完成2次拍摄')).toBeVisible()
  await button(page, '炫耀一下').click()

  await button(page, '保存至相册').click()
  const poster = sharp(await fileIn(page.getByRole('dialog', { name: '照片' }).getByRole('img')))
  expect((await poster.metadata()).format).toBe('png')
  const pixels = await poster.ensureAlpha().raw().toBuffer()
  const shareOf = (colour: number) =>
    new Uint32Array(new Uint8Array(pixels).buffer).filter(pixel => pixel === colour).length /
    (pixels.length / 4)
  expect(shareOf(0xff00ff00), 'the medal').toBeGreaterThan(0.15)
  expect(shareOf(0xffff0000), 'the avatar').toBeGreaterThan(0.01)
})

test('medals open by address, and link to the page where they can be earned', async ({ context, page }) => {
  await page.clock.install()
  await asMember(context, '林小满')
  await page.goto('/#/medal/detail/composite/0/999')
  await readToast(page, '没有找到这枚勋章')

  await page.goto('/#/medal/detail/ladder/10/13')
  await expect(shown(page).getByText('8折折扣券*1')).toBeVisible()
  await expect(button(page, '去获得')).toBeHidden()
  await button(page, '查看优惠券').click()
  await readToast(page, '暂未获得奖励')

  await page.goto('/#/medal/detail/composite/20/21')
  await expect(shown(page).getByText('1/5')).toBeVisible()
  await expect(button(page, '暂未获得')).toBeDisabled()
  await button(page, '未点亮 我愿意').click()
  await button(page, '去获得').click()
  await expect(page).toHaveURL(/prodDetail\/blue\/1003\/1003/)
})

test('a guest has to log in for the poster, unless the link does it', async ({ backend, page }) => {
  await page.clock.install()
  await page.goto('/#/medal/share')
  await expect(page).toHaveTitle('登录注册')
  backend.chain.sessions.set('from-a-link', 8)
  // the picture's download stands still
  const picture = page.waitForRequest('**/pictures/medal/rose/**')
  await page.route('**/pictures/medal/rose/**', () => {})
  await page.goto('/#/medal/share?x_stream_id=from-a-link')
  await picture
  await page.clock.fastForward(2 * 60_000)

  // an error, instead of a poster without some medals
  await expect(page.getByText('海报没能生成')).toBeVisible()
  await expect(button(page, '保存至相册')).toBeDisabled()
  await page.unrouteAll()
  await button(page, '重新加载').click()
  await expect(page.getByAltText('勋章海报')).toBeVisible()

  // a link does not replace the logged-in customer
  backend.chain.sessions.set('from-another', 2)
  await page.goto('about:blank')
  await page.goto('/#/medal/share?x_stream_id=from-another')
  await expect(page.getByAltText('勋章海报')).toBeVisible()
  const tokens = backend.requests.map(({ headers }) => headers['x-stream-id'])
  expect(tokens).not.toContain('from-another')
})
