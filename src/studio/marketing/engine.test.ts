import { expect, it } from 'vitest'
import { configuredPath, findMatches, oncePerResource, satisfies } from './engine'
import { placeFloat, type PageResource, type TouchPoint, type Trigger } from './records'

it.each([
  ['eq', '10', ['10'], true],
  ['eq', 10, ['10'], true],
  ['eq', '10', [10], false],
  ['neq', '10', [10], true],
  ['lt', '10', ['9'], true],
  ['lt', '10', [9], false],
  ['gte', 99, ['100'], true],
  ['gte', 99, [100], false],
  ['lte', 'many', [100], false],
  ['gt', '', [-1], false],
  ['like', 'cab', [''], true],
  ['nlike', 'cab', ['ab'], false],
  ['inc', ['2', '1', '3'], ['1', 2], true],
  ['inc', '1,2', ['1', '2'], false],
  ['ninc', ['2', '1'], ['3', '1'], false],
  ['ninc', ['2'], ['3', '1'], true],
  ['ninc', '2', ['3'], false],
  ['neq', undefined, ['1'], false],
  ['eq', '', [], false],
  ['range', '5', ['1', '9'], false],
])('"%s" of %j with %j is %s', (comparisonOperator, value, values, result) => {
  expect(satisfies(value, { comparisonOperator, values })).toBe(result)
})

const resource = (
  resourceId: number,
  events: Partial<Trigger>[],
  resourceType: PageResource['resourceType'] = 'popup',
): PageResource => ({
  resourceType,
  resourceId,
  events: events.map(event => ({ eventId: 'buy', priority: 1, ...event })),
})
const called = (name: string, data = {}, path = 'pages/index/index') => {
  const pageResources = [
    resource(1, [{ eventId: 'page_begin' }]),
    resource(2, [{ delayRequestTime: 3000 }]),
    resource(3, [
      { eventConditions: [{ key: 'sum', comparisonOperator: 'gt', values: [100] }], priority: 5 },
      { delayRequestTime: 500, priority: 2 },
    ]),
    resource(4, [{}], 'order_button'),
  ]
  const config = { resourceSupports: [{ path: 'pages/order/index,pages/index/index', pageResources }] }
  return findMatches(config, path, { name, data })
}

it('an event triggers the touch points of its page, and a delay also delays the later ones', () => {
  const due = (name: string, data = {}) => called(name, data).map(match => [match.resourceId, match.delay])
  expect(due('page_begin')).toEqual([[1, 0]])
  expect(due('buy')).toEqual([
    [2, 3000],
    [3, 3500],
  ])
  expect(due('buy', { sum: 200 })).toEqual([
    [2, 3000],
    [3, 3000],
    [3, 3500],
  ])
  expect(called('buy', {}, 'pages/profile/index')).toEqual([])
  expect(findMatches(undefined, 'pages/index/index', { name: 'buy', data: {} })).toEqual([])
})

it('keeps one match per touch point, the one with the lowest priority number', () => {
  const once = oncePerResource(called('buy', { sum: 200 }))
  expect(once.map(match => [match.resourceId, match.priority])).toEqual([
    [2, 1],
    [3, 2],
  ])
})

it('the path of a product page contains its product', () => {
  expect(configuredPath('/pages/index/index', { brand: 'blue' })).toBe('pages/index/index')
  expect(configuredPath('/zevaProduct/pages/productDetail/index', { brand: 'blue', showPid: '12' })).toBe(
    'zevaProduct/pages/productDetail/index?brand=blue&showPid=12&pickPid=',
  )
})

it('the floating column shows five slots, each with its latest picture', () => {
  const point = (slot: number, id = slot) => ({ id, slot }) as TouchPoint
  const floats = [3, 1, 6, 2, 5, 4].map(slot => point(slot)).reduce(placeFloat, [])
  expect(placeFloat(floats, point(3, 99)).map(({ id }) => id)).toEqual([6, 5, 4, 99, 2])
})
