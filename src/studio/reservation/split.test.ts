import { expect, it } from 'vitest'
import type { ReserveProduct } from './records'
import { foldPackages, foldPackagesLast, shootableFirst, splitByStore } from './split'

const product = (productId: number, more: Partial<ReserveProduct> = {}): ReserveProduct => ({
  productId,
  categoryName: `P${productId}`,
  num: 1,
  peopleNum: 1,
  services: [],
  ...more,
})
const inPackage = { subPackageId: 7, subpackageName: 'Package' }
const [alone, packed, frame] = [product(1), product(2, inPackage), product(9, { isEntity: true })]

it.each([
  ['the package id 0 means no package', [{ productId: 1, subPackageId: 0 }, frame], [alone, frame], [packed]],
  [
    'a store that shoots a product alone may not shoot it in a package',
    [{ productId: 2 }, alone],
    [alone],
    [packed, frame],
  ],
  ['goods alone need no visit', [frame], [], [alone, packed, frame]],
])('splits by store: %s', (_, productGroup, here, remaining) => {
  expect(splitByStore([alone, packed, frame], { productGroup })).toEqual({ here, remaining })
})

const mixed = [product(8, { ...inPackage, isEntity: true }), packed, frame, alone, product(3, inPackage)]

it.each([
  ['as first seen', foldPackages(mixed), ['Package', 'P1']],
  ['with packages last', foldPackagesLast(mixed), ['P1', 'Package']],
  [
    'at a store with half the package',
    shootableFirst(foldPackages(mixed), { productGroup: [packed, alone] }),
    ['P1', 'Package'],
  ],
])('shows a package as one tile and hides goods, %s', (_, tiles, names) => {
  expect(tiles.map(({ name }) => name)).toEqual(names)
})
