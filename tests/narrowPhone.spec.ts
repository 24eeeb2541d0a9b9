import { Refusal } from '../backend/reply'
import { field, shown } from './accountSteps'
import { asCustomer, expect, open, test } from './fixtures'
import { findOverflow } from './pageChecks'

test.use({ viewport: { width: 320, height: 568 } })

const WORD = 'Supercalifragilisticexpialidocious'.repeat(3)

test('a long word does not push anything off the screen', async ({ backend, context, page }) => {
  const { products, packages } = backend.chain
  const series = products.filter(({ line }) => line === 'blue')
  for (const named of [...series, ...packages.flatMap(({ subPackages }) => subPackages)]) named.name = WORD
  series.forEach(product => (product.category = WORD))
  await asCustomer(context)
  await open(page, '/')

  for (const [address, name] of [
    ['/prodDetail/blue/1004', '去选套餐'],
    [`/packageDetail/blue/${packages[0].packageId}`, '去预约'],
    ['/storeProd/blue/101', '立即预约'],
  ]) {
    await page.evaluate(hash => (location.hash = hash), address)
    await expect(page.getByRole('button', { name }).first()).toBeVisible()
    expect(await findOverflow(page), address).toEqual([])
  }

  backend.answer('GET /bsc-guide/store/accessWhiteUrls/storeDetail', () => {
    throw new Refusal(WORD)
  })
  await page.evaluate(() => (location.hash = '/storeProd/blue/102'))
  const toast = page.getByRole('status').filter({ hasText: WORD })
  expect(await toast.evaluate(box => box.scrollWidth - box.clientWidth)).toBe(0)
})

test('keys scroll a page, but do nothing under the loading overlay', async ({ backend, context, page }) => {
  await asCustomer(context)
  const held = backend.hold('GET /bsc-guide/store/accessWhiteUrls/storeDetail')
  await open(page, '/storeProd/blue/101')
  const overlay = page.getByRole('status').filter({ hasText: '加载中' })
  await held.arrived
  await expect(overlay.last()).toBeVisible()
  await page.keyboard.press('Tab')
  await expect(page.locator(':focus')).toHaveCount(0)

  held.release()
  await expect(overlay).toHaveCount(0)
  await page.keyboard.press('Tab')
  await expect(page.getByRole('main')).toBeFocused()
  await page.keyboard.press('End')
  await expect(page.getByRole('button', { name: '立即预约' }).last()).toBeInViewport()
})

test('low buttons and fields can also be tapped above and below what is seen', async ({ context, page }) => {
  await asCustomer(context)
  await open(page, '/')
  for (const [address, name] of [
    ['/storeList', '青禾映大师'],
    ['/storeList', '联系门店'],
    ['/prodDetail/blue/1004', '去选套餐'],
    ['/addInvoiceTitle', '请填写企业名称'],
  ]) {
    await page.evaluate(hash => (location.hash = hash), address)
    const control = shown(page).locator('button', { hasText: name }).or(field(page, name)).first()
    await control.scrollIntoViewIfNeeded()
    const isHit = await control.evaluate(element => {
      const { left, top, width, height } = element.getBoundingClientRect()
      const at = (y: number) => document.elementFromPoint(left + width / 2, y)
      return [top + height / 2 - 17, top + height / 2 + 17].every(y => element.contains(at(y)))
    })
    expect(isHit, name).toBe(true)
  }
})

test("the button of a sheet is as close to an iPhone's home bar as that of a page", async ({
  context,
  page,
}) => {
  const phone = await context.newCDPSession(page)
  await phone.send('Emulation.setSafeAreaInsetsOverride', { insets: { bottom: 34 } })
  await asCustomer(context)
  await open(page, '/prodDetail/blue/1004')
  const bottomOf = (name: string) =>
    page.getByRole('button', { name }).evaluate(button => button.getBoundingClientRect().bottom)
  const usual = await bottomOf('立即预约')
  expect(usual).toBeLessThan(568 - 34)

  await page.getByRole('button', { name: '立即预约' }).click()
  await expect.poll(() => bottomOf('确定')).toBe(usual)
})
