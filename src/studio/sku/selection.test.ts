import { expect, it } from 'vitest'
import { toCartItems, toChoices } from './chosen'
import { optionRows, thumbnails } from './lists'
import { priceSelection } from './pricing'
import { type Attribute, type AttributeValue, Kind, type Sku, type SkuSelector } from './records'
import { build, choose, type Selection, setCount, setPieces, tapStyle } from './selection'

const whiteFor = (...keys: string[]) => ({ whiteCompositeConditions: keys.map(key => [key]) })
const value = (valueId: string, name: string, skuIds: number[], more: Partial<AttributeValue> = {}) => ({
  valueId,
  name,
  skuIds,
  ...more,
})

/** Two styles: 101 allows pets, 102 does not. A third one, 103, shares its people with 102. */
const style: Attribute = {
  type: Kind.Style,
  attributeId: 1,
  name: '风格',
  skuIds: [101, 102, 103],
  limit: { isRequired: true, isMultiple: true },
  values: [value('11', '商务', [101]), value('12', '复古', [102]), value('13', '清新', [103])],
}
const people: Attribute = {
  type: Kind.People,
  attributeId: 2,
  name: '人数',
  skuIds: [101],
  values: [value('1', '1人', [101], { limit: { defaultNum: 1, minNum: 1, maxNum: 4 } })],
}
const otherPeople: Attribute = {
  ...people,
  attributeId: 3,
  skuIds: [102, 103],
  values: [value('1', '1人', [102, 103], { limit: { defaultNum: 1, minNum: 1, maxNum: 2 } })],
}
const pets: Attribute = {
  type: Kind.Pets,
  attributeId: 4,
  name: '宠物',
  skuIds: [101],
  values: [value('0', '宠物', [101], { limit: { minNum: 0, maxNum: 2 } })],
}
const services: Attribute = {
  type: Kind.Service,
  attributeId: 5,
  name: '服务',
  skuIds: [101, 102, 103],
  limit: { isMultiple: true },
  values: [
    value('61', '妆发', [101, 102], { limit: whiteFor('4_1', '4_2', '4+7_2') }),
    value('62', '服装', [101, 102], { limit: whiteFor('4_1') }),
  ],
}
const quality: Attribute = {
  type: Kind.Service,
  attributeId: 6,
  name: '精修',
  skuIds: [102, 103],
  limit: { isRequired: true },
  values: [
    value('63', '标准', [102, 103], { limit: whiteFor('4_1') }),
    value('64', '升级', [102, 103], { limit: whiteFor('4_1', '4_2') }),
  ],
}
const retail: Attribute = {
  type: Kind.Retail,
  attributeId: 7,
  name: '好物',
  skuIds: [101],
  values: [value('81', '相框', [101], { limit: { minNum: 2, maxNum: 9, ...whiteFor('4_1', '4_2') } })],
}

const sku = (skuId: number, price: number, pet?: object): Sku => ({
  skuId,
  name: `SKU ${skuId}`,
  parentId: 1004,
  parentName: '形象照',
  minPeopleNum: 1,
  maxPeopleNum: 4,
  photoNum: 1,
  shooting: { pet },
  prices: [{ from: 'area', price, addPeoplePrice: 100 }],
  services: [61, 62, 63, 64].map(serviceId => ({
    serviceId,
    name: `服务 ${serviceId}`,
    type: 'service',
    prices: [{ from: 'area' as const, price: serviceId }],
  })),
  servicePackages: [],
})

const record = (defaultSkus: SkuSelector['defaultSkus'] = start(101, '1_11', '4_1')): SkuSelector => ({
  name: '',
  defaultSkuIds: defaultSkus.map(({ defaultSkuId }) => defaultSkuId),
  attributes: [style, people, otherPeople, pets, services, quality, retail],
  skus: [sku(101, 299, { max: 2 }), sku(102, 199), sku(103, 99)],
  defaultSkus,
})
const start = (defaultSkuId: number, ...defaultConditions: string[]) => [{ defaultSkuId, defaultConditions }]

