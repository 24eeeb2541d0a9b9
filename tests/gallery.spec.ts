import type { Page } from '@playwright/test'
import { expect, stopClock, test } from './fixtures'

const openSection = (page: Page, section: string) => page.goto(`/gallery/#/${section}`)
const tap = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).click()
const focused = (page: Page) => page.evaluate(() => document.activeElement?.textContent?.trim())

test('layers trap the focus, and Escape closes the top one and returns the focus', async ({ page }) => {
  await openSection(page, 'layers')
  await page.getByRole('button', { name: '底部弹层' }).press('Enter')
  const first = page.getByRole('dialog', { name: '请选择拍摄产品' })
  await expect(first).toBeFocused()
  await page.keyboard.press('Shift+Tab')
  expect(await focused(page)).toBe('再打开一层')
  await page.keyboard.press('Tab')
  await expect(first.getByRole('button', { name: '关闭' })).toBeFocused()

  await page.getByRole('button', { name: '再打开一层' }).press('Enter')
  const second = page.getByRole('dialog', { name: '第二层' })
  await expect(second).toBeFocused()
  await page.keyboard.press('Escape')
  await expect(second).toHaveCount(0)
  await expect(first).toBeVisible()
  expect(await focused(page)).toBe('再打开一层')

  await page.keyboard.press('Escape')
  await expect(first).toHaveCount(0)
  expect(await focused(page)).toBe('底部弹层')
})

test('a dialog resolves with the tapped button, and Escape counts as no', async ({ page }) => {
  await openSection(page, 'layers')
  const answers: [string, (page: Page) => Promise<void>][] = [
    ['已取消', page => page.getByRole('dialog').getByRole('button', { name: '确认' }).click()],
    ['好的，到时见', page => page.getByRole('dialog').getByRole('button', { name: '取消' }).click()],
    ['好的，到时见', page => page.keyboard.press('Escape')],
  ]
  for (const [reply, answer] of answers) {
    await tap(page, '确认')
    await expect(page.getByRole('dialog', { name: '取消预约' })).toBeFocused()
    await answer(page)
    await expect(page.getByRole('status')).toHaveText(reply)
    await expect(page.getByRole('dialog')).toHaveCount(0)
  }
})

test('a dialog cannot be confirmed twice while it is busy', async ({ page }) => {
  await page.clock.install()
  await openSection(page, 'layers')
  await tap(page, '确认并等待')
  const dialog = page.getByRole('dialog', { name: '注销账号' })
  const confirm = dialog.getByRole('button', { name: '注销' })
  await confirm.hover()
  await stopClock(page)
  await confirm.click()
  await expect(confirm).toBeDisabled()
  await confirm.click({ force: true })
  await page.clock.runFor(1500)
  await expect(page.getByRole('status')).toHaveText('确认了 1 次')
  await page.clock.resume()
  await expect(dialog).toHaveCount(0)
})

test('a button ignores taps and shows a spinner while it is busy', async ({ page }) => {
  await page.clock.install()
  await openSection(page, 'actions')
  const sent = page.locator('output').first()
  await expect(sent).toHaveText('0')
  await stopClock(page)
  const inBar = page.locator('.bottom-bar').getByRole('button', { name: '确定' }).first()
  for (const [index, button] of [page.getByRole('button', { name: '发送' }), inBar].entries()) {
    await button.dblclick()
    await expect(sent).toHaveText(String(index + 1))
    await expect(button).toHaveAttribute('aria-busy', 'true')
    await expect(button.locator('.spinner')).toBeVisible()
    await page.clock.runFor(2000)
    await expect(button).toHaveAttribute('aria-busy', 'false')
  }

  // by the second tap, "下一题" can have become "提交"
  const next = page.getByRole('button', { name: '下一题' })
  await next.dblclick()
  await expect(sent).toHaveText('3')
  await page.clock.runFor(400)
  await next.click()
  await expect(sent).toHaveText('4')
})

