import type { Page } from '@playwright/test'

/** The first products of the home tab. */
export const HOT_PRODUCTS = '[aria-label=人气热卖] img'

/** Opens the home tab and waits, as customers do, while the likely next pages are loaded. */
export async function restOnHome(page: Page, url: string) {
  await page.goto(url)
  await page.locator(HOT_PRODUCTS).first().waitFor()
  await page.waitForTimeout(3000)
}

interface Step {
  /** The element to tap, or an address such as "#/coupon". Without it, the step goes back. */
  tap?: string
  content?: string
}

/** Milliseconds from a step until the next page has rendered `content`. */
export const timeToNextPage = (page: Page, { tap, content = '*' }: Step = {}) =>
  page.evaluate(
    async ({ tap, content }) => {
      const shown = () => document.querySelector('.page:not([inert])')
      const hasContent = () => [...(shown()?.querySelectorAll(content) ?? [])].some(part => part.textContent)
      const before = shown()
      const start = performance.now()
      if (tap?.startsWith('#/')) location.hash = tap
      else if (tap) document.querySelector<HTMLElement>(tap)!.click()
      else history.back()
      do {
        await new Promise(requestAnimationFrame)
        if (performance.now() - start > 30_000) throw new Error(`no next page with "${content}"`)
      } while (shown() === before || !hasContent())
      // after this frame is rendered
      await new Promise(resolve => setTimeout(resolve))
      return performance.now() - start
    },
    { tap, content },
  )

/** Frames longer than 50 ms. Rounded, since the browser's clock is imprecise. */
export const countSlow = (frames: number[]) => frames.filter(time => Math.round(time) > 50).length

/** The number of slow frames during a gesture, and of all frames. */
export async function framesOf(page: Page, gesture: () => Promise<unknown>) {
  const frames = await timesOfFrames(page, gesture)
  return `${countSlow(frames)} of ${frames.length}`
}

export async function timesOfFrames(page: Page, gesture: () => Promise<unknown>) {
  const record = await page.evaluateHandle(() => {
    const frames: number[] = []
    let before = performance.now()
    const next = (now: number) => {
      frames.push(now - before)
      before = now
      requestAnimationFrame(next)
    }
    requestAnimationFrame(next)
    return frames
  })
  await gesture()
  return record.jsonValue()
}

/** Returns a function that turns the mouse wheel. `distance` is in px, `speed` in px per second. */
export async function wheelOf(page: Page, distance: number, { x = 180, speed = 3000 } = {}) {
  const session = await page.context().newCDPSession(page)
  const turn = { x, y: 400, yDistance: -distance, speed, gestureSourceType: 'mouse' } as const
  return () => session.send('Input.synthesizeScrollGesture', turn)
}

/** The frames of a long scroll at this position. */
export async function framesOfScrolling(page: Page, x = 180) {
  return framesOf(page, await wheelOf(page, 15_000, { x }))
}

/** Milliseconds from a tap on each option until the new price is rendered. */
export const timesToNewPrice = (page: Page) =>
  page.evaluate(async () => {
    const times: number[] = []
    const price = () => document.querySelector('[role=dialog] strong')!.textContent
    for (const option of document.querySelectorAll<HTMLElement>('[role=dialog] [aria-pressed=false]')) {
      await new Promise(requestAnimationFrame)
      const [before, start] = [price(), performance.now()]
      option.click()
      await new Promise(requestAnimationFrame)
      if (price() === before) throw new Error(`no new price for ${option.textContent}`)
      // after this frame is rendered
      await new Promise(resolve => setTimeout(resolve))
      times.push(performance.now() - start)
      option.click()
    }
    return times
  })
