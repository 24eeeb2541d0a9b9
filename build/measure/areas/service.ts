import { range } from 'es-toolkit'
import type { Bench } from '../bench'

export default async ({ backend, onPhone }: Bench) => ({
  'confirming a search to all of 500 questions drawn (100 ms)': await onPhone(async page => {
    backend.answer('GET /data_center/zeva/faq/getList', () =>
      range(500).map(at => ({ _id: `q${at}`, title: `第 ${at} 个问题：预约的时间可以改吗？` })),
    )
    await page.goto(`${backend.url}/#/questions/search`, { waitUntil: 'networkidle' })
    await page.getByRole('searchbox').fill('预约')
    const time = await page.getByRole('search').evaluate(async (form: HTMLFormElement) => {
      await new Promise(requestAnimationFrame)
      const start = performance.now()
      form.requestSubmit()
      await new Promise(requestAnimationFrame)
      // after this frame is rendered
      await new Promise(resolve => setTimeout(resolve))
      if (document.querySelectorAll('.lined button').length !== 500)
        throw new Error('the results are not there')
      return performance.now() - start
    })
    return `${Math.round(time)} ms`
  }),
})
