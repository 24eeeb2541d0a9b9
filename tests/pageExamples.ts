import type { Page } from '@playwright/test'
import type { Chain } from '../backend/data'
import { newCard } from '../backend/data/cards'
import { orderBy } from '../backend/data/orderSeed'
import { invoicePath } from '../backend/pictures/invoice'
import { field, follow, shown } from './accountSteps'
import { bookingOf } from './bookings'
import { toCheckout } from './checkout'
import { open } from './fixtures'
import { findCard } from './orderCards'

/**
 * How to open a page with its content: an address, where "{label}" is replaced by the number of the seeded
 * order with that label, or a function.
 */
export type Example = string | OpenPage
type OpenPage = (page: Page, chain: Chain) => Promise<unknown>

declare const walk: { assume(store: string, state: object): Promise<void> }

export const visit = (example: Example, page: Page, chain: Chain) =>
  typeof example === 'string'
    ? follow(
        page,
        example.replace(/\{(.+?)\}/g, (_, label: string) => orderBy(chain, label).orderNo),
      )
    : example(page, chain)

const tap = (page: Page, name: string | RegExp) => shown(page).getByRole('button', { name }).first().click()

/** Starts from an example and taps these buttons. */
export const afterTaps =
  (start: Example, ...buttons: (string | RegExp)[]): OpenPage =>
  async (page, chain) => {
    await visit(start, page, chain)
    for (const name of buttons) await tap(page, name)
  }

/** A later step, with the Pinia store filled as the earlier steps would leave it. */
const withStore =
  (store: string, state: (chain: Chain) => object, address: string): OpenPage =>
  async (page, chain) => {
    await page.evaluate(left => walk.assume(left.store, left.state), { store, state: state(chain) })
    await follow(page, address)
  }

const duringAppeal = (address: string) =>
  withStore(
    'phoneChange',
    () => ({ oldPhone: '13800000005', newPhone: '13900000005', newPhoneIsProven: true }),
    address,
  )
const duringCancellation = (address: string) =>
  withStore('cancellation', () => ({ codeIsPassed: true, hasAgreed: true }), address)

const ofOrder =
  (label: string, address: (orderId: number) => string): OpenPage =>
  (page, chain) =>
    follow(page, address(orderBy(chain, label).orderId))

const checkout: OpenPage = (page, chain) => toCheckout(page, { chain }, [bookingOf(chain, 100401)])

function twoProducts(chain: Chain) {
  const [one, other] = [100401, 100101].map(skuId => bookingOf(chain, skuId))
  const products = [...one.products, ...other.products]
  return { reserveOrderList: [{ ...one, products, nodes: { ...one.nodes, ...other.nodes } }] }
}

const photoSizes: OpenPage = async page => {
  await follow(page, '/cutPhoto/selectPhoto')
  await shown(page).getByRole('checkbox', { name: '选择第1张' }).first().click()
  await tap(page, '确认照片')
}

const MOVE = 'orderNo={waiting, with a charm product}&isModify=true'
const COMPANY_LINK = '/companyCenter/bind?bind_type=email&order_num=QHC20260001'
const MANY_PHOTOS = '{nothing to ask, many photos}'

