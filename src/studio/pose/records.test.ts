import { range } from 'es-toolkit'
import { expect, test, vi } from 'vitest'
import { getActionListApi, getShootingActionApi } from './api'
import { posesOf, type ProductPoses, togglePose, toSaved, withLatest } from './records'

const pose = (id: number) => ({ id, imgHost: '/pictures', imgPath: `/${id}.jpg` })
const toggle = (selection: ProductPoses[], productId: number, ...ids: number[]) =>
  ids.reduce((before, id) => togglePose(before, { id: productId, name: '写真' }, pose(id))!, selection)
const idsOf = (selection: ProductPoses[], productId: number) =>
  posesOf(selection, productId).map(({ id }) => id)

test('each product can have ten poses, and a full one still allows removing them', () => {
  const full = toggle([], 1, ...range(10))
  expect(toggle(full, 1, 10)).toBeUndefined()
  expect(idsOf(toggle(full, 2, 10), 2)).toEqual([10])
  expect(idsOf(toggle(full, 1, 0, 10), 1)).toEqual(range(1, 11))
})

test('only the changed products replace what another phone has saved', () => {
  const before = toggle(toggle([], 1, 10), 2, 20)
  const here = toggle(before, 1, 10, 11)
  const elsewhere = toggle(toggle(toggle([], 1, 12), 2, 21), 3, 30)
  const merged = withLatest(here, before, elsewhere)
  expect([1, 2, 3].map(productId => idsOf(merged, productId))).toEqual([[11], [21], [30]])
  expect(idsOf(withLatest(toggle(before, 1, 10), before, elsewhere), 1), 'removed here').toEqual([])
})

test('a product without poses keeps its place in the selection, but is not saved', () => {
  const emptied = toggle(toggle(toggle([], 1, 5), 2, 6), 1, 5)
  expect(toSaved(emptied)).toEqual([
    { productId: 2, productName: '写真', productPose: [{ ...pose(6), imgUrl: '/6.jpg' }] },
  ])
  expect(toSaved(toggle(emptied, 1, 7)).map(({ productId }) => productId)).toEqual([1, 2])
})

test('a pose keeps the fields that the app does not know, also empty ones', async () => {
  const whole = { ...pose(1), remark: null }
  const entry = { productId: 1, productName: '写真', productPose: [whole] }
  const msg = { data: [whole], total: 1, photographicPoseList: [entry] }
  vi.stubGlobal('fetch', async () => Response.json({ success: true, msg }))
  const { list } = await getActionListApi({ productId: 1, orderId: 1, page: 1, pageSize: 15 })
  expect([list, await getShootingActionApi(1)]).toEqual([[whole], [entry]])
  vi.unstubAllGlobals()
})
