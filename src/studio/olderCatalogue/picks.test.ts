/*
 * Runs a customer's choices through the picks functions and compares the outcome as text, counts
 * or cart items. NODE, a category of three shoots and two goods, is the usual starting point, and
 * after() replays a string of taps on its opening picks. Picks are immutable, so FULL can be built
 * once and shared by the tests for items, quantities and restoring. Those tests depend on its
 * exact contents, so a change to the fixtures shifts several expectations at once.
 */
import { expect, it } from 'vitest'
import {
  chooseOptions,
  chooseProducts,
  handleNode,
  isComplete,
  type NodeReply,
  openingPicks,
  optionGroupsOf,
  type Picks,
  picksText,
  type Product,
  restorePicks,
  setPeople,
  setQuantity,
  thumbnails,
  toItems,
} from './'

const IDS = { A: 1, B: 2, C: 3, frame: 8, ring: 9 }
type Name = keyof typeof IDS

/**
 * Sort is the negated id and nodes are sorted in descending order, so the page shows A, B, C,
 * frame, ring.
 */
const product = (name: Name, more: Partial<NodeReply> = {}): NodeReply => ({
  productId: IDS[name],
  categoryId: 10,
  nodeType: 'product',
  name,
  sort: -IDS[name],
  maxPeopleNum: 4,
  price: { price: 100 },
  ...more,
})
const goods = (name: Name, ...sizes: [skuId: number, skuName: string][]) =>
  product(name, {
    isEntity: true,
    retailProductInfo: sizes.map(([skuId, skuName]) => ({
      skuId,
      skuName,
      maxNum: 5,
      retailProductId: IDS[name],
      retailProductName: name,
    })),
  })
const service = (serviceId: number, name: string, maxPeopleNum: number) => ({
  serviceId,
  name,
  maxPeopleNum,
  price: { price: 10 },
})
/**
 * The option id is jxjyNum, so the item for 'nine' carries 8 and not its key, 9.
 */
const grid = (jxjyNum: number, name: string, maxPeople: number) => ({
  key: String(jxjyNum + 1),
  name,
  jxjyNum,
  minPeople: 1,
  maxPeople,
})

/** A has an obligatory styling and two linked goods, B has the frame, C an obligatory print. */
const A: Partial<NodeReply> = {
  defaultPeopleNum: 2,
  retailProductIds: [8, 9],
  groupServices: [
    {
      groupServiceId: 1,
      name: '',
      isRequired: true,
      services: [service(61, 'solo', 1), service(62, 'hair', 3), service(63, 'suit', 2)],
    },
    {
      groupServiceId: 2,
      name: '',
      multiple: true,
      services: [service(64, 'pet', 4), service(65, '四宫格', 4)],
    },
  ],
}
const C: Partial<NodeReply> = {
  needBuyJxjy: true,
  gonggeServices: { name: '', services: [grid(3, 'four', 2), grid(8, 'nine', 3)] },
}
const GOODS = [goods('frame', [81, 'small'], [82, 'large']), goods('ring', [91, 'plain'])]
const category = (...children: NodeReply[]) =>
  handleNode({ categoryId: 10, nodeType: 'category', name: '', children })!
const NODE = category(product('A', A), product('B', { retailProductIds: [8] }), product('C', C), ...GOODS)

/** Applies taps to the initial picks: "B" is a product, "A.hair" an option, "A=3" a number of people. */
function after(taps: string, { node = NODE, multiple = true } = {}) {
  // With NODE, A is already picked here, so a first tap on A removes it.
  let picks = openingPicks(node)
  for (const tap of taps.split(' ').filter(Boolean)) {
    const [name, value] = tap.split(/[.=]/)
    const tapped = node.children.find(child => child.name === name)!
    if (!value) picks = chooseProducts(node, picks, tapped, multiple)
    else if (tap.includes('=')) picks = setPeople(picks, tapped, Number(value))
    else picks = tapOption(picks, tapped, value)
  }
  return picks
}
function tapOption(picks: Picks, tapped: Product, name: string) {
  const [[group, id]] = optionGroupsOf(tapped).flatMap(group =>
    group.options.filter(option => option.name === name).map(({ id }) => [group, id] as const),
  )
  return chooseOptions(picks, tapped.id, group, id)
}

