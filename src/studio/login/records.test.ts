import { expect, it } from 'vitest'
import { hasPasswordChars } from './records'

it('takes all that a keyboard writes in ASCII, but for blanks and six marks', () => {
  const ascii = Array.from({ length: 128 }, (_, code) => String.fromCharCode(code))
  const printable = ascii.filter(letter => letter >= ' ' && letter <= '~')
  expect(printable.filter(letter => !hasPasswordChars(letter)).join('')).toBe(' [\\]{|}')
  expect(['', 'a\n', 'é', '密码'].filter(hasPasswordChars)).toEqual([])
})
