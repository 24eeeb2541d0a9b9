import { expect, it } from 'vitest'
import { readParams } from '@/core/navigation/params'
import type { PageParams } from '@/core/navigation/table'
import type { CartItem } from '@/studio/price/records'
import { bookingUnits } from './bookPicks'
import { type Link, LINK_PARAMS, readLink } from './link'

const shoot = (subPackageId?: number): CartItem => ({ num: 1, peopleNum: 1, subPackageId })
const goods = (subPackageId?: number): CartItem => ({ ...shoot(subPackageId), isEntity: true })

it.each([
  ['each product counts', [shoot(), shoot(0), shoot()], 3],
  ['goods do not count', [shoot(), goods(), goods(7)], 1],
  ['a package counts once', [shoot(7), shoot(7), goods(7)], 1],
  ['packages and single products are added', [shoot(7), shoot(8), shoot(7), shoot()], 3],
])('the number of shoots: %s', (_, items, units) => expect(bookingUnits(items)).toBe(units))

it.each<[PageParams, Partial<Link>]>([
  [{ pickPid: '1', pid: '2' }, { nodeId: 1 }],
  [{ pickPid: '', pid: '2', showPid: '3' }, { nodeId: 2 }],
  [{ showPid: '3', sid: '4' }, { nodeId: 3 }],
  [{ pickPid: 'abc', sid: '4' }, { nodeId: 0 }],
  [
    { storeId: '1', isCrmLive: '' },
    { storeId: undefined, isCrmLive: false },
  ],
  [
    { storeId: '101', isCrmLive: '0' },
    { storeId: 101, isCrmLive: true },
  ],
  [{ isCrmLive: false }, { isCrmLive: true }],
])('reads a link with %j as %j', (params, link) => {
  expect(readLink(readParams(LINK_PARAMS, params))).toMatchObject(link)
})
