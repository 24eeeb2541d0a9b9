import { expect, test } from 'vitest'
import { stepsOf } from './steps'

test.each([
  ['allProduct', [{ top: '44px' }, {}]],
  ['profile', [{ paddingTop: '22px' }, { paddingTop: '22px' }]],
  ['milestone', [{ marginTop: '-44px' }, { marginTop: '-44px' }]],
  ['service', [{}, {}]],
] as const)('a navigation bar moves the pictures of the guide "%s" by %j', (type, shifts) => {
  const plain = structuredClone(stepsOf(type))
  expect(stepsOf(type, 44).map(({ pictures }) => pictures)).toEqual(
    plain.map(({ pictures }) => pictures.map((picture, index) => ({ ...picture, ...shifts[index] }))),
  )
  expect(stepsOf(type)).toEqual(plain)
})