test('a picker only keeps a confirmed choice', async ({ page }) => {
  await openSection(page, 'layers')
  const region = page.getByRole('button', { name: '地区' })
  const sheet = page.getByRole('dialog', { name: '选择地区' })
  const chooseShanghai = async () => {
    await region.click()
    await sheet.getByRole('button', { name: '上海' }).first().click()
    await expect(sheet.getByRole('button', { name: '宁波' })).toHaveCount(0)
  }
  await chooseShanghai()
  await sheet.getByRole('button', { name: '关闭' }).click()
  await expect(region).toContainText('浙江 杭州')
  await chooseShanghai()
  await sheet.getByRole('button', { name: '确定' }).click()
  await expect(region).toContainText('上海 上海')
})

test('confirming a turning wheel chooses its final value', async ({ page }) => {
  await openSection(page, 'layers')
  const people = page.getByRole('button', { name: '人数' })
  await people.click()
  const sheet = page.getByRole('dialog', { name: '选择人数' })
  const confirm = sheet.getByRole('button', { name: '确定' })
  await confirm.hover()
  const { x, y } = (await sheet.getByRole('button', { name: '2人' }).boundingBox())!
  const finger = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...heights: number[]) =>
    finger.send('Input.dispatchTouchEvent', { type, touchPoints: heights.map(y => ({ x: x + 40, y })) })
  await touch('touchStart', y + 20)
  for (const way of [60, 140, 260]) await touch('touchMove', y - way)
  await touch('touchEnd')
  await confirm.click()
  await expect(people).toContainText('6人')
})

test('the guide is shown step by step, and only once', async ({ page }) => {
  await openSection(page, 'layers')
  await tap(page, '新手指引')
  const guide = page.getByRole('dialog', { name: '新手指引' })
  for (const label of ['下一步', '下一步', '下一步', '立即进入vu']) {
    await expect(guide.getByRole('button')).toHaveText(label)
    await guide.click({ position: { x: 20, y: 700 } })
  }
  await expect(guide).toHaveCount(0)
  const remembered = await page.evaluate(() => JSON.parse(localStorage.getItem('guideData')!).value)
  expect(JSON.parse(remembered)).toEqual({ community: true })
})

test('a number field only accepts digits, and a password can be shown', async ({ page }) => {
  await openSection(page, 'forms')
  const code = page.getByPlaceholder('请输入短信验证码').first()
  await code.pressSequentially('12a 3-45678')
  await expect(code).toHaveValue('123456')
  // the field is full, also for a digit before the others
  await page.keyboard.press('Home')
  await page.keyboard.type('9')
  await expect(code).toHaveValue('123456')
  const password = page.getByPlaceholder('请输入密码')
  await expect(password).toHaveAttribute('type', 'password')
  await tap(page, '显示密码')
  await expect(password).toHaveAttribute('type', 'text')
})

test('chips respect their maximum, and a radio button cannot be deselected', async ({ page }) => {
  await openSection(page, 'actions')
  const chips = page.getByRole('group').getByRole('checkbox')
  for (const name of ['服装 +¥30', '精修升级']) await chips.filter({ hasText: name }).click()
  await expect(chips.and(page.locator('[aria-checked="true"]'))).toHaveText(['妆发造型 +¥50', '服装 +¥30'])
  const wechat = page.getByRole('radio', { name: '微信支付' })
  await wechat.click()
  await expect(wechat).toBeChecked()
})

test('banners change automatically while visible, and start again after the last one', async ({ page }) => {
  await page.clock.install()
  // before the page opens, since the next slide would come meanwhile
  await stopClock(page)
  await openSection(page, 'pictures')
  const banner = page.locator('.swiper').first()
  const shown = banner.locator('[role="group"]:not([inert])')
  for (const position of ['1 / 4', '2 / 4', '3 / 4', '4 / 4', '1 / 4']) {
    await expect(shown).toHaveAttribute('aria-label', position)
    await page.clock.runFor(3000)
  }
  await expect(shown).toHaveAttribute('aria-label', '2 / 4')
  await page.getByText('HQrCode').scrollIntoViewIfNeeded()
  await expect(banner).not.toBeInViewport()
  await page.clock.runFor(10_000)
  await expect(shown).toHaveAttribute('aria-label', '2 / 4')
})

