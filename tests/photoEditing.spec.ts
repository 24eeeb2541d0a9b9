import sharp from 'sharp'
import { asCustomer, expect, lookAway, open, readToast, test } from './fixtures'
import { button, distance, downloaded, fileIn, openShareSheet, seeded } from './photoSteps'

test.beforeEach(({ context }) => asCustomer(context))

test('a customer makes a poster with a custom slogan', async ({ page, backend, request }) => {
  const { orderNo: orderNum, photos } = seeded(backend, 'nothing to ask, many photos')
  const overlay = page.getByRole('dialog', { name: '海报' })
  async function saved() {
    await button(page, '保存').click()
    const file = await fileIn(overlay.getByRole('img'))
    await page.evaluate(() => history.back())
    await expect(overlay).toBeHidden()
    return file
  }
  async function write(slogan: string) {
    await page.getByRole('button', { name: /^编辑文字/ }).click()
    await page.getByRole('textbox').fill(slogan)
    await button(page, '确定').click()
  }
  const part = (file: Buffer, left: number, top: number, width: number, height: number) =>
    sharp(file).extract({ left, top, width, height }).toBuffer()
  const darkest = async (file: Buffer) => (await sharp(file).stats()).channels[0].min

  await page.clock.install()
  // a download that stands still
  await page.route(/poster\/instant/, () => {})
  await open(page, `/photoForDownload/${orderNum}`)
  await button(page, '定制海报').click()
  await write('Best day of the year')
  await page.evaluate(() => history.back())
  await button(page, '继续编辑').click()
  const poster = await saved()
  expect(await sharp(poster).metadata()).toMatchObject({ format: 'png', width: 750, height: 1120 })
  const photo = await (await request.get(`/pictures${photos[0].path}`)).body()
  expect(await distance(await part(poster, 75, 80, 600, 800), photo)).toBeLessThan(4)
  // only this slogan has a second row
  expect(await darkest(await part(poster, 200, 980, 350, 40))).toBeLessThan(100)
  await write('')
  expect(await darkest(await part(await saved(), 200, 920, 350, 100))).toBeGreaterThan(200)

  await page.getByRole('radio', { name: '模板 2' }).click()
  await page.clock.fastForward(20_000)
  await readToast(page, '抱歉，网络错误')
  await page.unrouteAll()
  await button(page, '保存').click()
  await expect(overlay).toBeHidden()
  await readToast(page, '抱歉，网络错误')
  expect((await sharp(await saved()).stats()).isOpaque).toBe(true)

  // in the shell, a button saves the same picture to the album
  await page.evaluate(`window.$h5plus = {
    launchView: { run: async () => resolveCheckPermission(true) },
    saveToAlbum: async picture => (window.album = picture),
  }`)
  await button(page, '保存').click()
  await button(page, '下载照片').click()
  await readToast(page, '保存成功')
  expect(await page.evaluate('album')).toBe(await overlay.getByRole('img').getAttribute('src'))
  await page.evaluate('delete window.$h5plus')

  // the address decides, not the photo of the previous page
  await open(page, `/order/photoPoster?orderNum=${orderNum}&photoIndex=1`)
  await expect(page.getByRole('img', { name: '海报预览' })).toHaveAttribute('width', '1000')
  await page.reload()
  await expect(page.getByRole('img', { name: '海报预览' })).toHaveAttribute('width', '1000')
  await open(page, `/order/photoPoster?orderNum=${orderNum}&photoIndex=2`)
  await expect(page.getByText('该尺寸照片暂无贴图哦！')).toBeVisible()

  await openShareSheet(page)
  await open(page, `/order/photoPoster?orderNum=${seeded(backend, 'animated birthday portrait').orderNo}`)
  await overlay.click()
  const effect = await request.get((await overlay.getByRole('img').getAttribute('src'))!)
  expect((await sharp(await effect.body()).metadata()).pages).toBeGreaterThan(1)
  await button(page, '下载照片').click()
  await expect.poll(() => page.evaluate('taken.map(({ name }) => name)')).toEqual(['青禾映海报.gif'])
})

