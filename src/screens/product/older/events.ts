import { sensors } from '@/core/analytics'
import { topPage } from '@/core/navigation/stack'
import { brandBy } from '@/studio/brands/records'
import { useCity } from '@/studio/city/store'
import type { Product, ShopCartItem, SubPackage } from '@/studio/olderCatalogue'
import type { Link } from './link'

// The same events as on the current product page, with the properties that older reports expect.

const PAGE = '商品详情'

const categoryOf = ({ nodeId, brand }: Link, node?: Product) => ({
  category_id: nodeId,
  category_name: node?.name,
  brand_name: brandBy('code', brand)?.name,
})

export const trackView = (link: Link, node?: Product) =>
  sensors.track('productDetailPageView', {
    ...categoryOf(link, node),
    former_page_souce: topPage()?.from,
    category_type: '产品',
    is_store: !!link.storeId,
    store_id: String(link.storeId ?? ''),
    store_city: useCity().currentCity().name,
    original_price: node?.price?.originalPrice ?? 0,
    present_price: node?.price?.price ?? 0,
  })

export const trackButton = (event: 'addToCartClick' | 'reservationClick', link: Link, node?: Product) =>
  sensors.track(event, { ...categoryOf(link, node), page_type: '商详页', category_type: '产品' })

export const trackLightUp = (link: Link, node?: Product) =>
  sensors.track('light_city_detail', { ...categoryOf(link, node), city_name: useCity().currentCity().name })

export const trackCart = ({ nodeId }: Link) =>
  sensors.track('cart_click', { content_type: '产品', content_id: nodeId, cur_spm: '' })

export const trackPackageSelect = ({ nodeId }: Link, { id }: SubPackage) =>
  sensors.track('package_select', { product_id: nodeId, package_id: id, cur_spm: '' })

export const trackPackageClick = ({ nodeId }: Link, packageId: number) =>
  sensors.track('package_click', { product_id: nodeId, package_id: packageId, cur_spm: '' })

export const trackScenesPopup = (address: string) =>
  sensors.track('popupView', {
    page_type: PAGE,
    popup_title: '',
    popup_id: 0,
    popup_content: address,
    page_url: '',
  })

export const trackPost = ({ id }: { id: number }) =>
  sensors.track('content_click', {
    page_name: PAGE,
    module_area_name: '买家秀',
    module_title: '买家秀',
    test_flag: '',
    content_type: '买家秀',
    content_id: id,
  })

export const trackTab = (name: string, anchor?: string) =>
  sensors.track('tab_click', { page_name: PAGE, level1_tab_name: name, level2_tab_name: anchor })

export const trackStandards = (isOpen: boolean) =>
  sensors.track('click', { page_name: '产品详情页', text: isOpen ? '展开' : '收起' })

export const trackPicks = (items: ShopCartItem[]) =>
  sensors.track('product_select_detail', {
    sku_ids: items.map(({ productId }) => String(productId)),
    service_ids: items.flatMap(({ services }) => services.map(({ serviceId }) => String(serviceId))),
    package_ids: [],
    cur_spm: '',
  })