/** By route name, or by `page` for rows without a route. Pages without parameters need no example. */
export const examples: Record<string, Example> = {
  webview: (page: Page) =>
    follow(page, `/webview?q=url%3D${encodeURIComponent(new URL('/official/', page.url()).href)}`),
  '/choose-location': '/choose-location?latitude=30.25&longitude=120.16',
  '/open-location': '/open-location?name=湖畔店&address=上城区湖畔路7号&latitude=30.25&longitude=120.16',

  // products and stores
  prodDetail: '/prodDetail/blue/1004',
  '/pagesA/product/prodDetail/index': '/pagesA/product/prodDetail/index?brand=blue&pickPid=1004',
  packageDetail: '/packageDetail/blue/701',
  packageSelect: '/packageSelect/blue/701/7011',
  displayDetail: async page => {
    await follow(page, '/prodDetail/blue/1004')
    await shown(page).getByRole('tab', { name: '客片秀' }).click()
    await shown(page)
      .getByText(/^产品类型/)
      .first()
      .click()
  },
  unreachableProduct: afterTaps('/optionSheet?spuId=1004', /^半身/, '查看说明'),
  storeInfo: '/storeInfo/101',
  storeProd: '/storeProd/blue/101',

  // booking and paying
  reservation: '/reservation?ruleId=1',
  reserveTime: `/reserveTime?${MOVE}`,
  multiReserveTime: withStore('reservation', twoProducts, '/multiReserveTime'),
  storeReserveTime: `/store/reserveTime?${MOVE}`,
  multiStoreScheme: afterTaps('/plans', 'Show the plans'),
  lookPhotoAppointment: '/lookPhoto/appointment/{can view online}',
  lookPhotoResult: '/lookPhoto/result/{viewing booked}',
  payment: checkout,
  couponSelector: afterTaps(checkout, /优惠券/),
  repayment: '/repayment/{unpaid}',
  paySuccess: '/payment/success/{goods}',
  businessPayment: '/businessPayment?code=business',
  gatewayPayment: '/gatewayPayment?code=order',
  groupOrderPayment: '/unloginPayment/group/group-deposit',
  offlineOrderPayment: '/unloginPayment/offline/offline',

  // orders
  workplaceCharm: ofOrder('waiting, with a charm product', id => `/workplaceCharm/${id}/zeva_blue`),
  workplaceCharmDetail: '/workplaceCharmDetail/warm',
  selectClothes: '/clothes/select/{poses to choose}',
  clothesPreview: '/clothes/preview/{poses saved, gold line}/0/orderList',
  selectCompleted: '/clothes/completed/{poses saved, gold line}',
  chooseClothes: '/chooseClothes/{poses saved, gold line}/0',
  waitShooting: '/waitShooting/1/{today}',
  shootingRemind: '/shootingRemind?productIds=100401,100101&storeId=101',
  retailTakeList: async (page, chain) => {
    await follow(page, '/home/orderList')
    await findCard(page, orderBy(chain, 'several goods'))
    await visit('/retailTakeList/{several goods}', page, chain)
  },
  birthGift: ofOrder('several goods', id => `/birthGift/birth/${id}`),
  convertBirth: ofOrder('goods', id => `/convertBirth/${id}`),
  refund: '/refund/{tomorrow, with a fee}',
  refundSupplementInfo: '/refundSupplementInfo/{refunding}/0',
  retailRefundList: '/retailRefundList/{several goods}',
  retailRefund: '/retailRefund/{several goods}/QHR8002',
  bindOrder: '/bindOrder/{not bound to a customer}',
  InvoiceForm: '/invoiceForm/398',
  editInvoiceTitle: '/editInvoiceTitle/company/1',
  invoicePreview: (page, { invoices }) =>
    follow(
      page,
      `/invoicePreview/${encodeURIComponent(`/pictures${invoicePath(invoices.issued[0])}.png`)}/1`,
    ),

  // photos
  orderPhoto: `/photoForDownload/${MANY_PHOTOS}`,
  orderPhotoOld: '/photoForDownloadOld/{gold line}/true',
  orderPhotoPreview: `/order/preview/${MANY_PHOTOS}`,
  photoPoster: `/order/photoPoster?orderNum=${MANY_PHOTOS}&photoIndex=1`,
  sharePhoto: `/album/share/${MANY_PHOTOS}`,
  saveToAlbum: (page, { shares }) => {
    shares.push({ ...shares[0], id: 'unsaved', savedBy: [] })
    return follow(page, '/album/receive/unsaved')
  },
  sharePhotoSaveSuccess: '/album/saveSuccess/2',
  cutPhotoSelectSize: photoSizes,
  cutPhoto: afterTaps(photoSizes, /^小二寸/),
  cutPhotodownload: async (page, chain) => {
    // the crop is confirmed on another site, which returns through the Pinia store
    await afterTaps(photoSizes, /^小二寸/, '确定照片尺寸')(page, chain)
    await page.getByRole('link', { name: '下载照片' }).waitFor()
    await open(page, '/cutPhoto/download')
  },
  theCircleDetail: '/theCircleDetail?contentId=15',

  // membership and gift cards
  memberWelfare: '/member/welfare?id=503',
  ladderMedalDetail: '/medal/detail/ladder/10/13',
  compositeMedalDetail: '/medal/detail/composite/20/21',
  address: '/address?type=luckDraw&id=1',
  giftCardUseInWX: '/giftCard/useWxCard?encrypt_code=qH7%2Bk2%2F9w%3D&openid=stand-in',
  giftCardBuyDetail: '/giftCard/buy/detail/2/201',
  giftCardBuySuccess: (page, { customers: [buyer], giftCards }) => {
    giftCards.orders.push({ orderNum: 'GC1', buyer, items: [], cards: buyer.giftCards.slice(0, 1) })
    return follow(page, '/giftCard/buy/success/GC1')
  },
  giftCardGiven: (page, { customers: [giver] }) => {
    const card = newCard(100, 'online_personal', { coverId: 101 })
    giver.giftCards.push(card)
    return follow(page, `/giftCard/given/${card.id}`)
  },
  giftCardReceive: '/giftCard/receive/OPEN2026',
  giftCardReceiveFail: '/giftCard/receive/fail/canceled',

  // the account
  smsCodeLogin: withStore('auth', () => ({ loginPhone: '13800000001' }), '/smsCodeLogin'),
  userAgreement: '/userAgreement?key=info',
  reservationInfoData: '/reservationInfoData/info/contact',
  companyCenterBind: COMPANY_LINK,
  companyCenterSelect: async page => {
    await follow(page, COMPANY_LINK)
    await field(page, '邮箱地址').fill('xiaoman@example.com')
    await tap(page, '获取验证码')
    await field(page, '请输入验证码').fill('123456')
    await tap(page, '绑定')
  },
  rebindStepTwo: withStore('phoneChange', () => ({ rebindType: 0 }), '/bindPhone/rebind/stepTwo'),
  appealCheckNewPhone: duringAppeal('/bindPhone/appeal/checkNewPhone'),
  appealVerifyCode: duringAppeal('/bindPhone/appeal/verifyCode'),
  appealMaterials: duringAppeal('/bindPhone/appeal/materials'),
  appealResult: '/bindPhone/appeal/result?no=SS20260002',
  accountCancelStep1: duringCancellation('/accountCancel/step1'),
  accountCancelStep2: duringCancellation('/accountCancel/step2'),

  // service
  customerServiceDetail: '/customerService/detail/aboutShootingReady',
  customerServiceOrderList: '/customerService/orderList/refund/申请退款',
  questionsSearch: async page => {
    await follow(page, '/questions/search')
    await field(page, '请输入问题简述').fill('退款')
    await page.keyboard.press('Enter')
  },
  questionsDetail: '/questions/detail/unpaid',
  snIndex: '/snIndex/{complete}',
  snQuestion: afterTaps('/snIndex/{complete}', '参与调研'),
  afterSale: '/sn/afterSale/T1001',
}

/** The most common layers. */
export const layers: Record<string, Example> = {
  options: afterTaps(examples.prodDetail, '立即预约'),
  cart: afterTaps(examples.prodDetail, /^购物车/),
  calendar: afterTaps(examples.reservation, '查看其它日期'),
  tips: afterTaps(checkout, '预约须知'),
  rating: '/photoForDownload/{not rated}',
}

/** Pages that immediately open another site or the scanner. */
export const WITHOUT_SCREEN = ['hookTheme', 'barcode']

/** Old addresses without content. */
export const WITHOUT_CONTENT = ['/pagesA/lookPhoto/reserveTime/index', '/pagesComponents/pages/index']