// A's usual 2 people rule out solo, which admits 1, so hair is the first that fits; with 4 people
// hair's limit of 3 fails as well and nothing is preselected. C with 3 people is too many for four
// but not for nine.
it.each<[string, Product, string]>([
  ['the first suitable option and the first linked goods', NODE, 'A-hair、frame-small'],
  ['no option when none is suitable', category(product('A', { ...A, defaultPeopleNum: 4 })), 'A'],
  ['an obligatory print', category(product('C', { ...C, defaultPeopleNum: 3 })), 'C-nine'],
  ['a shoot, even when goods come first', category({ ...GOODS[1], sort: 9 }, product('B')), 'B'],
  ['a product without a category', handleNode(product('B'))!, 'B'],
  ['nothing when there are only goods', category(...GOODS), ''],
])('preselects %s', (_, node, text) => expect(picksText(node, openingPicks(node))).toBe(text))

// Frame is linked to A and B, ring to A alone. So removing A after adding B keeps the frame, while
// adding B resets it to its first size. The opening picks add one linked article, but choosing A
// again adds both. A newly chosen size goes to the front, hence large before small.
it.each([
  // linked goods
  ['frame', true, 'A-hair、frame-small'],
  ['A', true, ''],
  ['A ring', true, ''],
  ['A A', true, 'A-hair、frame-small、ring-plain'],
  ['C A', true, 'C-four'],
  ['C A ring frame ring', true, 'C-four、frame-small'],
  ['B frame.large A', true, 'B、frame-large、frame-small'],
  ['frame.large B', true, 'A-hair、B、frame-small'],
  ['C', false, 'C-four'],
  ['C ring B', false, 'B、frame-small、ring-plain'],
  // options
  ['A.hair frame.small', true, 'A-hair、frame-small'],
  ['A.suit frame.large frame.small', true, 'A-suit、frame-large'],
  ['A.solo', true, 'A-hair、frame-small'],
  ['A.pet A.四宫格 A.pet', true, 'A-hair、A-四宫格、frame-small'],
])('after the taps "%s" (several products: %s), the picks are "%s"', (taps, multiple, text) => {
  expect(picksText(NODE, after(taps, { multiple }))).toBe(text)
})

// Options that no longer fit are removed and do not come back: after A=4 and A=1 hair is still
// gone. A.pet A=4 counts as complete because the pet service, though from another group, satisfies
// the obligatory one.
it.each([
  ['A=3', 'A-hair、frame-small', true],
  ['A=4', 'A、frame-small', false],
  ['A=4 A=1', 'A、frame-small', false],
  ['A=4 A=1 A.solo', 'A-solo、frame-small', true],
  ['A.pet A=4', 'A-pet、frame-small', true],
  ['C A C=3', 'C', false],
  ['C A C=3 C.four C.nine', 'C-nine', true],
])('after the changes "%s", the picks are "%s", complete: %s', (taps, text, complete) => {
  const picks = after(taps)
  expect([picksText(NODE, picks), isComplete(NODE, picks)]).toEqual([text, complete])
})

type Range = [least: number, most: number]
const withKinds = (usual: number, ...kinds: Range[]) =>
  handleNode(
    product('B', {
      miniPeopleNum: 2,
      defaultPeopleNum: usual,
      peopleNumConfig: kinds.map(([minNum, maxNum], at) => ({ configId: at + 1, name: '', minNum, maxNum })),
    }),
  )!

// prettier-ignore
it.each<[number, Range, Range, number[], number]>([
  [3, [0, 4], [0, 4], [2, 1], 3],
  [4, [0, 1], [0, 4], [1, 3], 4],
  [2, [2, 4], [1, 4], [2, 1], 3],
  [4, [0, 1], [0, 1], [1, 1], 2],
])('%i people with the limits %j and %j are preselected as %j', (usual, adults, children, counts, people) => {
  // In the third case the minimums 2 and 1 already exceed the usual 2, so 3 people stay; in the
  // last the maximums stop the count at 2.
  const { counter = {}, peopleNum } = openingPicks(withKinds(usual, adults, children))[IDS.B]
  expect([Object.values(counter), peopleNum]).toEqual([counts, people])
})

