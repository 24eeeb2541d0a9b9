import { expect, it } from 'vitest'
import type { PriceRowReply } from '../price/records'
import { priceSelection } from './pricing'
import { Kind, type SkuReply, type SkuSelectorReply, toSkuSelector } from './records'
import { build } from './selection'

const limit = { whiteCompositeConditions: [['4_1']] }

/** One style with a pack of three photos. All optional lists are missing. */
const reply = (prices: PriceRowReply[]): SkuSelectorReply => ({
  attributes: [
    {
      type: Kind.Style,
      attributeId: 1,
      name: '风格',
      values: [
        { valueId: '11', name: '商务', skuIds: [101] },
        { valueId: '12', name: '复古' },
      ],
    },
    { type: Kind.Pets, attributeId: 2, name: '宠物', skuIds: [101] },
    {
      type: Kind.Pack,
      attributeId: 3,
      name: '加修',
      skuIds: [101],
      values: [
        {
          valueId: '53',
          name: '3 张',
          skuIds: [101],
          limit,
          items: [{ serviceId: 53, servicePackageId: 53, num: 3, type: 'jxjy' }],
        },
      ],
    },
  ],
  skus: [{ skuId: 101, minPeopleNum: 1, photoNum: 1, prices } as SkuReply],
  defaultSkus: [{ defaultSkuId: 101, defaultConditions: ['5_53'] }, { defaultSkuId: 102 }],
})

it.each<[string, PriceRowReply[]]>([
  ['numbers', [{ from: 'area', price: 299, jxjyPrice: { now: 30 } }]],
  ['a photo price as text', [{ from: 'area', price: 299, jxjyPrice: { now: '30' } }]],
  ['all as text', [{ from: 'area', price: '299.00', addPeoplePrice: '100', jxjyPrice: '30' }]],
  ['a row without a price', [{ from: 'area' } as PriceRowReply, { from: 'base', price: 299, jxjyPrice: 30 }]],
])('prices a product with three extra photos from %s', (_, prices) => {
  expect(priceSelection(build(toSkuSelector(reply(prices))), [])?.price).toBe(389)
})
