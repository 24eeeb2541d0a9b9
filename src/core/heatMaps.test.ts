import { beforeEach, expect, it, vi } from 'vitest'
import { sensors } from './analytics'
import { recordHeatMaps } from './heatMaps'
import { showPage } from './navigation/stack'
import type { Destination } from './navigation/table'

vi.useFakeTimers()
const mark = vi.spyOn(sensors, 'mark').mockImplementation(() => {})
const marks = () => mark.mock.calls.map(([name, data]) => ({ name, ...data }))
recordHeatMaps()

const open = (page: string, depth: number) =>
  showPage({ row: { page }, params: {}, address: page } as Destination, depth)
const find = (selector: string) => document.querySelector(selector)!
function scroll(selector: string, top: number) {
  find(selector).scrollTop = top
  find(selector).dispatchEvent(new Event('scroll'))
}
function show(state: DocumentVisibilityState) {
  vi.spyOn(document, 'visibilityState', 'get').mockReturnValue(state)
  document.dispatchEvent(new Event('visibilitychange'))
}

let run = 0
beforeEach(async () => {
  document.body.innerHTML =
    '<main><ul></ul><p></p><button class="call"><b>13800000000</b></button></main><a class="tab"></a>'
  open(`/list-${++run}`, 0)
  await vi.advanceTimersByTimeAsync(0)
  mark.mockClear()
})

it('records the position of taps on controls, without their text', () => {
  scroll('main', 500)
  for (const selector of ['b', 'p', 'a'])
    find(selector).dispatchEvent(new MouseEvent('click', { bubbles: true, clientX: 30, clientY: 40 }))
  expect(marks()).toMatchObject([
    { name: 'heat_click', element: 'button.call', x: 30, y: 540 },
    { name: 'heat_click', element: 'a.tab', x: 30, y: 40 },
  ])
  expect(JSON.stringify(marks())).not.toContain('13800000000')
})

it('records how long a position is read, without scrolling and time in the background', async () => {
  const list = `/list-${run}`
  const steps: [() => void, number][] = [
    [() => scroll('main', 100), 500],
    [() => scroll('main', 800), 1500],
    [() => scroll('ul', 20), 1500],
    [() => open('/detail', 1), 4000],
    [() => open(list, 0), 5000],
    [() => show('hidden'), 60_000],
    [() => show('visible'), 0],
  ]
  for (const [step, wait] of steps) {
    step()
    await vi.advanceTimersByTimeAsync(wait)
  }
  expect(marks()).toMatchObject([
    { name: 'heat_stay', page: list, top: 800, duration: 3000 },
    { name: 'heat_stay', page: '/detail', top: 0, duration: 4000 },
    { name: 'heat_stay', page: list, top: 800, duration: 5000 },
  ])
})
