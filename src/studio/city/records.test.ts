import { expect, it } from 'vitest'
import { byLetter, type City, toCity } from './records'

it('groups cities by letter and keeps their order', () => {
  const city = (name: string, pinyin: string) => ({ name, pinyin }) as City
  const cities = [
    city('苏州', 'suzhou'),
    city('没有拼音', ''),
    city('上海', 'Shanghai'),
    city('北京', 'beijing'),
  ]
  expect(byLetter(cities).map(([letter, { length }]) => letter + length)).toEqual(['A1', 'B1', 'S2'])
  expect(byLetter(cities)[2][1].map(({ name }) => name)).toEqual(['苏州', '上海'])
  expect(byLetter([])).toEqual([])
})

it('accepts a city with only a name', () => {
  expect(toCity({ cityId: 7, name: '苏州市' })).toMatchObject({ name: '苏州', pinyin: '', storeType: [] })
})
