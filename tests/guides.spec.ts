import { asCustomer, expect, open, test } from './fixtures'

test('the guide to the milestones is remembered by the account', async ({ backend, context, page }) => {
  const customer = backend.chain.customers.find(({ userId }) => userId === 1)!
  customer.guideSeen = false
  await asCustomer(context)
  await open(page, '/privateDesk?guide=milestone')
  const guide = page.getByRole('dialog', { name: '新手指引' })
  for (const name of ['下一步', '下一步', '我知道了']) await guide.getByRole('button', { name }).click()
  await expect(guide).toHaveCount(0)
  await expect.poll(() => customer.guideSeen).toBe(true)
})

test('the guide to the profile waits for a login', async ({ context, page }) => {
  await open(page, '/desk?guide=profile')
  const guide = page.getByRole('dialog', { name: '新手指引' })
  await expect(page.getByTestId('customer')).toHaveText('nobody')
  await expect(guide).toHaveCount(0)
  await asCustomer(context)
  await page.reload()
  await expect(guide).toBeVisible()
})
