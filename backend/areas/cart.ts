import { countBy, omit } from 'es-toolkit'
import type { CartEntryReply, CartSku } from '../../src/studio/cart/records'
import type { DiscountRule } from '../../src/studio/discount/records'
import { priceCart, priceNodes } from '../../src/studio/price/price'
import { chosenOffers, chosenSkus, toCartItems, toChoices } from '../../src/studio/sku/chosen'
import { Kind } from '../../src/studio/sku/records'
import { build } from '../../src/studio/sku/selection'
import type { Chain } from '../data'
import type { CartEntry, ChosenSku } from '../data/cart'
import { selectorOf } from '../data/selectors'
import { type Call, customerOf, Refusal, type Replies } from '../reply'

const CART = '/bsc-guide/shopCart'

export const cart: Replies = {
  [`POST ${CART}/count`]: call => entriesOf(call).length,
  [`POST ${CART}/brandCount`]: call => countBy(entriesOf(call), ({ brand }) => brand),
  [`POST ${CART}/list`]: (call): { data: CartEntryReply[] } => ({
    data: entriesOf(call).map(entry => toReply(call.chain, entry)),
  }),

  [`POST ${CART}/discount`]: call => {
    const { shopCartIds, brand } = call.data
    const chosen = entriesOf(call)
      .filter(({ shopCartId }) => shopCartIds.includes(shopCartId))
      .map(entry => selectionOf(call.chain, entry.sku))
    const result = priceCart({
      items: chosen.flatMap(toCartItems),
      nodes: priceNodes(chosen.flatMap(chosenSkus), 'area'),
      rules: call.chain.discounts.filter(({ storeType }) => storeType === brand),
    })
    return { price: result?.totalDiscount ?? 0 }
  },
  'POST /bsc-guide/sku/accessWhiteUrls/list': ({ chain, data }) =>
    chain.products
      .flatMap(product => selectorOf(product).skus)
      .filter(({ skuId }) => data.skuIds.includes(skuId))
      // names, people limits and prices
      .map(sku => omit(sku, ['material', 'servicePackages', 'shooting'])),

  // each chosen style becomes an entry
  [`POST ${CART}/shopCart`]: call => {
    const { cart } = customerOf(call)
    const { brand, cityId, skus } = call.data
    const lastId = Math.max(0, ...cart.map(entry => entry.shopCartId))
    const added = (skus as ChosenSku[]).map((sku, index) => ({
      shopCartId: lastId + index + 1,
      brand,
      cityId: String(cityId),
      sku,
    }))
    cart.unshift(...added)
    return true
  },
  [`PUT ${CART}/shopCart`]: call => {
    const entry = customerOf(call).cart.find(({ shopCartId }) => shopCartId === call.data.shopCartId)
    if (!entry) throw new Refusal('购物车里已经没有这件产品了')
    entry.sku = call.data.skus[0]
    entry.status = 'valid'
    return true
  },
  [`DELETE ${CART}/shopCart`]: call => {
    const customer = customerOf(call)
    const { deleteType, shopCartIds } = call.data
    const gone = entriesOf(call).filter(
      ({ shopCartId }) => deleteType === 'all' || shopCartIds.includes(shopCartId),
    )
    customer.cart = customer.cart.filter(entry => !gone.includes(entry))
    return true
  },

  'POST /appointment_platform/product/product_discount/get_city_product_discount': ({
    chain,
    data,
  }): DiscountRule[] => chain.discounts.filter(({ storeType }) => data.storeType.includes(storeType)),
  'GET /appointment_platform/product/product_discount/get_store_product_discount': ({
    chain,
    data,
  }): DiscountRule[] => {
    const store = chain.stores.find(({ storeId }) => storeId === Number(data.storeId))
    return chain.discounts
      .filter(({ storeType }) => storeType === store?.storeType)
      .map(({ discountRuleId: id, ...rule }) => ({ ...rule, id }))
  },
}

/** The cart entries of a city, or of one brand line there. */
const entriesOf = (call: Call) =>
  customerOf(call).cart.filter(
    ({ cityId, brand }) =>
      cityId === String(call.data.cityId) && (!call.data.brand || brand === call.data.brand),
  )

const productOf = (chain: Chain, { spuId }: ChosenSku) =>
  chain.products.find(product => product.spuId === spuId)!

const selectionOf = (chain: Chain, sku: ChosenSku) =>
  build(
    selectorOf(productOf(chain, sku), [
      { defaultSkuId: sku.skuId, defaultConditions: sku.selectorConditions },
    ]),
  )

function toReply(chain: Chain, { shopCartId, brand, sku, status = 'valid' }: CartEntry): CartEntryReply {
  const { spuId, skuId, selectorConditions } = sku
  const { name } = productOf(chain, sku)
  const selection = selectionOf(chain, sku)
  const [item] = toCartItems(selection)
  const nodes = priceNodes(chosenSkus(selection), 'area')
  const price = priceCart({ items: [item], nodes })!.price
  const [{ selectorName }] = toChoices(selection, spuId)
  const { [Kind.People]: people = 1, [Kind.Pets]: pets = 0 } = selection.styles[0].counts
  const [style, ...extras] = selectorName

  const reply: CartSku = {
    shopCartSkuId: shopCartId * 10,
    spuId,
    skuId,
    type: 'product',
    status,
    name,
    image: item.img,
    num: 1,
    originalPrice: price,
    salePrice: price,
    selector: {
      title: name,
      name: [style, `${people}人`, ...(pets ? [`${pets}只宠物`] : []), ...extras].join('、'),
      conditions: selectorConditions,
    },
    services: (item.services ?? []).map(({ serviceId, type = '', name = '', image, num }) => ({
      serviceId: serviceId!,
      type,
      name,
      // goods show the photo that will be printed on them
      image: image ?? item.img,
      num: Number(num),
      salePrice: nodes[serviceId!].price!.price,
    })),
    reservation: {
      brand,
      uuid: shopCartId,
      productId: skuId,
      productName: item.productName,
      categoryName: name,
      num: 1,
      peopleNum: item.peopleNum,
      subjectNum: item.subjectNum,
      subjectJxjyNum: item.subjectJxjyNum ? { 1: Number(item.subjectJxjyNum) } : {},
      isEntity: false,
      priceFrom: 'area',
      services: chosenOffers(selection, skuId).flatMap(({ value, count }) =>
        (value.items ?? []).map(({ serviceId, servicePackageId, type, num }) => ({
          id: serviceId,
          serviceId,
          serviceName: value.name,
          servicePackageId,
          type,
          num: num * count,
          peopleNum: item.peopleNum,
        })),
      ),
    },
  }
  return { shopCartId, skus: [reply] }
}
