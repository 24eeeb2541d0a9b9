import type { Page } from '@playwright/test'
import { expect, open, test } from './fixtures'

const show = (page: Page, html: string) => open(page, `/desk?html=${encodeURIComponent(html)}`)

test('HTML cannot cover the page around it', async ({ page }) => {
  await show(page, '<p>Terms</p><div style="position: fixed; inset: -100vh 0; z-index: 9999">Cover</div>')
  await expect(page.getByText('Terms', { exact: true })).toBeVisible()
  await page.getByRole('button', { name: 'Next page' }).click({ trial: true })
})

test('all kinds of links are opened by the app, not by the browser', async ({ page }) => {
  await show(
    page,
    `<a href="https://story.example/text"><b>Text</b></a>
     <a href="sms:10086">Refused</a>
     <map name="m"><area href="https://story.example/map"></map>
     <svg><a href="https://story.example/drawing"><text>Drawing</text></a>
       <a xlink:href="https://story.example/older"><text>Older</text></a></svg>`,
  )
  const links = page.locator('.rich-text :is(a, area)')
  await expect(links).toHaveCount(5)
  const outcome = await links.evaluateAll(all => {
    const opened: string[] = []
    window.$location = Object.defineProperty({} as Location, 'href', { set: to => opened.push(to) })
    const leftToBrowser = all.filter(link =>
      (link.firstElementChild ?? link).dispatchEvent(
        new MouseEvent('click', { bubbles: true, cancelable: true }),
      ),
    )
    return { opened, leftToBrowser: leftToBrowser.map(link => link.outerHTML) }
  })
  expect(outcome).toEqual({
    opened: ['text', 'map', 'drawing', 'older'].map(path => `https://story.example/${path}`),
    leftToBrowser: [],
  })
})
