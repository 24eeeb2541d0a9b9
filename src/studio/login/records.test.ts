import { expect, it } from 'vitest'
import { hasPasswordChars, passwordChangeError } from './records'

it('passwords allow all printable ASCII characters except blanks and six marks', () => {
  const ascii = Array.from({ length: 128 }, (_, code) => String.fromCharCode(code))
  const printable = ascii.filter(letter => letter >= ' ' && letter <= '~')
  expect(printable.filter(letter => !hasPasswordChars(letter)).join('')).toBe(' [\\]{|}')
  expect(['', 'a\n', 'é', '密码'].filter(hasPasswordChars)).toEqual([])
})

// each row also breaks the later rules
it.each([
  ['12345', '{', '}', '旧密码有误，密码长度至少六位'],
  ['123456', '{2345', '}', '新密码长度至少为六位'],
  ['{23456', '{23456', '}', '两次新密码输入不一致'],
  ['{23456', '{23456', '{23456', '旧密码与新密码相同'],
  ['123456', 'abc 12', 'abc 12', '密码只能输入数字、英文和英文字符'],
  ['{23456', 'a1-=+b', 'a1-=+b', undefined],
])('changing the password "%s" to "%s", repeated as "%s"', (old, next, repeated, error) => {
  expect(passwordChangeError(old, next, repeated)).toBe(error)
})
