/**
 * The older catalogue, in which categories hold products with services. The older product page, older
 * packages and employees' bookings still use it. Import from here only.
 */
export {
  fetchPackageByNodeAndStoreApi,
  fetchPackageByNodeApi,
  fetchPackageInfoByCityApi,
  fetchPackageInfoByStoreApi,
  getStorePackageListByStoreApi,
} from './api'
export {
  handleNodeMapOneNode,
  handleShopCartData,
  handleShopCartRetailSkusToSkuMap,
  type ShopCartProd,
} from './chosen'
export { admits, optionGroupsOf, productsOf } from './options'
export type { Package, PackageNodeReply } from './package'
export * from './picks'
export { handleNode, type Product } from './product'
export type { NodeReply, RetailReply } from './reply'
export type { SubPackage, SubPackageNodeReply } from './subPackage'
