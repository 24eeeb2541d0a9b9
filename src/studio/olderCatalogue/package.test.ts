/*
 * Checks that a package takes all three prices from one sub-package, and zeros when it has none.
 */
import { expect, test } from 'vitest'
import { toPackage } from './package'

const subPackage = (minPrice: string, minOriginalPrice: number, decrease: number) => ({
  productSubPackageId: 1,
  productPackageId: 1,
  name: '',
  minPrice,
  minOriginalPrice,
  rule: { pipe: [{ name: 'DecreaseApply', payload: { decrease } }] },
})

// Two sub-packages tie at 299 and the first wins; compared as text, '1000' would come before
// '299'.
test.each([
  [
    [subPackage('1000', 1100, 100), subPackage('299', 349, 50), subPackage('299', 319, 20)],
    [299, 349, 50],
  ],
  [undefined, [0, 0, 0]],
])('a package has the prices of its cheapest sub-package, %#', (subPackages, prices) => {
  const { price, originalPrice, discount } = toPackage({ productPackageId: 1, name: '', subPackages })
  expect([price, originalPrice, discount]).toEqual(prices)
})
