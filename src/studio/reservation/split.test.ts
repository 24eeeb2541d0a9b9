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
  ['0 stands for no package', [{ productId: 1, subPackageId: 0 }, frame], [alone, frame], [packed]],
  ['a product alone is not the one of a package', [{ productId: 2 }, alone], [alone], [packed, frame]],
  ['a frame alone is no visit', [frame], [], [alone, packed, frame]],
])('a split: %s', (_, productGroup, here, remaining) => {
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
])('a package is one tile and retail is none, %s', (_, tiles, names) => {
  expect(tiles.map(({ name }) => name)).toEqual(names)
})
