import { expect, test } from 'vitest'
import { toConfession, toGraduation, toGuofeng, toPrincess, toSchool } from './records'

const linked = { scriptUrl: 'https://a.example' }
const web = { type: 'jump_h5', content: 'https://a.example' }

test.each([
  ['a school entry', toSchool({ activityModule: { studentActivity: linked } }).entries, undefined],
  ['a graduation sample', toGraduation({ exploreSelf: [linked] }).groups[1].cards, undefined],
  ['a graduation tile', toGraduation({ activityModule: { goldGraduationPackage: linked } }).packages, web],
  ['a graduation board card', toGraduation({ bulletinBoard: [linked] }).board, web],
  ['a national-style board card', toGuofeng({ officialContent: [linked] }).board, undefined],
  ['the hall without its board', [toConfession({ officialContent: [{ cardList: [linked] }] }).hall], web],
])('%s with only an address leads to %j', (_, cards, action) => {
  expect(cards.map(card => card?.action)).toEqual([action])
})

test('a look without cards has no tab, and missing parts of the reply are left out', () => {
  const { groups, tagId, luckyDraw } = toPrincess({
    shootingStrategy: [
      { name: '月光' },
      { name: '森林', imgTypeModules: [{ name: '花冠' }, { name: '姐妹', modules: [linked] }] },
    ],
  })
  expect(groups.map(({ parent, name }) => [parent?.name, name])).toEqual([['森林', '姐妹']])
  expect([tagId, luckyDraw]).toEqual([undefined, undefined])
})
