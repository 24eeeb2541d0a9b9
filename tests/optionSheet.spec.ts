import { selectorOf } from '../backend/data/selectors'
import { asCustomer, expect, open, test } from './fixtures'

const SELECTOR = 'POST /bsc-guide/sku/getSkuSelectorDetail'
const sheetOf = (spuId: number, query = '') => `/optionSheet?spuId=${spuId}${query}`

test.beforeEach(({ context }) => asCustomer(context))

test('the customer selects styles and extras, and the price is updated', async ({ page }) => {
  await open(page, sheetOf(1004))
  const sheet = page.getByRole('dialog', { name: '请选择拍摄产品' })
  const price = sheet.locator('strong')
  const tap = (name: string | RegExp) => sheet.getByRole('button', { name, exact: false }).first().click()
  await expect(price).toHaveText('¥259')
  await expect(sheet.getByText('预约工作日拍摄最高可优惠60元')).toBeVisible()

  await tap(/^自然光/)
  await expect(price).toHaveText('¥558')
  await tap(/^妆发造型/)
  await expect(price).toHaveText('¥658')
  // each style has its own number of people
  const people = sheet.getByRole('group', { name: '人数 自然光' })
  await people.getByRole('button', { name: '增加' }).click()
  await expect(price).toHaveText('¥778')
  await tap(/^经典灰/)
  await expect(price).toHaveText('¥469')

  // one make-up artist is for up to four people
  for (let more = 0; more < 3; more++) await people.getByRole('button', { name: '增加' }).click()
  await expect(sheet.getByRole('button', { name: /^妆发造型/ })).toHaveCount(0)
  await expect(price).toHaveText('¥579')

  await tap(/^照片钥匙扣/)
  await sheet.getByRole('group', { name: '照片钥匙扣' }).getByRole('button', { name: '增加' }).click()
  await expect(price).toHaveText('¥618.8')

  await sheet.getByRole('button', { name: '确定' }).click()
  await expect(page.getByTestId('choice')).toHaveText(
    JSON.stringify([
      {
        spuId: 1004,
        skuId: 100402,
        selectorConditions: ['1_100402', '2_1', '4_5', '8_802_2'],
        selectorName: ['自然光', '照片钥匙扣'],
        totalShootNum: 5,
        serviceList: ['802'],
      },
    ]),
  )
})

// On iPhones, a tap that selects a word does nothing else.
test('a slow tap selects no word of a button', async ({ context, page }) => {
  await open(page, sheetOf(1004))
  const sheet = page.getByRole('dialog')
  await sheet.getByRole('button', { name: '确定' }).click({ trial: true })
  const finger = await context.newCDPSession(page)
  await finger.send('Emulation.setEmitTouchEventsForMouse', { enabled: true, configuration: 'mobile' })
  for (const name of [/^妆发造型/, '确定']) {
    const { x, y, width, height } = (await sheet.getByRole('button', { name }).boundingBox())!
    const middle = { x: x + width / 2, y: y + height / 2 }
    // never answered
    const touch = (type: 'mousePressed' | 'mouseReleased') =>
      void finger
        .send('Input.dispatchMouseEvent', { type, ...middle, button: 'left', clickCount: 1 })
        .catch(() => {})
    touch('mousePressed')
    await page.waitForTimeout(1000)
    expect(await page.evaluate(() => String(getSelection()))).toBe('')
    touch('mouseReleased')
  }
})

test('a selection without a price cannot be confirmed', async ({ page, backend, expectError }) => {
  expectError(/price/i)
  const product = backend.chain.products.find(({ spuId }) => spuId === 1004)!
  backend.answer(SELECTOR, () => {
    const selector = selectorOf(product)
    for (const { services } of selector.skus) services[0].prices = []
    return selector
  })
  await open(page, sheetOf(1004))
  const sheet = page.getByRole('dialog', { name: '请选择拍摄产品' })
  const confirm = sheet.getByRole('button', { name: '确定' })
  await expect(confirm).toBeEnabled()
  await sheet.getByRole('button', { name: /^妆发造型/ }).click()
  await expect(confirm).toBeDisabled()
  await expect(sheet.getByText('合计')).toHaveCount(0)
  await sheet.getByRole('button', { name: /^妆发造型/ }).click()
  await expect(confirm).toBeEnabled()
})

test('the link in a note on a style opens the explanation', async ({ page }) => {
  await open(page, sheetOf(1004))
  const sheet = page.getByRole('dialog', { name: '请选择拍摄产品' })
  await expect(sheet.getByText('部分门店没有拍这个风格的场地')).toHaveCount(0)
  await sheet.getByRole('button', { name: /^半身/ }).click()
  await sheet.getByRole('button', { name: '查看说明' }).click()
  await expect(page).toHaveURL(/#\/unreachableProduct\/blue$/)
})

test('a step back also ends the waiting for the viewer of pictures', async ({ page }) => {
  await page.route(/PictureViewer/, () => {})
  await open(page, sheetOf(1004))
  await page.getByRole('button', { name: '风格说明' }).click()
  const waiting = page.getByRole('status').filter({ hasText: '加载中' })
  await expect(waiting).toBeVisible()
  await page.goBack()
  await expect(waiting).toHaveCount(0)
  await expect(page.getByRole('dialog', { name: '请选择拍摄产品' })).toBeVisible()
})

test('a negative price cannot be confirmed', async ({ backend, page }) => {
  const record = selectorOf(backend.chain.products.find(({ spuId }) => spuId === 1001)!)
  for (const row of record.skus[0].prices) row.price = -11
  backend.answer(SELECTOR, () => record)
  await open(page, sheetOf(1001))
  await expect(page.getByRole('alert')).toContainText('价格计算失败')
  await expect(page.getByRole('button', { name: '确定' })).toBeDisabled()
})
