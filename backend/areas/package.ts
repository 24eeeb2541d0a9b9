import type { PackageNodeReply, SubPackageNodeReply } from '../../src/studio/olderCatalogue'
import { minBy, sumBy, uniq } from 'es-toolkit'
import type {
  PackageCardReply,
  PackageDetailReply,
  PackageRuleReply,
  SubPackageReply,
} from '../../src/studio/package/records'
import type { ValidCities } from '../../src/studio/product/records'
import type { Chain } from '../data'
import type { Package } from '../data/packages'
import { PICTURES, scene, type Setting } from '../data/pictures'
import { Refusal, type Replies } from '../reply'
import { citiesOf, toNode } from './product'

const PACKAGE = 'POST /bsc-guide/package/accessWhiteUrls'
const SUB_PACKAGE = 'POST /bsc-guide/subpackage/accessWhiteUrls'
const NODES = '/appointment_platform/product/product_package'

type SubPackage = Package['subPackages'][number]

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
        brandServices: [picture(found.setting)],
        shares: [picture(found.setting)],
      },
      subPackages: found.subPackages.map(entry => toCard(chain, found, entry)),
    }
  },
  [`${PACKAGE}/validCityList`]: ({ chain, data }): ValidCities =>
    citiesOf(chain, chain.packages.find(({ packageId }) => packageId === Number(data.packageId))?.line),

  [`${SUB_PACKAGE}/recommendSubPackageList`]: ({ chain, data }): PackageCardReply[] =>
    all(chain)
      .filter(([, { slots }]) => slots.some(({ spuIds }) => spuIds.includes(Number(data.spuId))))
      .map(([found, entry]) => toCard(chain, found, entry)),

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

  [`POST ${NODES}/sub_package_by_area`]: ({ chain, data }) => toNodes(chain, data.ids),
  [`POST ${NODES}/package_by_node`]: ({ chain, data }) => toNodes(chain, data.ids),
  [`GET ${NODES}/package_info`]: ({ chain, data }) => toPackageNode(chain, packageBy(chain, data.packageId)),
  [`GET ${NODES}/package_info_by_area`]: ({ chain, data }) =>
    toPackageNode(chain, packageBy(chain, data.packageId)),
  [`GET ${NODES}/package_list_by_store`]: ({ chain, data }) => {
    const store = chain.stores.find(({ storeId }) => storeId === Number(data.storeId))
    return chain.packages
      .filter(({ line }) => line === store?.storeType)
      .map(found => toPackageNode(chain, found))
  },
}

const picture = (setting: Setting, shape: Parameters<typeof scene>[1] = 'wide') => ({
  type: 'image',
  value: PICTURES + scene(setting, shape),
})
const pipeOf = ({ decrease }: SubPackage) => [{ name: 'DecreaseApply', payload: { decrease } }]

function packageBy(chain: Chain, id: unknown) {
  const found = chain.packages.find(({ packageId }) => packageId === Number(id))
  if (!found) throw new Refusal('套餐已下架', 'S044PCK001')
  return found
}

const all = (chain: Chain) =>
  chain.packages.flatMap(found => found.subPackages.map((entry): [Package, SubPackage] => [found, entry]))
const subPackageBy = (chain: Chain, id: unknown) =>
  all(chain).find(([, { subPackageId }]) => subPackageId === Number(id)) ?? []

const isSoldIn = (chain: Chain, { line }: Package, cityId: unknown) =>
  chain.stores.some(({ storeType, storeCityId }) => storeType === line && storeCityId === Number(cityId))

function toCard(chain: Chain, { packageId }: Package, entry: SubPackage): PackageCardReply {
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

/** The sub-packages with one of the given products, as the older catalogue has them. */
const toNodes = (chain: Chain, ids: unknown[]): SubPackageNodeReply[] =>
  all(chain)
    .filter(([, { slots }]) =>
      slots.some(({ spuIds }) => spuIds.some(spuId => ids.map(Number).includes(spuId))),
    )
    .map(([found, entry]) => toSubPackageNode(chain, found, entry))

const toPackageNode = (chain: Chain, found: Package): PackageNodeReply => ({
  productPackageId: found.packageId,
  name: found.name,
  host: PICTURES,
  productImgForInfo: { imgForSelect: scene(found.setting, 'wide') },
  subPackages: found.subPackages.map(entry => toSubPackageNode(chain, found, entry)),
})

function toSubPackageNode(chain: Chain, found: Package, entry: SubPackage): SubPackageNodeReply {
  const { minSalePrice, minOriginalPrice } = toCard(chain, found, entry)
  return {
    productSubPackageId: entry.subPackageId,
    productPackageId: found.packageId,
    name: entry.name,
    minPrice: minSalePrice,
    minOriginalPrice,
    imgSelect: { host: PICTURES, imgForSelect: scene(entry.setting, 'wide') },
    categoryInfo: entry.slots.flatMap(({ spuIds }) =>
      spuIds.flatMap(id => toNode(chain.products.find(({ spuId }) => spuId === id)) ?? []),
    ),
    rule: { pipe: pipeOf(entry) },
  }
}
