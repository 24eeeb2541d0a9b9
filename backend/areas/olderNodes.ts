import { chunk, range } from 'es-toolkit'
import type { NodeReply, RetailReply } from '../../src/studio/olderCatalogue'
import { ARTICLES, CLOSE_UP, GOODS, GRIDS, LINKED_GOODS, TRAITS } from '../data/olderCatalogue'
import { article, PICTURES, scene, type Setting } from '../data/pictures'
import type { Product } from '../data/products'
import { type Extra, peopleLimitsOf, PHOTO_PRICE, pricesOf, servicesOf, settingOf } from '../data/selectors'

/**
 * Converts a product into the older catalogue's form: the product becomes a category, and each style a
 * product.
 */
export function toNode(product: Product): NodeReply {
  const { spuId, name, line, category, setting, variants } = product
  const { costMore = 0, note } = TRAITS[spuId] ?? {}
  const price = product.price + priceOfRequiredOptions(product)
  return {
    ...materialOf(product),
    categoryId: spuId,
    nodeType: 'category',
    module: line,
    name,
    fullName: name,
    mainImg: PICTURES + scene(setting, 'square'),
    multiple: category !== '证件照',
    frontendPrice: price,
    frontendOriginalPrice: price + costMore,
    christmasNote: note,
    children: [...range(variants.length).map(index => toStyle(product, index)), ...goodsOf(product)],
  }
}

/** The price of the cheapest obligatory options. */
function priceOfRequiredOptions(product: Product) {
  const { needsGrid, needsStyling } = TRAITS[product.spuId] ?? {}
  const styling = Math.min(...servicesOf(product).map(({ price }) => price)) * peopleLimitsOf(product).usual
  return (needsGrid ? (GRIDS[0].photos - 1) * PHOTO_PRICE.jxjyPrice : 0) + (needsStyling ? styling : 0)
}

const childOf = ({ spuId, line, name: categoryName }: Product, productId: number, name: string) => ({
  productId,
  categoryId: spuId,
  parentId: spuId,
  nodeType: 'product',
  module: line,
  host: PICTURES,
  name,
  fullName: `${categoryName}-${name}`,
})

function toStyle(product: Product, index: number): NodeReply {
  const { spuId, category, variants } = product
  const variant = variants[index]
  const { usual, most } = peopleLimitsOf(product)
  const [{ price, addPeoplePrice }] = pricesOf(product, variant.price)
  const picture = scene(settingOf(product, index), 'square')
  return {
    ...childOf(product, variant.skuId, variant.name),
    ...(category !== '证件照' && gridsOf(product)),
    sort: variants.length - index,
    mainImg: PICTURES + picture,
    productImgForInfo: { imgForSelect: picture },
    isRecommended: category === '形象照' && index === 1,
    miniPeopleNum: usual,
    maxPeopleNum: most,
    peopleNumConfig: TRAITS[spuId]?.countsChildren
      ? ['成人', '儿童'].map((name, kind) => ({ configId: kind + 1, name, minNum: 0, maxNum: most }))
      : undefined,
    photoNum: 1,
    price: { price, frontendPrice: price, addPeoplePrice, jxjyPrice: { now: PHOTO_PRICE.jxjyPrice } },
    groupServices: serviceGroupsOf(product, index),
    retailProductIds: LINKED_GOODS[variant.skuId],
  }
}

