import { expect, it } from 'vitest'
import { type Sku, Kind } from '../sku/records'
import { build } from '../sku/selection'
import { toSubPackageDetail } from './records'
import { fillSlots } from './slots'
import type { PackagePick } from './store'

const group = (groupId: number, minSelect: number, ...spuIds: number[]) => ({
  groupId,
  name: '',
  limit: { minSelect, maxSelect: 1 },
  spus: spuIds.map(spuId => ({ spuId, name: '', minSalePrice: 100 })),
})
/** The first slot takes product 1 or 2, the second one is optional. */
const subPackage = toSubPackageDetail({
  packageId: 7,
  subPackageId: 70,
  name: '',
  minSalePrice: 0,
  minOriginalPrice: 0,
  groups: [group(1, 1, 1, 2), group(2, 0, 3)],
})
const rules = [{ id: 70, rule: { pipe: [{ name: 'DecreaseApply', payload: { decrease: 60.5 } }] } }]

function pick(
  groupId: number,
  spuId: number,
  price: number,
  more: Partial<PackagePick> = {},
  subPackageId = 70,
) {
  const skuId = spuId * 10
  const sku: Sku = {
    skuId,
    name: '',
    parentId: spuId,
    parentName: '',
    minPeopleNum: 1,
    maxPeopleNum: 1,
    photoNum: 1,
    prices: [{ from: 'area', price }],
    services: [],
    servicePackages: [],
  }
  const selection = build({
    name: '',
    defaultSkuIds: [skuId],
    attributes: [
      {
        type: Kind.Style,
        attributeId: 1,
        name: '',
        skuIds: [skuId],
        values: [{ valueId: '1', name: '', skuIds: [skuId] }],
      },
    ],
    skus: [sku],
    defaultSkus: [{ defaultSkuId: skuId, defaultConditions: [] }],
  })
  return {
    groupId,
    spuId,
    defaultSkuId: skuId,
    selectName: [],
    selectorConditions: [],
    price,
    isActive: true,
    skuData: { packageId: 7, subPackageId, selection },
    ...more,
  }
}

const replaced = { isActive: false }

it.each([
  ['nothing', [], [0, 0], false, 0],
  ['one slot', [pick(1, 1, 299)], [1, 0], false, 299],
  ['every slot', [pick(1, 1, 299), pick(2, 3, 100.1)], [1, 1], true, 338.6],
  ['another product', [pick(1, 1, 299, replaced), pick(1, 2, 199), pick(2, 3, 100)], [1, 1], true, 238.5],
  ['a second product for a full slot', [pick(1, 1, 299), pick(1, 2, 199)], [1, 0], false, 199],
  ['other options', [pick(1, 1, 299, replaced), pick(1, 1, 259)], [1, 0], false, 259],
  ['a slot of another sub-package', [pick(1, 1, 299), pick(2, 3, 100, {}, 71)], [1, 0], false, 299],
])('with %s chosen', (_, picks, counts, isSelectAll, price) => {
  const filled = fillSlots(subPackage, rules, picks)
  expect(filled.slots.map(({ selectNum }) => selectNum)).toEqual(counts)
  expect(filled).toMatchObject({ isSelectAll, price: { price } })
})

it('fills a slot for two products with the last two', () => {
  const [first] = subPackage.groups
  const spuList = [1, 2, 3].map(spuId => ({ ...first.spuList[0], spuId }))
  const forTwo = { ...subPackage, groups: [{ ...first, spuList, maxSelect: 2 }], maxSelect: 2 }
  const filled = fillSlots(forTwo, rules, [pick(1, 2, 299), pick(1, 1, 199), pick(1, 3, 100)])
  expect(filled).toMatchObject({
    isSelectAll: true,
    picked: [{ spuId: 1 }, { spuId: 3 }],
    price: { price: 238.5 },
  })
})

it('fills a single slot with products of several groups', () => {
  const spus = [1, 2].map(id => ({ spuId: id, groupId: String(id), name: '' }))
  const slot = { groupId: 0, name: '', limit: { minSelect: 2, maxSelect: 2 }, spus }
  const single = toSubPackageDetail({ packageId: 7, subPackageId: 70, name: '', groups: [slot] })
  const filled = fillSlots(single, rules, [pick(1, 1, 299), pick(2, 2, 100)])
  expect(filled).toMatchObject({ isSelectAll: true, price: { price: 338.5 } })
})
