import { brandBy } from '../../src/studio/brands/records'
import type {
  Article,
  BannerReply,
  HotProduct,
  OrderTips,
  PopupReply,
  RecommendReply,
  ResourceReply,
} from '../../src/studio/home/records'
import type { Chain } from '../data'
import { ORDER_TIPS, RISK_NOTICE } from '../data/checkout'
import { HEROES, HOT_PRODUCTS, LINES, type Poster, STORIES } from '../data/home'
import { PICKER_TIPS } from '../data/olderCatalogue'
import { PICTURES, scene, type Setting } from '../data/pictures'
import { customerIfLoggedIn, type Replies } from '../reply'

export const home: Replies = {
  'POST /bsc-guide/banner/getBannerListGroupByType': ({ chain }): Record<string, BannerReply[]> => ({
    index: HEROES.map(poster => toBanner(chain, poster, 'hero')),
    ...Object.fromEntries(
      Object.entries(LINES).map(([key, { banners }]) => [
        brandBy('linkKey', key)?.bannerGroup,
        banners.map(poster => toBanner(chain, poster, 'story')),
      ]),
    ),
  }),

  'GET /appointment_platform/index/index/article': () => STORIES.slice(0, 3).map(toArticle),

  'GET /appointment_platform/product/product/get_brand_recommend': ({ chain }): RecommendReply[] =>
    Object.entries(LINES).map(([brand, { spuIds, packageId }]) => ({
      brand,
      data: [
        ...spuIds.map(spuId => ({ ...cover(productBy(chain, spuId)), ...jumpTo(chain, spuId) })),
        ...chain.packages
          .filter(offer => offer.packageId === packageId)
          .map(({ name, subPackages }) => ({
            ...cover({ name, setting: subPackages[1].setting }),
            jumpType: 'package',
            jumpContent: String(packageId),
            jumpContentBrand: brand,
          })),
      ].map((item, index) => ({ brand, sort: index + 1, ...item })),
    })),

  'GET /project_guide_domain/recommend/recommend/hot_products': ({ chain }) =>
    HOT_PRODUCTS.map(({ spuId, size }): HotProduct => {
      const { name, line, setting } = productBy(chain, spuId)
      return {
        productId: spuId,
        productName: name,
        brand: brandBy('code', line)!.productKey!,
        size,
        imgThumbnailHost: PICTURES,
        imgPath: scene(setting, size === 2 ? 'landscape' : 'portrait'),
      }
    }),

  'GET /appointment_platform/product/product/get_config_city_list': ({ chain }) => ({
    data: [1003, 1006, 3001, 2001].map((spuId, index) => ({
      configId: index + 1,
      coverHost: PICTURES,
      coverImg: scene(productBy(chain, spuId).setting, 'banner', productBy(chain, spuId).name),
      ...jumpTo(chain, spuId),
    })),
  }),

  // floating buttons only exist during a campaign
  'POST /project_guide_domain/resource/resource/list': ({ data }): ResourceReply[] =>
    [...ORDER_TIPS, ...PICKER_TIPS]
      .filter(({ resourceType }) => resourceType === data.type)
      .filter(
        ({ productIds = [], packageIds = [] }) =>
          productIds.some(id => data.productIds?.includes(id)) ||
          packageIds.some(id => data.packageIds?.includes(id)),
      ),
  'GET /project_guide_domain/popup/popup/list': (call): PopupReply[] =>
    call.data.type === 'orderPay' && customerIfLoggedIn(call)?.isSuspect ? [RISK_NOTICE] : [],

  'GET /appointment_platform/common/config/style': () => ({ theme: 'normal', isGray: false }),

  'POST /bsc-support/config/getCommonConfigs': (): OrderTips => ({
    order_gift_card: tip('礼品卡说明', '礼品卡可以和优惠券一起使用，每张卡三年内有效。'),
    order_corp_gift_card: tip(
      '企业礼品卡说明',
      '企业礼品卡不能和限定优惠券一起使用。',
      '它由所在公司发放，请在有效期内使用。',
    ),
    order_coupon: tip(
      '优惠券说明',
      '限定优惠券不能和企业礼品卡一起使用。',
      '每个订单可以使用一张优惠券，退款后原样退回。',
    ),
  }),
}

export const toArticle = ({ title, setting, postId }: (typeof STORIES)[number]): Article => ({
  nodeType: 'mini_app',
  nodeContent: `/theCircleDetail?contentId=${postId}`,
  coverImage: PICTURES + scene(setting, 'story', title),
})

const tip = (tipTitle: string, ...tipContent: string[]) => ({
  commonResourceItemVO: { tipTitle, tipContent, content: tipContent[0] },
})

const cover = ({ name, setting }: { name: string; setting: Setting }) => ({
  coverHost: PICTURES,
  coverImg: scene(setting, 'tall', name),
})

const productBy = (chain: Chain, spuId: number) => chain.products.find(product => product.spuId === spuId)!

const productPage = (chain: Chain, spuId: number) => `/prodDetail/${productBy(chain, spuId).line}/${spuId}`

const toBanner = (chain: Chain, { title, setting, spuId }: Poster, shape: 'hero' | 'story'): BannerReply => ({
  bannerId: spuId,
  imgThumbnailHost: PICTURES,
  imageUrl: scene(setting, shape, title),
  reportInfo: { reportData: JSON.stringify({ reportData: { product_id: spuId } }) },
  action: { type: 'jump_app_page', content: productPage(chain, spuId) },
})

/** Only the first two lines send a product id; the others send an address. */
function jumpTo(chain: Chain, spuId: number) {
  const { line } = productBy(chain, spuId)
  return line === 'blue' || line === 'gold'
    ? { jumpType: 'category', jumpContent: String(spuId), jumpContentBrand: `zeva_${line}` }
    : { jumpType: 'url', jumpLinkType: 'h5', jumpContent: productPage(chain, spuId), jumpContentBrand: line }
}