test('a customer moves and enlarges a photo in the frame, and the saved crop looks the same', async ({
  page,
  context,
  backend,
}) => {
  const { reserveTime } = seeded(backend, 'nothing to ask, many photos')
  const frame = page.getByRole('group', { name: '裁剪框' })
  const photoBox = async () => (await frame.getByRole('img', { name: '照片' }).boundingBox())!

  await open(page, '/cutPhoto/selectPhoto')
  const entry = page.getByRole('article', { name: reserveTime.slice(0, 10) })
  // tap the picture, not its checkbox
  await entry.locator('.tile').first().click()
  await expect(entry.getByRole('checkbox', { name: '选择第1张' })).toBeChecked()
  await button(page, '确认照片').click()
  await page.getByRole('button', { name: /^小二寸/ }).click()
  await expect(frame).toBeVisible()
  await page.reload()
  await expect(page.getByText(/当前尺寸：小二寸/)).toBeVisible()

  const fitted = await photoBox()
  const { x, y } = (await frame.boundingBox())!
  const session = await context.newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...places: number[]) =>
    session.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: places.map((place, id) => ({ id, x: x + place, y: y + 150 })),
    })
  await touch('touchStart', 90, 130)
  await touch('touchMove', 60, 160)
  await touch('touchEnd')
  // 60 px over the frame's height, with a photo 450 wide at scale 1
  await expect.poll(async () => (await photoBox()).width).toBeCloseTo(fitted.width + (450 * 60) / 291, 0)

  const pinched = await photoBox()
  await page.mouse.move(x + 100, y + 100)
  await page.mouse.down()
  await page.mouse.move(x + 130, y + 60)
  await page.mouse.up()
  await expect.poll(async () => (await photoBox()).x).toBeCloseTo(pinched.x + 30, 0)
  await page.mouse.wheel(0, -100)
  await expect.poll(async () => (await photoBox()).width).toBeGreaterThan(pinched.width + 10)
  const moved = await photoBox()
  const shown = await frame.screenshot({ style: '.outline { display: none }' })

  await button(page, '确定照片尺寸').click()
  const file = await downloaded(page, () => page.getByRole('link', { name: '下载照片' }).click())
  const { format, width, height } = await sharp(file).metadata()
  expect([format, width / height]).toEqual(['png', expect.closeTo(226 / 291, 2)])
  expect(await distance(file, shown)).toBeLessThan(4)

  const foreign = page.url().replace('127.0.0.1%3A', 'example.com%3A')
  expect((await page.request.get(foreign)).status()).toBe(400)

  // go back to correct the crop, while another tab crops another photo
  const otherTab = await context.newPage()
  await open(otherTab, '/cutPhoto/selectPhoto')
  await otherTab.getByRole('checkbox', { name: '选择第1张' }).first().click()
  await button(otherTab, '确认照片').click()
  await otherTab.getByRole('button', { name: /^一寸/ }).click()
  await expect(otherTab.getByText(/当前尺寸：一寸/)).toBeVisible()
  await lookAway(otherTab)
  await otherTab.close()
  await page.goBack()
  await expect.poll(photoBox).toEqual(moved)

  await open(page, '/cutPhoto/download')
  expect(await distance(file, await fileIn(page.getByRole('img', { name: '裁剪后的照片' })))).toBeLessThan(2)

  // a failed photo can be reloaded, and a photo without a suggested crop can be confirmed
  await page.route('**/compress/**', route => route.abort())
  await open(page, '/cutPhoto')
  await expect(button(page, '重新加载')).toBeVisible()
  await page.unrouteAll()
  backend.failOnce('GET /project_support_domain/crop_tool/crop/detail')
  await button(page, '重新加载').click()
  await button(page, '确定照片尺寸').click()
  expect(await sharp(await fileIn(page.getByRole('img'))).metadata()).toMatchObject({
    width: 226,
    height: 291,
  })
})
