import { type Properties, sensors } from '@/core/analytics'
import { topPage } from '@/core/navigation/stack'
import { appLine } from '../brands/records'

// Analytics events of product pages, package pages and the option sheet. Ids from the page's address are sent as text;
// conditions of touch points compare lists only with texts.

export const brandName = (brand: string) => appLine(brand)?.name ?? '青禾映大师'

export const sensorsAddShopCart = (properties: Properties) => sensors.track('addToCartClick', properties)
export const sensorsClickShopCart = (properties: Properties) => sensors.track('cart_click', properties)
export const sensorsClickSkuSelect = () => sensors.track('sku_select_click')

export const sensorsClickServiceAndStandard = (isOpen: boolean) =>
  sensors.track('click', { page_name: '产品详情', text: isOpen ? '展开' : '收起' })

export const sensorsClickPackageRecommend = (card: { spuId: number; packageId: number }) =>
  sensors.track('package_select', { product_id: String(card.spuId), package_id: card.packageId })

export const sensorsClickTab = (tab: {
  isProductDetail: boolean
  firstTab: string
  secondTab?: string
  isActiveClick?: boolean
}) =>
  sensors.track('tab_click', {
    page_name: tab.isProductDetail ? '商品详情' : '套餐详情',
    level1_tab_name: tab.firstTab,
    level2_tab_name: tab.secondTab,
    is_active_click_level2_tab: tab.isActiveClick,
  })

export const sensorsAddCartSuccess = (added: {
  isPackage?: boolean
  from: 'product' | 'cart'
  brand: string
  spuId: number
  name: string
  skuIdList: number[]
  skuName: string[]
  service?: string[]
  peopleNum: number[]
}) =>
  sensors.track('addToCartResultDetail', {
    spu_type: added.isPackage ? '套餐' : '产品',
    spu_id: String(added.spuId),
    spu_name: added.name,
    sku_ids_list: added.skuIdList,
    sku_names_list: added.skuName,
    service_ids: added.service,
    brand_name: brandName(added.brand),
    people_num_list: added.peopleNum,
    shoppingcart_entrance: added.from === 'product' ? '详情页' : '购物车页',
  })

export const sensorsClickReview = (product: { spuId: number; name: string; brand: string }) =>
  sensors.track('reservationClick', {
    page_type: '商详页',
    spu_type: '产品',
    spu_id: String(product.spuId),
    spu_name: product.name,
    brand_name: brandName(product.brand),
  })

export const sensorsClickBuyShare = (post: { content: string; contentId: number }) =>
  sensors.track('content_click', {
    page_name: '商品详情',
    module_area_name: '买家秀',
    module_title: '买家秀',
    content_type: post.content,
    content_id: post.contentId,
  })

export const sensorsSkuSelectPicClick = (sku: { skuId: number; skuName: string }) =>
  sensors.track('sku_selected_click', {
    page_type: '选择拍摄产品',
    sku_id: sku.skuId,
    sku_name: sku.skuName,
  })

export const sensorsSkuDescClick = (kind: 'style' | 'clothes') =>
  sensors.track('description_click', { content: kind === 'style' ? '产品风格说明' : '服装尺码说明' })

export function sensorsProdPackagePageView(properties: Properties) {
  const page = topPage()
  sensors.track('productDetailPageView', {
    former_page_souce: page?.below || page?.routeTitle,
    pageName: page?.row.page.slice(1),
    ...properties,
  })
}

export const sensorsPackageTabClick = (name: string) =>
  sensors.track('tab_click', { page_name: '主套餐详情', level1_tab_name: name, level2_tab_name: '' })
export const sensorsSubPackageClick = () =>
  sensors.track('subpackage_click', { text: '去预约', content_type: '套餐' })
export const sensorsSubPackageSelect = (position: number) =>
  sensors.track('subpackage_sku_selected', { rank: position })
export const sensorsSwiperChange = () => sensors.track('switch_left_and_right_operation')

export const sensorsSubPackageSureClick = (choice: {
  subPackageIds: string[]
  subPackageName: string
  spuIds: string[]
  skuIds: string[]
  brand: string
}) =>
  sensors.track('reservationClick', {
    spu_type: '套餐',
    subpackage_id: choice.subPackageIds,
    subpackage_name: choice.subPackageName,
    spu_ids: choice.spuIds,
    sku_ids_list: choice.skuIds,
    brand_name: brandName(choice.brand),
  })