test('the viewer slides to the next picture, and enlarges it with two fingers', async ({ page }) => {
  await openSection(page, 'pictures')
  await tap(page, '照片 9')
  const viewer = page.getByRole('dialog', { name: '照片' })
  await expect(viewer.getByText('9 / 9')).toBeVisible()
  const picture = viewer.locator('.van-swipe-item:nth-child(1) img')
  const fingers = await page.evaluateHandle(() => [{}, {}])
  /**
   * As on iPhones: also reports the first few px of a move, and each finger is the same object until it is lifted.
   * False if the page prevents a long press.
   */
  const touch = (type: string, ...places: number[]) =>
    picture.evaluate(
      (image, { type, places, fingers }) => {
        const touches = places.map((clientX, at) => Object.assign(fingers[at], { clientX, clientY: 370 }))
        const event = new Event(type, { bubbles: true, cancelable: true })
        return image.dispatchEvent(Object.assign(event, { touches }))
      },
      { type, places, fingers },
    )
  const track = viewer.locator('.van-swipe__track')
  await track.evaluate(({ dataset }) =>
    addEventListener('transitionend', () => (dataset.slides = 'done'), { once: true }),
  )
  await touch('touchstart', 300)
  for (const place of [250, 100]) await touch('touchmove', place)
  await touch('touchend')
  await expect(viewer.getByText('1 / 9')).toBeVisible()
  await expect(track).toHaveAttribute('data-slides', 'done')
  // beside the pictures, like a button that deletes one; then, too, the library works out its place anew
  await viewer.getByText('1 / 9').tap()
  await page.setViewportSize({ width: 740, height: 375 })
  await page.setViewportSize({ width: 375, height: 740 })
  await expect(picture).toBeInViewport()

  await touch('touchstart', 170)
  expect(await touch('touchmove', 168)).toBe(true)
  await touch('touchstart', 168, 220)
  await touch('touchmove', 100, 300)
  await touch('touchend')
  await expect.poll(async () => (await picture.boundingBox())!.width).toBeGreaterThan(1000)
})

test('with reduced motion, pictures fit again after the phone was turned', async ({ page }) => {
  await page.emulateMedia({ reducedMotion: 'reduce' })
  await openSection(page, 'pictures')
  await tap(page, '照片 1')
  const slide = page.getByRole('dialog', { name: '照片' }).locator('.van-swipe-item').first()
  await page.setViewportSize({ width: 740, height: 375 })
  await expect(slide).toHaveCSS('width', '480px')
  await page.setViewportSize({ width: 375, height: 740 })
  await expect(slide).toHaveCSS('width', '375px')
})

test('a double tap that opens the picture viewer does not close it again', async ({ page }) => {
  await page.emulateMedia({ reducedMotion: 'reduce' })
  await page.clock.install()
  await openSection(page, 'pictures')
  const viewers = page.getByRole('dialog', { name: '照片' })
  // loads its code
  await tap(page, '照片 2')
  await expect(viewers.getByText('2 / 9')).toBeVisible()
  await page.keyboard.press('Escape')
  await expect(viewers).toHaveCount(0)

  await stopClock(page)
  // the second one opens another viewer, for a long press
  for (const [below, name] of ['照片 2', '保存照片'].entries()) {
    const { x, y } = (await page.getByRole('button', { name, exact: true }).boundingBox())!
    for (const time of [150, 600]) {
      await page.touchscreen.tap(x + 20, y + 5)
      await expect(viewers).toHaveCount(below + 1)
      await page.clock.runFor(time)
    }
    await expect(viewers).toHaveCount(below + 1)
  }
})

test("scripts and unsafe links in the back end's HTML are removed", async ({ page }) => {
  await openSection(page, 'states')
  const terms = page.locator('.rich-text')
  await expect(terms.getByText('妆发约 40 分钟')).toBeVisible()
  await expect(terms.getByText('门店地图')).not.toHaveAttribute('href')
  expect(await terms.locator('[onerror]').count()).toBe(0)
})

