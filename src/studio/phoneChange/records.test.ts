import { expect, it } from 'vitest'
import { carrierMaterialError, type OrderMaterial, orderMaterialError } from './records'

const enough: OrderMaterial = {
  storeName: '湖畔店',
  reserveTime: '2026-03-08',
  productName: '',
  reserveUserName: '',
  reservePhone: '',
  peopleNum: 2,
  handPhotoList: ['hand.jpg'],
  orderOrPayProof: 'paid.jpg',
}

it.each<[string, Partial<OrderMaterial>, string | undefined]>([
  ['three facts and both pictures', {}, undefined],
  [
    'the other three facts',
    {
      storeName: '',
      reserveTime: '',
      peopleNum: null,
      productName: '全家福',
      reserveUserName: '顾',
      reservePhone: '13800000005',
    },
    undefined,
  ],
  ['a short store name', { storeName: '湖畔' }, '最少输入3个字'],
  ['a short product name beside three facts', { productName: '写真' }, '最少输入3个字'],
  ['a wrong phone beside three facts', { reservePhone: '1380000' }, '请输入正确的手机号码'],
  ['two facts, before the pictures', { peopleNum: null, handPhotoList: [] }, '请上传3条订单信息用于审核'],
  ['no picture at all', { handPhotoList: [], orderOrPayProof: '' }, '请上传本人手持照片的图片'],
  ['no proof of payment', { orderOrPayProof: '' }, '请上传订单支付凭证或订单实时截图'],
])('an appeal with an order: %s', (_, change, error) => {
  expect(orderMaterialError({ ...enough, ...change })).toBe(error)
})

it.each([
  ['', undefined, true, '请上传开户证明或注销证明'],
  ['paper.jpg', undefined, false, undefined],
  ['paper.jpg', undefined, true, '请输入10个字以上的资产信息～'],
  ['paper.jpg', '一二三四五六七八九', true, '请输入10个字以上的资产信息～'],
  ['paper.jpg', '一二三四五六七八九十', true, undefined],
])(
  'an appeal without an order: document "%s", text %s, assets %s',
  (cancelOrOpenProof, sideInfo, hasAssets, error) => {
    expect(carrierMaterialError({ cancelOrOpenProof, sideInfo }, hasAssets)).toBe(error)
  },
)