const count =
  (kind: Kind) =>
  (count: number, styleId = '11') =>
  (selection: Selection) =>
    setCount(
      selection,
      selection.styles.find(({ valueId }) => valueId === styleId)!,
      kind,
      count,
    )
const tap = {
  style: (id: string) => (selection: Selection) => tapStyle(selection, id),
  extra: (group: Attribute, id: string) => (selection: Selection) => choose(selection, group, id),
  people: count(Kind.People),
  pets: count(Kind.Pets),
}
const after = (selection: Selection, ...taps: ((selection: Selection) => Selection)[]) =>
  taps.reduce((current, tap) => tap(current), selection)
const conditions = (selection: Selection) =>
  toChoices(selection, 1004).map(({ selectorConditions }) => selectorConditions.join(' '))

it.each<[string, ((selection: Selection) => Selection)[], string[]]>([
  ['starts with the preselection', [], ['1_11 4_1 7_0']],
  ['keeps the only style', [tap.style('11')], ['1_11 4_1 7_0']],
  ['adds a second style with its required extras', [tap.style('12')], ['1_11 4_1 7_0', '1_12 4_1 6_63']],
  [
    'adds a shared service to all styles that support it',
    [tap.style('12'), tap.style('13'), tap.extra(services, '61')],
    ['1_11 4_1 7_0 6_61', '1_12 4_1 6_61 6_63', '1_13 4_1 6_63'],
  ],
  [
    'removes services that are unavailable for more people, and does not restore them',
    [tap.extra(services, '61'), tap.extra(services, '62'), tap.people(2), tap.people(1)],
    ['1_11 4_1 7_0 6_61'],
  ],
  [
    'counts pets as people when it checks services',
    [tap.extra(services, '61'), tap.extra(services, '62'), tap.pets(1)],
    ['1_11 4_1 7_1 6_61'],
  ],
  [
    'restores a service that was unavailable with pets',
    [tap.extra(services, '62'), tap.pets(1), tap.pets(0)],
    ['1_11 4_1 7_0 6_62'],
  ],
  [
    'removes a shared service also from a style that cannot have it for now',
    [tap.style('12'), tap.extra(services, '62'), tap.pets(1), tap.extra(services, '62'), tap.pets(0)],
    ['1_11 4_1 7_0', '1_12 4_1 6_63'],
  ],
  [
    'restores a service that one of the styles could not have for a moment',
    [tap.style('12'), tap.extra(services, '61'), tap.people(2, '12'), tap.people(3), tap.people(1)],
    ['1_11 4_1 7_0 6_61', '1_12 4_2 6_61 6_64'],
  ],
  [
    'does not restore it when meanwhile none could have it',
    [tap.style('12'), tap.extra(services, '62'), tap.people(2), tap.people(2, '12'), tap.people(1)],
    ['1_11 4_1 7_0', '1_12 4_2 6_64'],
  ],
  [
    'replaces a required extra that becomes unavailable',
    [tap.style('12'), tap.style('11'), tap.people(2, '12')],
    ['1_12 4_2 6_64'],
  ],
  ['keeps a required extra', [tap.style('12'), tap.extra(quality, '63')], ['1_11 4_1 7_0', '1_12 4_1 6_63']],
  [
    'starts a new style with its usual people, also when another has changed theirs',
    [tap.style('12'), tap.style('11'), tap.people(2, '12'), tap.style('13')],
    ['1_12 4_2 6_64', '1_13 4_1 6_63'],
  ],
  [
    'replaces a required extra only for the style that can no longer have it',
    [tap.style('12'), tap.style('13'), tap.people(2, '12')],
    ['1_11 4_1 7_0', '1_12 4_2 6_64', '1_13 4_1 6_63'],
  ],
  [
    'gives a required extra that one style has to the others, too',
    [tap.style('12'), tap.style('13'), tap.people(2, '12'), tap.extra(quality, '64')],
    ['1_11 4_1 7_0', '1_12 4_2 6_64', '1_13 4_1 6_64'],
  ],
  [
    'replaces a single choice, and starts a new style with the usual one',
    [tap.style('12'), ...['64', '63', '64'].map(id => tap.extra(quality, id)), tap.style('13')],
    ['1_11 4_1 7_0', '1_12 4_1 6_64', '1_13 4_1 6_63'],
  ],
  [
    'selects a required extra for all styles that can have it, and leaves the others theirs',
    [
      tap.style('12'),
      tap.style('13'),
      tap.people(2, '12'),
      tap.extra(quality, '64'),
      tap.extra(quality, '64'),
      tap.extra(quality, '63'),
    ],
    ['1_11 4_1 7_0', '1_12 4_2 6_64', '1_13 4_1 6_63'],
  ],
  [
    'resets a style that is removed and added again',
    [tap.people(3), tap.style('12'), tap.style('11'), tap.style('11')],
    ['1_11 4_1 7_0', '1_12 4_1 6_63'],
  ],
])('%s', (_rule, taps, expected) => {
  expect(conditions(after(build(record()), ...taps))).toEqual(expected)
})

