import { range } from 'es-toolkit'
import type { PriceRow } from '../../src/studio/price/records'
import {
  type Attribute,
  type AttributeValue,
  Kind,
  type Sku,
  type SkuSelector,
} from '../../src/studio/sku/records'
import { article, PICTURES, scene, type Setting, shopFront } from './pictures'
import type { Product, Variant } from './products'

export interface Extra {
  id: number
  name: string
  price: number
  /** Charged per person, for at most this many. */
  people?: number
  /** For goods: what the photo is printed on. */
  kind?: Parameters<typeof article>[0]
}

const SERVICES: Extra[] = [
  { id: 601, name: '妆发造型', price: 50, people: 4 },
  { id: 602, name: '服装', price: 30, people: 6 },
  { id: 603, name: '精修升级', price: 60 },
]

/** The outfits of the theme portraits. */
const WARDROBE = ['森系', '港风', '学院', '复古', '民国', '宋制', '唐制', '明制', '牛仔', '西装'].flatMap(
  (style, row) =>
    ['裙装', '套装', '披肩', '配饰'].map((piece, column): Extra => ({
      id: 610 + row * 4 + column,
      name: style + piece,
      price: 20 + column * 10,
    })),
)

export const RETAIL: Extra[] = [
  { id: 801, name: '原木相框', price: 39.9, kind: 'frame' },
  { id: 802, name: '照片钥匙扣', price: 19.9, kind: 'keyRing' },
]

/** Extra retouched photos, by service id. From nine photos on they are cheaper. */
const PACKS = { 501: 1, 503: 3, 510: 10 }
export const PHOTO_PRICE = { jxjyPrice: 40, gonggePrice: { type: 'reduction' as const, discount: { 9: 80 } } }

/** How many people a product is for, and how many more can join. */
export function peopleLimitsOf({ setting, category }: Product) {
  const usual = setting.split('/')[1].split('+').length
  // document photos show exactly their owners
  const most = category === '证件照' ? usual : usual + 4
  return { usual, most, takesPets: ['写真', '全家福', '成长'].includes(category) }
}

/** The options of a product, with an earlier choice or the usual one selected. */
export function selectorOf(product: Product, earlier?: SkuSelector['defaultSkus']): SkuSelector {
  const { variants, category } = product
  const { usual, most, takesPets } = peopleLimitsOf(product)
  const styles = variants.map(variant => ({ ...variant, skus: skusOf(product, variant) }))
  const skus = styles.flatMap(style => style.skus)
  const skuIds = skus.map(({ skuId }) => skuId)

  const value = (id: number | string, name: string, more: Partial<AttributeValue> = {}): AttributeValue => ({
    valueId: String(id),
    name,
    skuIds,
    ...more,
  })
  const attribute = (
    type: Kind,
    name: string,
    values: AttributeValue[],
    limit?: Attribute['limit'],
    notes: Partial<Attribute> = {},
  ): Attribute => ({ type, attributeId: type, name, skuIds, limit, values, ...notes })
  /** Limits an option to this many people, with or without pets. */
  const upTo = (people = most) => ({
    whiteCompositeConditions: range(usual, people + 1).flatMap(count => [[`4_${count}`], [`4+7_${count}`]]),
  })
  const item = (id: number, type: string, num = 1) => ({
    items: [{ serviceId: id, servicePackageId: type === 'jxjy' ? id : 0, num, type }],
  })

  const defaultSkus = earlier ?? [
    { defaultSkuId: skuIds[0], defaultConditions: [`${Kind.Style}_${skuIds[0]}`, `${Kind.People}_${usual}`] },
  ]
  return {
    name: defaultSkus
      .map(({ defaultSkuId }) => skus.find(sku => sku.skuId === defaultSkuId)?.name)
      .join('、'),
    defaultSkuIds: defaultSkus.map(({ defaultSkuId }) => defaultSkuId),
    defaultSkus,
    skus,
    attributes: [
      attribute(
        Kind.Style,
        '风格',
        styles.map(({ skuId, name, skus }) => value(skuId, name, { skuIds: skus.map(sku => sku.skuId) })),
        { isRequired: true, isMultiple: category !== '证件照' },
        category === '形象照' ? notesOf(product) : {},
      ),
      attribute(
        Kind.Option,
        '精修张数',
        range(Math.max(...styles.map(({ skus }) => skus.length))).map(index =>
          value(index + 1, `${index + 1}张`, {
            skuIds: styles.flatMap(({ skus }) => skus[index]?.skuId ?? []),
          }),
        ),
      ),
      attribute(
        Kind.People,
        '人数',
        [value(usual, `${usual}人`, { limit: { defaultNum: usual, minNum: usual, maxNum: most } })],
        { isRequired: true },
      ),
      ...(takesPets
        ? [attribute(Kind.Pets, '宠物', [value(0, '宠物', { limit: { minNum: 0, maxNum: 2 } })])]
        : []),
      attribute(
        Kind.Service,
        '服务',
        servicesOf(product).map(({ id, name, people }) =>
          value(id, name, { limit: upTo(people), ...item(id, 'service') }),
        ),
        { isMultiple: true },
      ),
      attribute(
        Kind.Pack,
        '加修',
        Object.entries(PACKS).map(([id, num]) =>
          value(id, `加修 ${num} 张`, { limit: upTo(), ...item(Number(id), 'jxjy', num) }),
        ),
      ),
      attribute(
        Kind.Retail,
        '照片好物',
        RETAIL.map(({ id, name }) =>
          value(id, name, { limit: { minNum: 1, maxNum: 9, ...upTo() }, ...item(id, 'retail') }),
        ),
        { isMultiple: true },
      ),
    ],
  }
}

