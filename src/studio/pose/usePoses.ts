import { isEqual, keyBy, mapValues, uniq } from 'es-toolkit'
import { computed, effectScope, reactive, ref, shallowRef, watch } from 'vue'
import { livingPages } from '@/core/navigation/stack'
import { toast } from '@/core/notices'
import { unlessLoggedOut, untilKnown } from '@/core/untilKnown'
import { useLoad } from '@/core/useLoad'
import { usePagedList } from '@/core/usePagedList'
import { ensureOrder } from '../order/ensureOrder'
import { useOrders } from '../order/store'
import { useUser } from '../user/store'
import { getActionListApi, getShootingActionApi, saveShootingActionApi } from './api'
import { MOST_POSES, type Pose, posesOf, type ProductPoses, togglePose, toSaved, withLatest } from './records'

const PAGES = ['selectClothes', 'clothesPreview']

const idsIn = (selection: ProductPoses[]) =>
  toSaved(selection).map(({ productId, productPose }) => [productId, productPose.map(({ id }) => id)])
const isSame = (one: ProductPoses[], other: ProductPoses[]) => isEqual(idsIn(one), idsIn(other))

const openSelections = new Map<string, ReturnType<typeof createSelection>>()

/** The selection of poses for an order, shared by the grid and the preview until both are closed. */
export function usePoses(orderNum: string) {
  if (!openSelections.has(orderNum)) {
    const scope = effectScope(true)
    scope.run(() => {
      openSelections.set(orderNum, createSelection(orderNum))
      watch(
        () =>
          livingPages.value.some(
            page => PAGES.includes(page.routeName) && (page.params.onum ?? '') === orderNum,
          ),
        () => {
          openSelections.delete(orderNum)
          scope.stop()
        },
        { flush: 'sync' },
      )
    })
  }
  return openSelections.get(orderNum)!
}

function createSelection(orderNum: string) {
  const user = useUser()
  const saved = shallowRef<ProductPoses[]>([])
  const selection = shallowRef<ProductPoses[]>([])

  const order = useLoad(
    async () => {
      // the list of orders can leave out the products with poses
      const loaded = useOrders().getOrderByOrderNum(orderNum)
      const order = await ensureOrder(orderNum, { fresh: !loaded?.needChoosePosesProds?.length })
      selection.value = saved.value = await getShootingActionApi(order.id)
      return order
    },
    { watch: () => user.base.id },
  )

  const products = computed(() =>
    // an order can have the same product twice
    uniq(order.data?.needChoosePosesProds ?? []).flatMap(
      id => order.data!.productInfo.find(product => product.id === Number(id)) ?? [],
    ),
  )
  const productId = ref<number>()
  const product = computed(
    () => products.value.find(({ id }) => id === productId.value) ?? products.value.at(0),
  )

  /** One list per product, loaded when it is first shown. */
  const lists = computed(() =>
    mapValues(
      keyBy(products.value, ({ id }) => id),
      ({ id: productId }) =>
        usePagedList(page => getActionListApi({ ...page, productId, orderId: order.data!.id }), {
          pageSize: 15,
          key: 'id',
          immediate: false,
        }),
    ),
  )

  function toggle(pose: Pose) {
    const next = togglePose(selection.value, product.value!, pose)
    if (next) selection.value = next
    else toast(`您最多只能选择${MOST_POSES}个摄影动作哦～`)
  }

  /** An empty selection is only sent to remove saved poses. */
  async function save() {
    const { id: orderId } = order.data!
    const latest = await unlessLoggedOut(getShootingActionApi(orderId))
    const photographicPoseList = toSaved(withLatest(selection.value, saved.value, latest))
    if (!photographicPoseList.length && !toSaved(latest).length) return
    const hasArrived = async () => isSame(await getShootingActionApi(orderId), photographicPoseList)
    await untilKnown('poses', () => saveShootingActionApi({ orderId, photographicPoseList }), hasArrived)
    selection.value = saved.value = photographicPoseList
  }

  return reactive({
    order,
    products,
    productId,
    product,
    saved,
    picked: computed(() => posesOf(selection.value, product.value?.id)),
    list: computed(() => product.value && lists.value[product.value.id]),
    hasChanges: computed(() => !isSame(selection.value, saved.value)),
    toggle,
    save,
  })
}
