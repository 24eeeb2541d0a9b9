import type { Page } from '@playwright/test'
import { atCashier, chooseMonday, payButton, takeSlot } from './checkout'
import { asCustomer, expect, open, test } from './fixtures'
import { findOverflow, setTextSize } from './pageChecks'

test.beforeEach(({ context }) => asCustomer(context))

const slot = (page: Page, name: string) => page.getByRole('region', { name })
const cost = (page: Page) => page.getByRole('status').filter({ hasText: '合计' })

/** Opens a product of a slot, accepts its preselection, and returns. */
async function fill(page: Page, slotName: string, product: string, { reloads = false } = {}) {
  await slot(page, slotName).getByRole('button', { name: product }).click()
  if (reloads) {
    await expect(page.getByRole('button', { name: '选择产品' })).toBeVisible()
    await page.reload()
  }
  await page.getByRole('button', { name: '选择产品' }).click()
  await page.getByRole('dialog', { name: '请选择拍摄产品' }).getByRole('button', { name: '确定' }).click()
  await expect(slot(page, slotName).getByRole('button', { name: product })).toContainText('已选择')
}

test('the customer opens a package from the home page, fills its two slots, and orders it with the discount', async ({
  page,
  backend,
}) => {
  await open(page, '/')
  // the last card of the first brand line
  await page.getByRole('button', { name: '查看产品' }).nth(3).click()
  await expect(page).toHaveURL(/packageDetail\/blue\/701/)
  await page.getByRole('button', { name: '去预约 证件照 + 职业形象照' }).click()
  const book = page.getByRole('button', { name: '立即预约' })
  await expect(book).toBeDisabled()

  await fill(page, '证件照', '最美证件照', { reloads: true })
  await expect(cost(page)).toContainText('¥89.00')
  await expect(cost(page).locator('del')).toHaveCount(0)
  await expect(cost(page)).toContainText('选择未完成，优惠计算中')
  await fill(page, '形象照', '职业形象照')
  await expect(cost(page)).toContainText('¥288.00')

  // another product for the same slot replaces the first one
  await fill(page, '证件照', '签证照')
  await expect(slot(page, '证件照').getByRole('button', { name: '最美证件照' })).not.toContainText('已选择')
  await expect(cost(page)).toContainText('¥278.00')
  await setTextSize(page, '160%')
  expect(await findOverflow(page)).toEqual([])
  await setTextSize(page, '')
  await page.getByRole('button', { name: '查看明细' }).click()
  await expect(page.getByRole('dialog', { name: '优惠明细' })).toContainText('套餐优惠-¥60.00')
  await page.getByRole('button', { name: '关闭' }).click()

  await book.click()
  await expect(page).toHaveURL(/reserveTime\?brand=blue/)
  // conditions of touch points find only texts in lists
  await expect
    .poll(() => backend.events.map(({ properties }) => properties.spu_id ?? properties.subpackage_id))
    .toEqual(expect.arrayContaining([['7011']]))
  const place = { packageId: 701, subPackageId: 7011 }
  expect(
    backend.requests.find(({ call }) => call === 'POST /bsc-guide/reservation/check')?.data,
  ).toMatchObject({
    brand: 'blue',
    cityId: '330100000',
    skus: [
      { ...place, subPackageGroupId: 1, spuId: 1002, skuId: 100201 },
      { ...place, subPackageGroupId: 2, spuId: 1004, skuId: 100401 },
    ],
  })

  // weekday prices 79 + 229, less 60 for the package and 50 for a coupon
  await chooseMonday(page)
  await takeSlot(page, '湖畔店')
  await expect(page.getByRole('region', { name: '预约信息' })).toContainText('套餐优惠-60')
  await page.getByRole('switch', { name: '使用礼品卡支付' }).click()
  await payButton(page).click()
  await atCashier(page, '微信支付', '198.00', '取消')
})

for (const [name, address, shown] of [
  ['a package', '/packageDetail/blue/701', '入职套餐'],
  ['the slots of a package', '/packageSelect/blue/701/7011', '请选择此套餐下的产品'],
]) {
  test(`${name} can be loaded again after a failure`, async ({ page, backend }) => {
    backend.breakGateway('business')
    await open(page, address)
    await expect(page.getByText('加载失败')).toBeVisible()
    backend.mendGateway('business')
    await page.getByRole('button', { name: '重新加载' }).click()
    await expect(page.getByText(shown)).toBeVisible()
  })
}

test('a link with a city opens the slots for that city', async ({ page, backend }) => {
  await open(page, '/packageSelect/blue/701/7011?cityId=310100000')
  await expect(page.getByText('请选择此套餐下的产品')).toBeVisible()
  const asked = backend.requests.filter(({ data }) => data?.subPackageIds).map(({ data }) => data.cityId)
  expect(new Set(asked)).toEqual(new Set(['310100000']))
})