it('always has one of several extras that it needs', () => {
  const needed = { ...services, limit: { isRequired: true, isMultiple: true } }
  const taps: [(selection: Selection) => Selection, string][] = [
    [tap.extra(needed, '62'), '1_11 4_1 7_0 6_61 6_62'],
    [tap.extra(needed, '61'), '1_11 4_1 7_0 6_62'],
    [tap.extra(needed, '62'), '1_11 4_1 7_0 6_62'],
    [tap.pets(1), '1_11 4_1 7_1 6_61'],
    [tap.pets(0), '1_11 4_1 7_0 6_62'],
  ]
  let selection = build({ ...record(), attributes: [style, people, pets, needed] })
  for (const [tap, expected] of taps) {
    selection = tap(selection)
    expect(conditions(selection)).toEqual([expected])
  }
})

it('replaces the style of a cart entry, even if the product allows several', () => {
  const selection = after(build(record(), { single: true }), tap.people(3), tap.style('12'))
  expect(conditions(selection)).toEqual(['1_12 4_1 6_63'])
})

it('keeps the extras of a style while the customer looks at another one', () => {
  const taps = [
    tap.extra(services, '61'),
    tap.extra(retail, '81'),
    tap.style('13'),
    tap.people(2, '13'),
    tap.style('11'),
  ]
  expect(conditions(after(build(record(), { single: true }), ...taps))).toEqual(['1_11 4_1 7_0 6_61 8_81_2'])
})

it('shows an extra with the price of the styles that have it', () => {
  const selection = after(build(record()), tap.style('12'), tap.style('13'), tap.people(2, '12'))
  const [, { values }] = optionRows(selection).services
  expect(values.map(({ styles, price }) => [styles, price])).toEqual([
    ['清新', 63],
    ['复古', 64],
  ])
})

it('starts with an earlier selection', () => {
  const selection = build(record(start(101, '1_11', '4_2', '7_1', '8_81_3', '8_8_1')))
  expect(toChoices(selection, 1004)).toEqual([
    {
      spuId: 1004,
      skuId: 101,
      selectorConditions: ['1_11', '4_2', '7_1', '8_81_3'],
      selectorName: ['商务', '相框'],
      totalShootNum: 3,
      serviceList: ['81'],
    },
  ])
})

it('starts with an earlier selection of several styles', () => {
  const selection = build(record([...start(101, '1_11', '4_1'), ...start(102, '1_12', '4_2', '6_61')]))
  expect(conditions(selection)).toEqual(['1_11 4_1 7_0', '1_12 4_2 6_61 6_64'])
})

