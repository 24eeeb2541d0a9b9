import type { Page } from '@playwright/test'
import { remember } from '../../../tests/fixtures'
import type { Bench } from '../bench'
import { framesOf, wheelOf } from '../gestures'

export default async ({ backend, onPhone }: Bench) => ({
  'moving a photo of 12 megapixels, frames above 50 ms': await onPhone(async page => {
    await remember(page.context(), { login_token: 'account-1' })
    const buffer = await jpegOf(page, 4000, 3000)
    page.on('filechooser', chooser => chooser.setFiles({ name: 'photo.jpg', mimeType: 'image/jpeg', buffer }))
    await page.goto(`${backend.url}/#/reservationData/crop?rectWidth=300`)
    await page.getByRole('button', { name: '选择图片' }).click()
    await page.getByRole('group', { name: '裁剪框' }).hover()
    await page.waitForTimeout(1000)
    return framesOf(page, async () => {
      await page.mouse.down()
      for (const x of [130, 240, 130, 240]) await page.mouse.move(x, 345, { steps: 40 })
    })
  }),

  'scrolling through 485 JPEG licences, frames above 50 ms': await onPhone(async page => {
    // the same picture everywhere, since the stand-in would draw each one during the scroll
    const body = await jpegOf(page, 1000, 700)
    await page.route(/bu_license_/, route => route.fulfill({ body, contentType: 'image/jpeg' }))
    await page.goto(`${backend.url}/#/qualification/buLicenseList`)
    await page.getByAltText('营业执照 1', { exact: true }).waitFor()
    await page.waitForTimeout(1000)
    const turnWheel = await wheelOf(page, 30_000, { speed: 6000 })
    const isAtTheEnd = () => {
      const last = document.querySelector('[alt="营业执照 485"]')
      return !!last && last.getBoundingClientRect().top < innerHeight
    }
    return framesOf(page, async () => {
      while (!(await page.evaluate(isAtTheEnd))) await turnWheel()
    })
  }),
})

async function jpegOf(page: Page, width: number, height: number) {
  const address = await page.evaluate(
    size => {
      const canvas = Object.assign(document.createElement('canvas'), size)
      const pen = canvas.getContext('2d')!
      for (let patch = 0; patch < 4800; patch++) {
        pen.fillStyle = `hsl(${patch * 47} 60% 60%)`
        pen.fillRect((patch % 80) * 50, Math.floor(patch / 80) * 50, 50, 50)
      }
      return canvas.toDataURL('image/jpeg')
    },
    { width, height },
  )
  return Buffer.from(address.split(',')[1], 'base64')
}
