import { expect, test } from 'vitest'
import * as validators from './validators'

const cases: [keyof typeof validators, string[], string[]][] = [
  ['validatePhone', ['13800000001'], ['23800000001', '1380000000', '138-0000-0001', '13800000001\n', '']],
  ['validatePhoneLooseMode', ['0571-88888888', '110'], ['', '+86571', '0571 8888']],
  ['validateSmscode', ['012345'], ['', '12345', '1234567', '12345a']],
  [
    'validateTaxNumber',
    ['91330100MA27XYZ12K', '123456789012345', '12345678901234567890'],
    ['1234567890123456', '1234567890123456789', '91330100ma27xyz12k'],
  ],
  ['validateBankAccount', ['62220000', '6'.repeat(30)], ['6222000', '6'.repeat(31), '6222 0000 0000']],
  [
    'validateEmail',
    ['a_b-c.d@mail.example.com', '小满@example.cn'],
    ['a@b', 'a@example.c', 'a@example.abcdefghi', 'a b@example.com', 'a@b.com,c@d.com'],
  ],
  ['validateUserName', ['林小满', 'Xiao_man1', '满'.repeat(20)], ['', '林 小满', '满'.repeat(21), '林·小满']],
]

test.each(cases)('%s', (name, good, bad) => {
  expect(
    good.filter(text => !validators[name](text)),
    'refused',
  ).toEqual([])
  expect(
    bad.filter(text => validators[name](text)),
    'accepted',
  ).toEqual([])
})
