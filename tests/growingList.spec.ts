import { asCustomer, expect, open, test } from './fixtures'

const ARTICLES = 'GET /appointment_platform/index/index/article_list'
const COUPONS = 'POST /appointment_platform/preferential/coupon/multi_coupon_list'

test('a list loads pages until the screen is full, and needs a tap after a failure', async ({
  backend,
  page,
}) => {
  backend.answer(ARTICLES, ({ data }) => {
    if (Number(data.page) === 1) backend.failOnce(ARTICLES)
    return {
      data: [
        {
          coverImage: `data:image/svg+xml,<svg xmlns="http://www.w3.org/2000/svg"/><!--${Number(data.page)}-->`,
        },
      ],
      total: 1000,
    }
  })
  await open(page, '/homeInformationList')
  const stories = page.getByRole('button', { name: '阅读故事' })
  const retry = page.getByRole('button', { name: '加载失败' })
  await expect(retry).toBeVisible()
  await expect(stories).toHaveCount(1)

  await retry.click()
  await expect(stories.nth(5)).toBeVisible()
  await page.waitForTimeout(500)
  const filled = await stories.count()
  expect(filled).toBeLessThan(10)
  await stories.last().evaluate(story => story.scrollIntoView())
  await expect(stories.nth(filled)).toBeAttached()
})

test('only the overlay turns a spinner while a list loads behind it', async ({ backend, context, page }) => {
  const held = backend.hold(COUPONS)
  await asCustomer(context)
  await open(page, '/coupon')
  await held.arrived
  await expect(page.locator('.notice .spinner')).toBeVisible()
  await expect(page.locator('.spinner:visible')).toHaveCount(1)
  held.release()
  await expect(page.getByRole('article').first()).toBeVisible()
})
