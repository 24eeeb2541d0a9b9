import { expect, test } from 'vitest'
import { handlePhotoTemplate, type TemplateReply } from '@/studio/photo/templates'
import { postersFor, sloganRows } from './poster'

const upright = (_id: string, more: Partial<TemplateReply> = {}) =>
  handlePhotoTemplate({ _id, template: '', imgWidth: 3, imgHeight: 4, ...more }, '')
const ranged = (id: string, min: number, max: number) => upright(id, { extend: { sizeData: { min, max } } })

const mixed = [
  upright('a', { tempGroupId: 3 }),
  upright('wide', { imgWidth: 5 }),
  upright('b', { tempGroupId: 7 }),
  upright('c', { tempGroupId: 3 }),
]

test.each([
  ['an upright photo, the higher group first', mixed, 900, [['b'], ['a', 'c']]],
  ['a landscape photo', mixed, 1600, [['wide']]],
  ['a square photo', mixed, 1200, []],
  ['ranges that all templates have', [ranged('in', 0.6, 0.75), ranged('out', 0.76, 0.9)], 900, [['in']]],
  ['ranges that only some have', [ranged('out', 0.76, 0.9), upright('any')], 900, [['out', 'any']]],
])('posters for %s', (_, templates, width, ids) => {
  expect(postersFor(templates, width, 1200).map(group => group.templates.map(({ id }) => id))).toEqual(ids)
})

test('groups without a name are numbered', () =>
  expect(postersFor(mixed, 900, 1200).map(({ name }) => name)).toEqual(['第1组', '第2组']))

test.each([
  ['', 10, 2, []],
  ['一二三四五六', 10, 2, ['一二三四五六']],
  ['一二三四五六七', 10, 2, ['一二三四五', '六七']],
  ['一二三四五六七八九', 9, 2, ['一二三四', '五六七八']],
  ['一二三四五六七', 4, 1, ['一二三四五六七']],
  ['一\n二\n三', 10, 2, ['一', '二', '三']],
  ['一', 0, 2, []],
  ['一👨‍👩‍👧三😀', 4, 2, ['一👨‍👩‍👧', '三😀']],
])('"%s" with at most %i characters in %i rows', (text, maxWord, rows, printed) => {
  expect(sloganRows(text, maxWord, rows)).toEqual(printed)
})