test('every control has an accessible name', async ({ page }) => {
  for (const section of ['actions', 'forms', 'layers', 'pictures', 'states']) {
    await openSection(page, section)
    await page.reload()
    const controls = page.getByRole('main').locator('button, input, textarea, a[href]')
    await expect(controls.first()).toBeVisible()
    for (const control of await controls.all()) await expect(control).toHaveAccessibleName(/\S/)
  }
})

test('a choice from a list is applied by the tap or by the button', async ({ page }) => {
  await openSection(page, 'layers')
  const sheet = page.getByRole('dialog')
  const cases = [
    { title: '点选即可', taps: ['门店太远'], result: '门店太远' },
    { title: '确认才算', taps: ['门店太远', '关闭'], result: '请选择' },
    // a selection that was not confirmed is discarded
    { title: '确认才算', taps: ['确 认'], result: '请选择' },
    { title: '确认才算', taps: ['门店太远', '其他', '确 认'], result: '其他' },
    {
      title: '多选即算',
      taps: ['其他', '门店太远', '时间不合适', '门店太远', '关闭'],
      result: '其他,时间不合适',
    },
  ]
  for (const { title, taps, result } of cases) {
    const row = page.getByRole('button', { name: title })
    await row.click()
    for (const name of taps) await sheet.getByText(name).or(sheet.getByLabel(name)).click()
    await expect(sheet).toHaveCount(0)
    await expect(row).toHaveText(title + result)
  }
})

test('a tap on a neighbouring slide centres it', async ({ page }) => {
  await openSection(page, 'pictures')
  const card = (number: number) => page.getByRole('button', { name: `卡片 ${number}` })
  await card(1).scrollIntoViewIfNeeded()
  for (const number of [2, 3, 4]) {
    const { x, y } = (await card(number).boundingBox())!
    await page.touchscreen.tap(x + 15, y + 100)
    await expect
      .poll(() =>
        card(number)
          .boundingBox()
          .then(box => box!.x + box!.width / 2),
      )
      .toBeCloseTo(375 / 2, 0)
  }
})

test('prices and counts are formatted, and a folded row hides its content until it is opened', async ({
  page,
}) => {
  await openSection(page, 'states')
  await expect(page.locator('.h-price')).toHaveText(['¥199起', '¥259', '¥ 389.50', '-￥30', '0.3元'])
  await expect(page.locator('.h-badge')).toHaveText(['3', '42', '99+'])
  const answer = page.locator('section', { hasText: 'HFoldRow' }).getByText('外婆八十岁')
  await expect(answer).toBeHidden()
  await tap(page, '为什么要拍全家福？')
  await expect(answer).toBeVisible()
})

test('each skin has its own accent colour, and all text has enough contrast', async ({ page }) => {
  const luminance = (hex: string) =>
    [0.2126, 0.7152, 0.0722].reduce((sum, weight, at) => {
      const part = parseInt(hex.slice(1 + 2 * at, 3 + 2 * at), 16) / 255
      return sum + weight * ((part + 0.055) / 1.055) ** 2.4
    }, 0)
  const colour = (name: string) =>
    page.getByRole('main').evaluate((main, name) => getComputedStyle(main).getPropertyValue(name), name)
  const contrast = async (text: string, ground: string) =>
    (luminance(await colour(ground)) + 0.05) / (luminance(await colour(text)) + 0.05)

  await openSection(page, 'actions')
  const accents = new Set()
  for (const name of ['日常', '大师', '节日']) {
    await page.getByRole('tab', { name }).click()
    accents.add(await colour('--zeva-color-main'))
    expect(await contrast('--text-quiet', '--ground')).toBeGreaterThan(4.5)
    expect(await contrast('--accent-ink', '--accent-pale')).toBeGreaterThan(4.5)
  }
  expect(accents.size).toBe(3)
})
