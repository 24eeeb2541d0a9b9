import { expect, it } from 'vitest'
import { readParams } from '@/core/navigation/params'
import { PRODUCT_PARAMS, readOptions } from './options'

const chosen = { selectorName: '自然光', selectorConditions: '1_100402,4_2', defaultSkuId: '100402' }
const start = [{ defaultSkuId: 100402, defaultSelectorConditions: ['1_100402', '4_2'] }]

it.each([
  ['an earlier choice', chosen, start, true],
  ['conditions without a name', { ...chosen, selectorName: undefined }, undefined, false],
  ['an invalid SKU id', { ...chosen, defaultSkuId: 'x' }, undefined, false],
  ['a list of SKUs', { defaultSkus: JSON.stringify(start) }, start, false],
  ['an incomplete list', { defaultSkus: '[{"defaultSkuId":10' }, undefined, false],
])('reads the preselection from %s', (_, params, defaultSkus, opens) => {
  expect(readOptions(readParams(PRODUCT_PARAMS, { showPid: '1004', ...params }))).toMatchObject({
    spuId: 1004,
    defaultSkus,
    opens,
  })
})
