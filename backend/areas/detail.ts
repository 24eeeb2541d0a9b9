import { range, remove } from 'es-toolkit'
import type { BuyerPostReply, PhotoCategoriesReply } from '../../src/studio/product/records'
import type { ProductDetail } from '../../src/studio/product/records'
import type { Chain } from '../data'
import { PICTURES, scene, serviceSheet, type Setting } from '../data/pictures'
import { type Product, variantOfSku } from '../data/products'
import { settingOf } from '../data/selectors'
import { DAY, timeText } from '../data/times'
import { customerOf, Refusal, type Replies } from '../reply'
import { orderOf } from './ownOrders'

type Shape = Parameters<typeof scene>[1]

const picture = (setting: Setting, shape: Shape) => ({
  type: 'image',
  value: PICTURES + scene(setting, shape),
})

export function materialOf(product: Product): ProductDetail['material'] {
  const { text, setting, variants } = product
  const settings = variants.slice(0, 5).map((_, index) => settingOf(product, index))
  return {
    samples: settings.map(setting => picture(setting, 'square')),
    details: variants.slice(0, 5).map(({ name }, index) => ({
      type: 'text',
      value: name,
      subContents: [picture(settings[index], 'portrait'), picture(settings[index], 'landscape')],
    })),
    services: [
      {
        type: 'rich_text',
        value:
          `<p><strong>${text}。</strong></p><p>到店后先聊一聊想要的样子，再妆发、拍摄，全程约 90 分钟。</p>` +
          '<p>当场选片，精修后的照片三天内送到手机里。</p>',
      },
    ],
    brandServices: [{ type: 'image', value: serviceSheet(product.line) }],
    serviceDeliveryStandards: Object.entries(STANDARDS).map(([value, caption]) => ({
      value,
      subContents: [{ value: caption }],
    })),
    shares: [picture(setting, 'square')],
  }
}

const STANDARDS = {
  'service-fz': '服装',
  'service-hz': '化妆',
  'service-ps': '拍摄',
  'service-xt': '精修',
  'service-cy': '打印',
}

const COMMENTS = [
  '摄影师一直在聊天，拍完才发现已经拍完了。',
  '第一次觉得照片里的人就是我自己。',
  '妆很淡，妈妈说像平时的我，就是这句最好。',
  '本来只想拍一张，最后选了五张。',
  '下雨天去的，店里的姜茶很暖。照片也是。',
  '同事问我在哪里拍的，已经推荐给三个人了。',
  '等了十分钟，送了一张拍立得，反而最喜欢那张。',
  '修得很克制，痣还在，笑纹也还在。',
]

/** Posts by seeded customers, newest first. */
function postsOf({ customers }: Chain, product: Product): BuyerPostReply[] {
  const { spuId, name, variants, setting } = product
  const others = setting.split('+').slice(1)
  return range(COMMENTS.length).map(index => {
    const { userId, profile, level } = customers[(index + spuId) % customers.length]
    const variant = variants[index % variants.length]
    const [backdrop] = settingOf(product, index % variants.length).split('/')
    const face = profile.headSculpture.match(/(\w+)\.jpg$/)?.[1] ?? 'xiaoman'
    const people = [face, ...others].join('+')
    const shape: Shape = others.length ? 'wide' : (['portrait', 'square', 'id'] as const)[index % 3]
    return {
      shareOrderId: spuId * 100 + index,
      categoryId: spuId,
      categoryName: name,
      products: [{ productName: variant.name }],
      comment: COMMENTS[(index + spuId) % COMMENTS.length],
      domain: `${PICTURES}/upload`,
      photos: [scene(`${backdrop}/${people}` as Setting, shape), scene(setting, 'portrait')],
      userIcon: profile.headSculpture,
      userName: profile.name,
      userLevel: level,
      userId,
      createdAt: timeText(Date.now() - (index * 9 + 3) * DAY).slice(0, 10),
      isCouldDelete: false,
    }
  })
}

const POSTS = '/appointment_platform/order/share_order'

export const detail: Replies = {
  [`GET ${POSTS}/list`]: ({ chain, data }) => {
    const product = chain.products.find(({ spuId }) => spuId === Number(data.categoryId))
    const published = chain.buyerPosts.filter(({ categoryId }) => categoryId === product?.spuId)
    const posts = product ? [...published, ...postsOf(chain, product)] : []
    const start = (Number(data.page) - 1) * Number(data.pageSize)
    return { total: posts.length, data: posts.slice(start, start + Number(data.pageSize)) }
  },
  [`GET ${POSTS}/categories`]: (call): PhotoCategoriesReply => {
    const { lines, photos } = orderOf(call)
    const categories = lines.map(({ skuId }) => {
      const { product, variant } = variantOfSku(call.chain.products, skuId)!
      return {
        categoryId: product.spuId,
        categoryName: product.name,
        categoryHost: PICTURES,
        categoryImgUrl: scene(product.setting, 'square'),
        products: [{ productId: skuId, productName: variant.name }],
        photos: photos.filter(photo => photo.skuId === skuId).map(({ photoId, path }) => ({ photoId, path })),
      }
    })
    return { domain: PICTURES, categories }
  },
  [`POST ${POSTS}/create`]: call => {
    const { userId, profile, level } = customerOf(call)
    const { buyerPosts } = call.chain
    const { orderId } = orderOf(call)
    for (const post of call.data.shareData as Pick<BuyerPostReply, 'categoryId' | 'comment' | 'photos'>[])
      buyerPosts.unshift({
        ...post,
        shareOrderId: (buyerPosts[0]?.shareOrderId ?? orderId * 1_000_000) + 1,
        domain: PICTURES,
        userIcon: profile.headSculpture,
        userName: profile.name,
        userLevel: level,
        userId,
        isCouldDelete: true,
      })
    return true
  },
  [`POST ${POSTS}/delete`]: call => {
    const { userId } = customerOf(call)
    const isMeant = (post: BuyerPostReply) =>
      post.userId === userId && post.shareOrderId === Number(call.data.shareId)
    if (!remove(call.chain.buyerPosts, isMeant).length) throw new Refusal('没有找到这条内容')
    return true
  },
  'POST /appointment_platform/common/common/identify_text': ({ data }) => !data.content.includes('违规'),
}