it('does not confuse a pack of photos with the service of the same id', () => {
  const packs: Attribute = {
    type: Kind.Pack,
    attributeId: 8,
    name: '加修',
    skuIds: [101],
    values: [
      value('61', '加修 3 张', [101], {
        items: [{ serviceId: 9, servicePackageId: 61, num: 3, type: 'jxjy' }],
        limit: whiteFor('4_1'),
      }),
    ],
  }
  const selection = choose(build({ ...record(), attributes: [style, people, packs] }), packs, '61')
  expect(toCartItems(selection)).toMatchObject([{ subjectJxjyNum: 3, services: [] }])
})

it('counts goods per piece, starting with the minimum', () => {
  const chosen = choose(build(record()), retail, '81')
  const more = setPieces(chosen, retail, '81', 5)
  const again = after(more, tap.extra(retail, '81'), tap.extra(retail, '81'))
  expect([chosen, more, again].map(selection => optionRows(selection).retail[0].values[0].count)).toEqual([
    2, 5, 2,
  ])
})

it('starts with the minimum of goods that an earlier selection has without a number', () => {
  expect(conditions(build(record(start(101, '1_11', '4_1', '8_81'))))).toEqual(['1_11 4_1 7_0 8_81_2'])
})

it('keeps the pieces of required goods that are tapped again', () => {
  const frame = { ...retail, limit: { isRequired: true } }
  const selection = build({ ...record(), attributes: [style, people, frame] })
  const tapped = choose(setPieces(selection, frame, '81', 5), frame, '81')
  expect(conditions(tapped)).toEqual(['1_11 4_1 8_81_5'])
})

it('limits people and pets to a common maximum', () => {
  const counts = (...taps: Parameters<typeof after>[1][]) =>
    optionRows(after(build(record()), ...taps)).counts.map(({ min, max }) => [min, max])
  expect(counts()).toEqual([
    [1, 4],
    [0, 2],
  ])
  expect(counts(tap.people(3), tap.pets(1))).toEqual([
    [1, 3],
    [0, 1],
  ])
})

it('prices, shows and books the same extras', () => {
  const selection = after(
    build(record()),
    tap.extra(services, '62'),
    tap.style('12'),
    tap.pets(1), // hides 62 for the first style
  )
  expect(thumbnails(selection).map(({ name }) => name)).toEqual(['商务', '复古', '复古服装', '复古标准'])
  expect(toCartItems(selection).map(({ services }) => services!.map(({ id }) => id))).toEqual([[], [62, 63]])
  // a pet costs as much as a second person
  expect(priceSelection(selection, [])?.price).toBe(299 + 100 + 199 + 62 + 63)
})

it('offers no options for a product that cannot be booked', () => {
  const selection = build({ ...record(), invalidCause: 'off' })
  expect(priceSelection(selection, [])).toBeUndefined()
  expect(optionRows(selection).counts).toEqual([])
})

it("adds each style's price for a shared service, in any order of taps", () => {
  const offer = record()
  offer.skus[0].services[0].prices[0].price = 50.1
  offer.skus[1].services[0].prices[0].price = 80.2
  const orders = [
    [tap.style('12'), tap.extra(services, '61')],
    [tap.extra(services, '61'), tap.style('12'), tap.people(1)],
  ]
  for (const taps of orders) {
    const selection = after(build(offer), ...taps)
    expect(priceSelection(selection, [])?.price).toBe(691.3)
    expect(optionRows(selection).services[0].values[0].price).toBe(130.3)
  }
})

it('selects a style with the SKU of its first option', () => {
  const styles = { ...style, values: [value('11', '商务', [101]), value('12', '复古', [102, 103])] }
  const sizes = {
    ...style,
    type: Kind.Option,
    attributeId: 9,
    values: [value('1', '1张', [101, 103]), value('2', '2张', [102])],
  }
  const selection = build({ ...record(), attributes: [styles, sizes] }, { single: true })
  expect(priceSelection(tapStyle(selection, '12'), [])?.price).toBe(99)
})
