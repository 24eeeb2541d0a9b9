import type { Page } from '@playwright/test'
import { range } from 'es-toolkit'
import { remember } from '../../../tests/fixtures'
import type { Bench } from '../bench'
import { framesOfScrolling } from '../gestures'
import { inMs } from '../rounds'

const POSTS = 500

export default async ({ backend, onPhone }: Bench) => {
  const seeded = backend.chain.posts
  backend.chain.posts = range(POSTS).map(index => ({
    ...seeded[index % seeded.length],
    contentId: index + 1,
    likedBy: [],
  }))
  try {
    return await onPhone(async page => {
      await remember(page.context(), { login_token: 'account-1', guideData: { community: true } })
      await page.goto(`${backend.url}/#/communityIndex`)
      await readToTheEnd(page)
      return {
        'a feed of 500 posts, frames above 50 ms': await framesOfScrolling(page),
        'from the reply to a like until it is drawn there': inMs(await timesToHeart(page)),
      }
    })
  } finally {
    backend.chain.posts = seeded
  }
}

/** Loads all pages of a list, and returns to the top. */
async function readToTheEnd(page: Page) {
  await page.locator('.post-card').first().waitFor()
  await page.evaluate(async count => {
    const main = document.querySelector('main')!
    while (main.querySelectorAll('.post-card').length < count) {
      main.scrollTo(0, main.scrollHeight)
      await new Promise(resolve => setTimeout(resolve, 50))
    }
    main.scrollTo(0, 0)
  }, POSTS)
  await page.waitForTimeout(1000)
}

const timesToHeart = (page: Page) =>
  page.evaluate(async () => {
    document.querySelector('main')!.scrollTo(0, 0)
    const times: number[] = []
    for (const heart of [...document.querySelectorAll<HTMLElement>('.post-card .heart')].slice(0, 5)) {
      await new Promise(resolve => setTimeout(resolve, 500))
      performance.clearResourceTimings()
      heart.click()
      do await new Promise(requestAnimationFrame)
      while (heart.ariaPressed !== 'true')
      // after this frame is rendered
      await new Promise(resolve => setTimeout(resolve))
      const entries = performance.getEntriesByType('resource') as PerformanceResourceTiming[]
      times.push(performance.now() - entries.find(({ name }) => name.endsWith('/content_like'))!.responseEnd)
    }
    return times
  })
