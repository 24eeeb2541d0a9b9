import { minBy, sumBy, uniq } from 'es-toolkit'
import type {
  PackageCardReply,
  PackageDetailReply,
  PackageRuleReply,
  SubPackageReply,
} from '../../src/studio/package/records'
import type { ValidCities } from '../../src/studio/product/records'
import type { Chain } from '../data'
import type { Package, SubPackage } from '../data/packages'
import { PICTURES, scene, serviceSheet, type Setting } from '../data/pictures'
import { Refusal, type Replies } from '../reply'
import { citiesOf } from './product'

const PACKAGE = 'POST /bsc-guide/package/accessWhiteUrls'
const SUB_PACKAGE = 'POST /bsc-guide/subpackage/accessWhiteUrls'

export const packages: Replies = {
  [`${PACKAGE}/packageBaseDetail`]: ({ chain, data }): PackageDetailReply => {
    const found = packageBy(chain, data.packageId)
    if (!isSoldIn(chain, found, data.cityId)) throw new Refusal('所在城市暂不可拍', 'S044PCK002')
    const settings = uniq([found.setting, ...found.subPackages.map(({ setting }) => setting)])
    return {
      name: found.name,
      material: {
        samples: settings.map(setting => picture(setting, 'square')),
        details: [
          { type: 'rich_text', value: '<p>一次预约，一起拍完，比分开预约更省。</p>' },
          ...settings.map(setting => picture(setting, 'landscape')),
        ],
        services: [
          {
            type: 'rich_text',
            value: '<p>每个产品各有妆发和精修，当场选片。</p>',
          },
        ],
        brandServices: [{ type: 'image', value: serviceSheet(found.line) }],
        shares: [picture(found.setting)],
      },
      subPackages: found.subPackages.map(entry => toCard(chain, found, entry)),
    }
  },
  [`${PACKAGE}/validCityList`]: ({ chain, data }): ValidCities =>
    citiesOf(chain, chain.packages.find(({ packageId }) => packageId === Number(data.packageId))?.line),

  [`${SUB_PACKAGE}/recommendSubPackageList`]: ({ chain, data }): PackageCardReply[] =>
    subPackagesWith(chain, [data.spuId]).map(([found, entry]) => toCard(chain, found, entry)),

  [`${SUB_PACKAGE}/subPackageList`]: ({ chain, data }): SubPackageReply[] => {
    const [found, entry] = subPackageBy(chain, data.subPackageIds[0])
    if (!found || !entry) throw new Refusal('套餐已下架', 'S044PCK004')
    if (!isSoldIn(chain, found, data.cityId)) throw new Refusal('所在城市暂不可拍', 'S044PCK005')
    return [
      {
        ...toCard(chain, found, entry),
        material: { lists: [picture(entry.setting)], shares: [picture(entry.setting)] },
        groups: entry.slots.map(({ groupId, name, spuIds }) => ({
          groupId,
          name,
          limit: { minSelect: 1, maxSelect: 1 },
          spus: spuIds.map(spuId => {
            const product = chain.products.find(product => product.spuId === spuId)!
            return {
              spuId,
              name: product.name,
              minSalePrice: product.price,
              material: { lists: [picture(product.setting)] },
            }
          }),
        })),
      },
    ]
  },
  [`${SUB_PACKAGE}/validCityList`]: ({ chain, data }): ValidCities =>
    citiesOf(chain, subPackageBy(chain, data.subPackageId)[0]?.line),
  [`${SUB_PACKAGE}/subPackagePriceCalculatorRuleList`]: ({ chain, data }): PackageRuleReply[] => {
    const [found, entry] = subPackageBy(chain, data.subPackageIds[0])
    return found && entry
      ? [{ packageId: found.packageId, subPackageId: entry.subPackageId, pipe: pipeOf(entry) }]
      : []
  },
}

const picture = (setting: Setting, shape: Parameters<typeof scene>[1] = 'wide') => ({
  type: 'image',
  value: PICTURES + scene(setting, shape),
})
export const pipeOf = ({ decrease }: SubPackage) => [{ name: 'DecreaseApply', payload: { decrease } }]

export function packageBy(chain: Chain, id: unknown) {
  const found = chain.packages.find(({ packageId }) => packageId === Number(id))
  if (!found) throw new Refusal('套餐已下架', 'S044PCK001')
  return found
}

const all = (chain: Chain) =>
  chain.packages.flatMap(found => found.subPackages.map((entry): [Package, SubPackage] => [found, entry]))
const subPackageBy = (chain: Chain, id: unknown) =>
  all(chain).find(([, { subPackageId }]) => subPackageId === Number(id)) ?? []

/** Sub-packages with a slot for one of these products. */
export const subPackagesWith = (chain: Chain, ids: unknown[]) =>
  all(chain).filter(([, { slots }]) =>
    slots.some(({ spuIds }) => ids.some(id => spuIds.includes(Number(id)))),
  )

const isSoldIn = (chain: Chain, { line }: Package, cityId: unknown) =>
  chain.stores.some(({ storeType, storeCityId }) => storeType === line && storeCityId === Number(cityId))

export function toCard(chain: Chain, { packageId }: Package, entry: SubPackage): PackageCardReply {
  const { subPackageId, name, setting, decrease, slots } = entry
  const full = sumBy(
    slots,
    ({ spuIds }) =>
      minBy(
        chain.products.filter(({ spuId }) => spuIds.includes(spuId)),
        ({ price }) => price,
      )!.price,
  )
  return {
    packageId,
    subPackageId,
    name,
    minSalePrice: full - decrease,
    minOriginalPrice: full,
    discount: { type: 'price', price: decrease },
    material: { lists: [picture(setting)] },
  }
}
