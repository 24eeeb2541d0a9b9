import type { Page } from '@playwright/test'
import { range } from 'es-toolkit'
import type { DayStoreReply } from '../../../src/studio/reservation/days'
import type { Bench } from '../bench'
import { framesOfScrolling, timeToNextPage } from '../gestures'
import { inMs, timed } from '../rounds'

const SLOTS = '.slots button'

const manyStores = (): DayStoreReply[] =>
  range(100).map(index => ({
    storeId: index + 1,
    storeName: `第${index + 1}店`,
    storeType: 'blue',
    storeCityId: 330100000,
    priceAreaId: 2,
    storeAddress: '上城区湖滨路 28 号二楼',
    productGroup: [{ productId: 100401 }],
    multiReservationTimes: range(22).map(slot => ({
      time: `${10 + Math.floor(slot / 2)}:${slot % 2 ? '30' : '00'}`,
    })),
  }))

export default async ({ backendOfTests: backend, onPhone }: Bench) => {
  async function openTimes(page: Page) {
    await page.goto(`${backend.url}/tests/pages/index.html#/optionSheet?spuId=1004`)
    await page.getByRole('button', { name: '确定' }).click()
    await page.getByRole('dialog').waitFor({ state: 'detached' })
    await page.getByRole('button', { name: 'Book' }).evaluate(button => (button.id = 'book'))
    return timeToNextPage(page, { tap: '#book', content: SLOTS })
  }

  const firstSlots = await timed(() => onPhone(openTimes, { inCity: true }))
  backend.answer('POST /appointment_platform/order/reservation/multi_list_one_day', ({ data }) =>
    data.page === 1 ? manyStores() : [],
  )
  return onPhone(
    async page => {
      await openTimes(page)
      return {
        'from a tap to the first free slots': firstSlots,
        'from a tap to the marked slot, 100 stores': inMs(await timesToMark(page)),
        '100 stores of 22 slots, frames above 50 ms': await framesOfScrolling(page, 20),
      }
    },
    { inCity: true },
  )
}

const timesToMark = (page: Page) =>
  page.evaluate(async slots => {
    const times: number[] = []
    for (const slot of [...document.querySelectorAll<HTMLElement>(slots)].slice(0, 10)) {
      await new Promise(resolve => setTimeout(resolve, 600))
      const start = performance.now()
      slot.click()
      await new Promise(requestAnimationFrame)
      if (slot.ariaPressed !== 'true') throw new Error('the slot is not marked in the next frame')
      await new Promise(resolve => setTimeout(resolve))
      times.push(performance.now() - start)
    }
    return times
  }, SLOTS)
