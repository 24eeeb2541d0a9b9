import { expect, it, vi } from 'vitest'
import { listOf } from './replies'
import { whenErrorIsReported } from './reportError'

it('leaves out and reports an invalid element, and keeps the others', () => {
  const report = vi.fn()
  whenErrorIsReported(report)
  const cities = [{ name: '苏州市' }, {}, { name: '上海市' }] as { name: string }[]
  expect(listOf(cities, ({ name }) => name.replace('市', ''))).toEqual(['苏州', '上海'])
  expect(report).toHaveBeenCalledExactlyOnceWith(expect.stringContaining('TypeError'))
})