function serviceGroupsOf(product: Product, index: number): NodeReply['groupServices'] {
  const { skuId } = product.variants[index]
  const { usual, most } = peopleLimitsOf(product)
  const group = (number: number, name: string, extras: Extra[]) => ({
    groupServiceId: skuId * 10 + number,
    name,
    multiple: true,
    services: extras
      .filter(({ people = most }) => people >= usual)
      .map(({ id, name, price, people }) => ({
        serviceId: id,
        productId: skuId,
        name,
        maxPeopleNum: people ?? most,
        mainImg: PICTURES + scene(settingOf(product, index), 'square'),
        price: { price, addPeoplePrice: people ? price : 0 },
      })),
  })

  const all = servicesOf(product)
  // four outfits for each style
  const outfitGroups = chunk(all, 4)
  if (outfitGroups.length > 1) return [group(1, '服装', outfitGroups[index % outfitGroups.length])]
  const [hair, clothes, retouching] = all
  return [
    {
      ...group(1, '造型', [hair, clothes]),
      isRequired: TRAITS[product.spuId]?.needsStyling,
      skuExplanation: { name: '造型说明', img: '/product/styling.png' },
    },
    { ...group(2, '升级体验', [retouching, CLOSE_UP]), multiple: false },
  ]
}

function gridsOf(product: Product): Partial<NodeReply> {
  const { type, discount } = PHOTO_PRICE.gonggePrice
  return {
    needBuyJxjy: TRAITS[product.spuId]?.needsGrid,
    gonggeServices: {
      name: '宫格',
      gonggePriceType: type,
      services: GRIDS.map(({ photos, name, mostPeople }) => ({
        key: String(photos),
        name,
        jxjyNum: photos - 1,
        minPeople: 1,
        maxPeople: mostPeople ?? peopleLimitsOf(product).most,
      })),
    },
    gonggeDiscount: Object.entries(discount).map(([key, discount]) => ({ key, discount })),
    productGongGeConfig: {
      img: Object.fromEntries(GRIDS.map(({ photos }) => [photos, `/product/grid-${photos}.png`])),
    },
  }
}

const goodsOf = (product: Product) =>
  GOODS.map(({ productId, article: { name, price, kind }, sizes }): NodeReply => ({
    ...childOf(product, productId, name),
    fullName: name,
    isEntity: true,
    mainImg: PICTURES + article(kind!, product.setting),
    price: { price },
    retailProductInfo: sizes.map(({ skuId }) => toRetailReply(skuId, product.setting)),
  }))

export function toRetailReply(skuId: number, setting: Setting): RetailReply {
  const { productId, name, skuName, price, kind } = ARTICLES.find(size => size.skuId === skuId)!
  return {
    skuId,
    skuName,
    host: PICTURES,
    skuImage: article(kind, setting),
    onlinePrice: price,
    maxNum: 9,
    retailProductId: productId,
    retailProductName: name,
  }
}

function materialOf(product: Product): Partial<NodeReply> {
  const { spuId, category, text, setting, variants } = product
  const { textsIn: city, hasVideo } = TRAITS[spuId] ?? {}
  const settings = variants.slice(0, 5).map((_, index) => settingOf(product, index))
  return {
    host: PICTURES,
    productImgForInfo: { imgForDetail: settings.map(setting => scene(setting, 'square')) },
    sampleInfo: {
      samples: [
        { anchorPoint: '', urls: [scene(setting, 'wide')] },
        ...settings.map((setting, index) => ({
          anchorPoint: variants[index].name,
          urls: [scene(setting, 'portrait'), scene(setting, 'landscape')],
        })),
      ],
      ...(hasVideo && {
        videoUrl: `${PICTURES}/app/activity/confessionSeason/520-new.mp4`,
        videoCoverImg: scene(setting, 'wide'),
      }),
    },
    serviceExplanation: {
      serviceExplanationItem: { fz: '服装', hz: '化妆', ps: '拍摄', xt: '精修', cy: { text: '打印' } },
      serviceExplanationTexts: city && [
        { title: '拍摄', info: `<p>${text}。到店后先聊一聊想要的样子，全程约 90 分钟。</p>`, city },
        { title: '交付', info: '<p>当场选片，精修后的照片三天内送到手机里。</p>', city },
      ],
      serviceExplanationImgs: [{ img: '/product/visit.png' }],
    },
    productExplanation: category === '形象照' ? { name: '风格说明', img: '/product/styles.png' } : undefined,
  }
}