/** Explanations of a portrait's styles, and a note on the last one. */
const notesOf = ({ setting, variants }: Product): Partial<Attribute> => ({
  description: {
    title: { value: '风格说明' },
    templateContents: [{ value: PICTURES + scene(setting, 'portrait') }],
  },
  tips: [
    {
      skuIds: [variants[variants.length - 1].skuId],
      content: {
        value: '部分门店没有拍这个风格的场地',
        subContents: [
          {
            type: 'text',
            value: '查看说明',
            action: {
              type: 'jump_h5',
              content: '/#/unreachableProduct',
              template: {
                templateContents: [
                  { type: 'image', value: PICTURES + shopFront('film/jia+he', '青禾映') },
                  { type: 'text', value: '请先打电话给门店，我们帮你留好场地。' },
                ],
              },
            },
          },
        ],
      },
    },
  ],
})

export const servicesOf = ({ variants }: Product) => (variants.length > 10 ? WARDROBE : SERVICES)

/** One SKU per style and number of photos; only the theme portraits come with more than one. */
function skusOf(product: Product, variant: Variant): Sku[] {
  const { spuId, name, variants } = product
  const { usual, most, takesPets } = peopleLimitsOf(product)
  const index = variants.indexOf(variant)
  const material = { selected: { value: PICTURES + scene(settingOf(product, index), 'square') } }
  const extras = [
    ...servicesOf(product).map(extra => ({ ...extra, type: 'service' })),
    ...RETAIL.map(extra => ({ ...extra, type: 'retail' })),
  ]
  const sizes = variants.length > 10 ? (index < 20 ? 17 : 16) : 1
  return range(sizes).map(more => ({
    skuId: more ? variant.skuId * 100 + more : variant.skuId,
    name: variant.name,
    parentId: spuId,
    parentName: name,
    minPeopleNum: usual,
    maxPeopleNum: most,
    photoNum: more + 1,
    shooting: { pet: takesPets ? { max: 2 } : null },
    material,
    prices: pricesOf(product, variant.price + more * 30),
    services: extras.map(({ id, name, type, price, people, kind }) => ({
      serviceId: id,
      name,
      type,
      material: kind && { selected: { value: PICTURES + article(kind, settingOf(product, index)) } },
      minPeopleNum: 1,
      prices: [{ from: 'area', price, ...(people && { addPeoplePrice: price }) }],
    })),
    servicePackages: Object.keys(PACKS).map(id => ({ servicePackageId: Number(id) })),
  }))
}

/** Portraits are cheaper on weekdays, document photos are not. */
export function pricesOf({ category }: Product, price: number): PriceRow[] {
  const row = { price, addPeoplePrice: Math.round(price / 40) * 10, ...PHOTO_PRICE }
  const usual: PriceRow[] = [
    { from: 'area', ...row },
    { from: 'holiday', ...row },
  ]
  return category === '证件照' ? usual : [...usual, { from: 'workday', ...row, price: price - 30 }]
}

const BACKDROPS = ['cool', 'taupe', 'peach', 'film', 'lilac', 'blush', 'sunny'] as const
const COLOURS: [RegExp, (typeof BACKDROPS)[number] | 'blue' | 'red' | 'white'][] = [
  [/红/, 'red'],
  [/蓝/, 'blue'],
  [/白底/, 'white'],
  [/黑白|胶片/, 'film'],
]

/** The first style has the product's backdrop, the others one each. */
export function settingOf(
  { setting, variants }: Pick<Product, 'setting' | 'variants'>,
  index: number,
): Setting {
  const [backdrop, people] = setting.split('/')
  const colour = COLOURS.find(([name]) => name.test(variants[index].name))?.[1]
  const others = BACKDROPS.filter(other => other !== backdrop)
  return `${colour ?? (index ? others[(index - 1) % others.length] : (backdrop as 'cool'))}/${people}`
}