it.each([
  [3, { 1: 1, 2: 3 }, 4],
  [4, { 1: 1, 2: 1 }, 2],
  [0, { 1: 1, 2: 1 }, 2],
])('%i children and one adult, for two to four people, give %j', (children, counter, peopleNum) => {
  const node = withKinds(2, [0, 4], [0, 4])
  // The opening counts are one of each kind. Three children make 4 people, which is allowed; four
  // would make 5 and none would make 1, so both changes are refused and the opening counts stay.
  expect(setPeople(openingPicks(node), node, children, 2)[IDS.B]).toMatchObject({ counter, peopleNum })
})

/**
 * A has hair and pet for 3 people, C has nine for 1, and the frame has 4 large pieces and 1 small.
 */
const FULL = setQuantity(after('C C.nine A=3 A.pet frame.large'), IDS.frame, 82, 4)

it('returns an item for each product, with pieces for goods and people for services', () => {
  const ofCategory = { categoryId: 10, module: 'gold', num: 1 }
  expect(toItems(NODE, FULL, 'gold')).toMatchObject([
    {
      ...ofCategory,
      productId: 1,
      peopleNum: 3,
      jxjyNum: [],
      services: [62, 64].map(serviceId => ({ serviceId, num: 1, peopleNum: 3 })),
    },
    { ...ofCategory, productId: 3, peopleNum: 1, jxjyNum: [8], services: [] },
    {
      ...ofCategory,
      productId: 8,
      isEntity: true,
      services: [
        { serviceId: 82, num: 4 },
        { serviceId: 81, num: 1 },
      ],
    },
  ])
})

it('resets the quantity of a size that was removed', () => {
  const frame = NODE.children.find(({ id }) => id === IDS.frame)!
  // Small remains after the first tap, so the obligatory size group lets large go. Its quantity
  // goes too, and the second tap starts at 1 again.
  const again = tapOption(tapOption(FULL, frame, 'large'), frame, 'large')
  expect(toItems(NODE, again)[2].services[0]).toMatchObject({ serviceId: 82, num: 1 })
})

it('restores picks without adding preselected options', () => {
  const items = toItems(NODE, FULL)
  // Items are compared instead of picks because restoring renumbers touched, with the highest
  // number for the first item.
  expect(toItems(NODE, restorePicks(NODE, items, true))).toEqual(items)
})

it.each<[string, Product, boolean, string]>([
  ['products and services', category(product('A'), GOODS[0]), true, 'A、frame-large、frame-small'],
  ['sizes', category(product('A'), goods('frame', [83, 'new'])), true, 'A、frame-new'],
  ['the product that the goods are linked to', category(product('C', C), ...GOODS), true, 'C-nine'],
  ['a higher number of people', category(product('A', { ...A, maxPeopleNum: 2 })), true, 'A-hair、A-pet'],
  ['the choice of several products', category(product('A'), product('C')), false, 'A'],
  ['all picked shoots', category(product('B'), ...GOODS), true, ''],
])('restores the remaining picks when the catalogue no longer has %s', (_, node, multiple, text) => {
  // A's item links the goods, so they vanish with A even if C remains. A's 3 people exceed a new
  // limit of 2, which brings back the usual 2, and hair and pet still fit. A frame without its old
  // sizes is preselected afresh.
  const picks = restorePicks(node, toItems(NODE, FULL), multiple)
  expect(picksText(node, picks)).toBe(text)
  for (const { id, maxPeopleNum } of node.children)
    expect(picks[id]?.peopleNum ?? 1).toBeLessThanOrEqual(maxPeopleNum)
})

it.each([
  ['B C', 'frame Cfour B hair'],
  ['B C A.四宫格', 'frame hair A四宫格 Cfour B'],
])('shows the pictures of the last changed product first: %s', (taps, names) => {
  // The frame was added with a product and has no touched value, which sorts as Infinity and puts
  // it first. Touching A last moves both its pictures ahead of C.
  expect(thumbnails(NODE, after(taps)).map(({ name }) => name)).toEqual(names.split(' '))
})
