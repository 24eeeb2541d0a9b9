import type { Page } from '@playwright/test'
import { remember } from '../../../tests/fixtures'
import type { Bench } from '../bench'
import { framesOf } from '../gestures'
import { inMs } from '../rounds'

export default async ({ backend, onPhone }: Bench) => {
  const { orderNo, photos } = backend.chain.orders.find(
    ({ label }) => label === 'nothing to ask, many photos',
  )!
  async function openAsCustomer(page: Page, address: string) {
    await remember(page.context(), { login_token: 'account-1' })
    await page.goto(`${backend.url}/#${address}`)
  }

  return {
    'from a tap on another template to the drawn poster': await onPhone(async page => {
      await openAsCustomer(page, `/order/photoPoster?orderNum=${orderNo}&photoIndex=0`)
      await page.getByRole('img', { name: '海报预览' }).waitFor()
      // a pause before swiping, as customers make
      await page.waitForTimeout(1000)
      return inMs(await timesToNewPoster(page))
    }),
    'a photo dragged in the crop frame, frames above 50 ms': await onPhone(async page => {
      await openAsCustomer(
        page,
        `/cutPhoto/selectSize?orderNum=${orderNo}&photoVersionId=${photos[0].photoId}`,
      )
      await page.getByRole('button', { name: /^小二寸/ }).click()
      await page.getByRole('group', { name: '裁剪框' }).hover()
      await page.waitForTimeout(1000)
      await page.mouse.down()
      return framesOf(page, async () => {
        for (let turn = 0; turn < 8; turn++)
          await page.mouse.move(turn % 2 ? 160 : 215, turn % 2 ? 330 : 400, { steps: 20 })
      })
    }),
  }
}

/** Milliseconds from a tap on each template until the canvas shows it. */
const timesToNewPoster = (page: Page) =>
  page.evaluate(async () => {
    const templates = document.querySelectorAll<HTMLElement>('[aria-label=模板] button')
    const paper = () =>
      String(document.querySelector('canvas')!.getContext('2d')!.getImageData(4, 600, 1, 1).data)
    const times: number[] = []
    for (let turn = 1; turn <= 7; turn++) {
      const [before, start] = [paper(), performance.now()]
      templates[turn % templates.length].click()
      while (paper() === before) {
        await new Promise(requestAnimationFrame)
        if (performance.now() - start > 30_000) throw new Error('no new poster')
      }
      // after this frame is rendered
      await new Promise(resolve => setTimeout(resolve))
      times.push(performance.now() - start)
    }
    return times
  })
