import { expect, it } from 'vitest'
import { readParams } from '@/core/navigation/params'
import { PRODUCT_PARAMS, readOptions } from './options'

const chosen = { selectorName: '自然光', selectorConditions: '1_100402,4_2', defaultSkuId: '100402' }
const start = [{ defaultSkuId: 100402, defaultSelectorConditions: ['1_100402', '4_2'] }]

it.each([
  ['an earlier choice', chosen, start, true],
  ['conditions without a name', { ...chosen, selectorName: undefined }, undefined, false],
  ['a SKU that is no number', { ...chosen, defaultSkuId: 'x' }, undefined, false],
  ['a list of its own', { defaultSkus: JSON.stringify(start) }, start, false],
  ['a list that was cut off', { defaultSkus: '[{"defaultSkuId":10' }, undefined, false],
])('starts from %s', (_, params, defaultSkus, opens) => {
  expect(readOptions(readParams(PRODUCT_PARAMS, { showPid: '1004', ...params }))).toMatchObject({
    spuId: 1004,
    defaultSkus,
    opens,
  })
})
