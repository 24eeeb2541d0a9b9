import { expect, open, test } from './fixtures'

test('a picked picture is compressed only if it exceeds the size limit', async ({ page }) => {
  await open(page, '/desk')
  const png = await page.screenshot({ clip: { x: 0, y: 0, width: 20, height: 20 }, scale: 'css' })
  for (const [size, result] of [
    [64 * 1024, 'image/jpeg 60'],
    [64 * 1024 - 1, 'image/png 20'],
  ] as const) {
    const chooser = page.waitForEvent('filechooser')
    await page.getByRole('button', { name: 'Pick' }).click()
    await (
      await chooser
    ).setFiles({ name: 'a.png', mimeType: 'image/png', buffer: Buffer.concat([png], size) })
    await expect(page.getByTestId('answer')).toHaveText(result)
  }
})
