import { pick, range } from 'es-toolkit'
import type { CharmConfig } from '../../src/studio/charm/api'
import type { Action } from '../../src/studio/links/records'
import type { ShootReminder } from '../../src/studio/order/reminder'
import type { SamplePoolReply } from '../../src/studio/pose/records'
import type { Chain } from '../data'
import type { Order } from '../data/orders'
import { PICTURES, scene } from '../data/pictures'
import { poseChoiceOf, posesOf, sample, samplePicture } from '../data/poses'
import { variantOfSku } from '../data/products'
import { type Call, Refusal, type Replies } from '../reply'
import { storeBy } from './city'
import { orderOf } from './ownOrders'
import { pageOf } from './page'

const POSES = '/appointment_platform/order/shooting_action'
const CHARM = '/appointment_platform/order/charm_workplace'

/** Before the shoot: reminders, poses, and the questionnaire for professional portraits. */
export const preparation: Replies = {
  'POST /bsc-support/resource/getShootReminderInfo': call => reminderFor(call.chain, orderOf(call)),
  'POST /bsc-support/resource/previewShootReminderInfo': ({ chain, data }) =>
    reminderFor(chain, {
      orderId: 0,
      storeId: data.storeId,
      lines: data.productIds.map((skuId: number) => ({ skuId })),
    }),

  [`GET ${POSES}/sample_pool`]: (call): SamplePoolReply => {
    const order = orderOf(call)
    return {
      status: order.status,
      needChoosePoses: poseChoiceOf(call.chain, order).needChoosePoses,
      makeupModelling: range(6).map(number => samplePicture(number)),
      productPoseList: order.poses?.map(({ productPose }) => ({ product_pose: productPose })),
      photographyAction: range(10, 18).map(number => samplePicture(number, 1 + (number % 2))),
    }
  },
  [`GET ${POSES}/action_list`]: call =>
    orderOf(call) && pageOf(posesOf(call.chain, Number(call.data.productId)), call.data),
  [`GET ${POSES}/get_shooting_action`]: call => ({ photographicPoseList: orderOf(call).poses }),
  [`POST ${POSES}/save_shooting_action`]: call => {
    waitingOrderOf(call).poses = call.data.photographicPoseList
    return true
  },

  [`GET ${CHARM}/get_charm_workplace_config`]: (): CharmConfig => CHARMS,
  [`GET ${CHARM}/get_order_charm_workplace`]: call => {
    const { orderId, charm } = orderOf(call)
    return charm && { ...charm, id: orderId }
  },
  [`POST ${CHARM}/submit_charm_workplace`]: call => saveCharm(call),
  [`POST ${CHARM}/change_charm_workplace`]: call => saveCharm(call),
}

function waitingOrderOf(call: Call) {
  const order = orderOf(call)
  if (order.status !== 'wait_shooting') throw new Refusal('这个订单已经不能修改了')
  return order
}

/** Keeps the answers that were not sent again. */
function saveCharm(call: Call) {
  const order = waitingOrderOf(call)
  const { charmType, attributeType } = call.data
  order.charm = { ...order.charm, ...pick(call.data, ['myIdea']), charmType, attributeType }
  return true
}

const CHARMS: CharmConfig = {
  type: Object.entries({ warm: '亲和力', expert: '专业感', leader: '领导力', creative: '创造力' }).map(
    ([charmType, charmName], index) => ({
      charmType,
      charmName,
      images: range(3).map(at => sample(index + 7 * at)),
    }),
  ),
  attribute: Object.entries({
    finance: '金融 / 法律 / 咨询',
    technology: '互联网 / 科技',
    care: '教育 / 医疗',
    art: '艺术 / 传媒',
    other: '其他',
  }).map(([attributeType, attributeName]) => ({ attributeType, attributeName })),
}

const material = (tagId: number, tagName: string, file: string, action?: Action) => ({
  tagId,
  tagName,
  materialName: `${tagName}长图`,
  templateContents: [{ value: `${PICTURES}/reminder/${file}.png`, action }],
})

const TEMPLATES: ShootReminder['shootReminderTemplates'] = [
  {
    templateId: 1,
    templateName: '拍前准备',
    templateMaterials: [material(11, '前一天', 'eve'), material(12, '带什么', 'bring')],
  },
  {
    templateId: 2,
    templateName: '妆造建议',
    templateMaterials: [
      material(21, '妆容', 'makeUp'),
      material(22, '服装', 'clothes', {
        type: 'popup_toast_content',
        content: '门店备有服装，到店后可以试穿',
      }),
    ],
  },
  { templateId: 3, templateName: '到店流程', templateMaterials: [material(31, '当天', 'visit')] },
]

function reminderFor(
  chain: Chain,
  {
    orderId,
    storeId,
    lines,
  }: Pick<Order, 'orderId' | 'storeId'> & { lines: { skuId: number; price?: number }[] },
): ShootReminder {
  const store = storeBy(chain, storeId)
  const orderProducts = lines.flatMap(({ skuId: productId, price }) => {
    const { product, variant } = variantOfSku(chain.products, productId) ?? {}
    if (!product || !variant) return []
    const productImage = PICTURES + scene(product.setting, 'square')
    return {
      productId,
      productImage,
      productName: product.name,
      serviceName: variant.name,
      productPrice: price ?? variant.price,
    }
  })
  const orderStore = pick(store, ['storeId', 'storeName', 'storePhone', 'storeAddress', 'storeLocation'])
  return {
    orderModule: { orderId, orderProducts, orderStore: { ...orderStore, brandName: '青禾映' } },
    shootReminderTemplates: TEMPLATES,
  }
}
