import type { Page } from '@playwright/test'
import { range } from 'es-toolkit'
import { SEASONS } from '../../../backend/data/seasonList'
import type { Bench } from '../bench'
import { countSlow, timesOfFrames, wheelOf } from '../gestures'
import { inTurns, median, timed } from '../rounds'

const POSTS = 200

export default async ({ backend, onPhone }: Bench) => {
  const { address, tagId } = SEASONS.school
  const link = `${backend.url}/#${address}`
  const seeded = backend.chain.posts
  const ofSchool = seeded.filter(({ tagIds }) => tagIds.includes(tagId))
  backend.chain.posts = range(POSTS).map(index => ({
    ...ofSchool[index % ofSchool.length],
    contentId: index + 1,
  }))
  try {
    const toPoster = await timed(() => onPhone(page => timeToPoster(page, link)))
    // all rounds are listed, since the machine can be busy in any of these twelve seconds
    const [slowFrames] = await inTurns(() => onPhone(page => slowFramesThroughPosts(page, link)))
    return {
      "from a campaign's link to its poster": toPoster,
      'from its poster through 200 posts, frames above 50 ms': `${median(slowFrames)} (${slowFrames.join(', ')})`,
    }
  } finally {
    backend.chain.posts = seeded
  }
}

async function timeToPoster(page: Page, link: string) {
  await page.goto(link, { waitUntil: 'commit' })
  return page.evaluate(async () => {
    while (!document.querySelector<HTMLImageElement>('h1 img')?.naturalWidth)
      await new Promise(requestAnimationFrame)
    return performance.now()
  })
}

async function slowFramesThroughPosts(page: Page, link: string) {
  await page.goto(link)
  await page.locator('.post-card').first().waitFor()
  const turnWheel = await wheelOf(page, 6000)
  const frames = await timesOfFrames(page, async () => {
    while (await page.evaluate(count => document.querySelectorAll('.post-card').length < count, POSTS))
      await turnWheel()
  })
  return countSlow(frames)
}
