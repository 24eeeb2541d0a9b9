import type { FrameLocator, Page } from '@playwright/test'
import type { Backend } from '../backend/server'
import { expect, readToast } from './fixtures'

/** The app in a browser tab, or in the shell's web view. */
export type App = Page | FrameLocator

/** The current page. Pages below it stay in the document, with equally named fields and buttons. */
export const shown = (page: App) => page.locator('section.page:not([inert])')
export const button = (page: App, name: string | RegExp) =>
  shown(page).getByRole('button', { name, exact: typeof name === 'string' })
export const field = (page: App, placeholder: string) =>
  shown(page).getByPlaceholder(placeholder, { exact: true })
export const codeBoxes = (page: App) => shown(page).getByLabel('验证码', { exact: true })

export const solveCaptcha = (page: App) => page.getByRole('button', { name: '点击完成验证' }).click()
/** Opens a link without reloading the app. */
export const follow = (page: Page, address: string) => page.evaluate(hash => (location.hash = hash), address)

export const sentTo = (backend: Backend, ending: string) =>
  backend.requests.filter(({ call }) => call.endsWith(ending)).map(({ data }) => data)

export async function readNotice(page: Page) {
  await expect(button(page, /我已阅读确认并知悉（\d+s\)/)).toBeDisabled()
  await page.clock.fastForward(10_000)
  await button(page, '我已阅读确认并知悉').click()
}

/** Logs in with an SMS code, beginning on the welcome page. */
export async function proveBySms(page: App, phone: string) {
  await field(page, '请输入手机号码').fill(phone)
  await page.getByRole('checkbox', { name: /已阅读并同意/ }).check()
  await button(page, '登录').click()
  await solveCaptcha(page)
  await codeBoxes(page).fill('123456')
}

export async function loginBySms(page: Page, phone: string) {
  await expect(page).toHaveTitle('登录注册')
  await proveBySms(page, phone)
  await readToast(page, '登录成功')
}

/** A photo whose left half is red and whose right half is blue. */
export async function twoColourPhoto(page: Page) {
  const address = await page.evaluate(() => {
    const canvas = Object.assign(document.createElement('canvas'), { width: 800, height: 400 })
    const pen = canvas.getContext('2d')!
    for (const [index, colour] of ['#f00', '#00f'].entries()) {
      pen.fillStyle = colour
      pen.fillRect(400 * index, 0, 400, 400)
    }
    return canvas.toDataURL('image/png')
  })
  return { name: 'photo.png', mimeType: 'image/png', buffer: Buffer.from(address.split(',')[1], 'base64') }
}

export const NO_PICTURE = { name: 'notes.png', mimeType: 'image/png', buffer: Buffer.from('just words') }
