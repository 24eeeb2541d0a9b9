import postcss from 'postcss'
import { expect, test } from 'vitest'
import { olderWebViews } from './olderWebViews'

const built = (css: string) => postcss([olderWebViews]).process(css, { from: undefined }).css
const squeezed = (css: string) => css.replace(/\s/g, '')

test.each([
  ['a { translate: 0 calc(-1 * var(--x)) }', 'a { transform: translate(0, calc(-1 * var(--x))) }'],
  ['a { transition: opacity 1s, rotate 1s }', 'a { transition: opacity 1s, transform 1s }'],
  ['a { overflow: clip }', 'a { overflow: hidden } @supports (overflow: clip) { a { overflow: clip } }'],
])('%s', (css, older) => {
  expect(squeezed(built(css))).toBe(squeezed(older))
})

test('refuses a rule with two transforms, since only the last one would apply', () => {
  expect(() => built('a { scale: 2; transform: translateX(1px) }')).toThrow('one transform')
})
