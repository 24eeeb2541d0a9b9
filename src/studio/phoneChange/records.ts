import { validatePhone } from '@/core/validators'

/** Whether an account can change its number, and which proof an appeal needs. */
export interface PhoneState {
  canNextAction: boolean
  hasUncompletedOrder: boolean
  /** The number was changed within the last 180 days. */
  hasChangePhoneInTimeLimit: boolean
  nextChangePhoneTime?: string
  hasCompletedOrder: boolean
  /** The account has coupons or gift-card money. */
  hasUserPreferential: boolean
}

/** How the old number was confirmed. */
export const REBIND_TYPE = { SMS: 0, PASSWORD: 1 } as const
export type RebindType = (typeof REBIND_TYPE)[keyof typeof REBIND_TYPE]

/** Proof for accounts with a completed order. */
export interface OrderMaterial {
  storeName: string
  reserveTime: string
  productName: string
  reserveUserName: string
  reservePhone: string
  peopleNum: number | null
  handPhotoList: string[]
  orderOrPayProof: string
}

/** Proof for other accounts: a document of the carrier, and details of the account. */
export interface CarrierMaterial {
  cancelOrOpenProof: string
  sideInfo?: string
}

export type AppealMaterial = Partial<OrderMaterial & CarrierMaterial>

export const AUDIT_STATUS = { WAITING_AUDIT: 0, AUDITING: 1, PASS: 2, FAIL: 3, AUTO_FAIL: 4 } as const

export interface Appeal {
  originalPhone: string
  newPhone: string
  reviewMaterial?: AppealMaterial
  status: number
  statusTxt: string
  auditMessage?: string
}

/** The message for the first invalid field; undefined when all are valid. */
export function orderMaterialError(material: OrderMaterial) {
  const { storeName, reserveTime, productName, reserveUserName, reservePhone, peopleNum } = material
  if ([storeName, productName].some(name => name && name.length < 3)) return '最少输入3个字'
  if (reservePhone && !validatePhone(reservePhone)) return '请输入正确的手机号码'
  const facts = [storeName, reserveTime, productName, reserveUserName, reservePhone, peopleNum]
  if (facts.filter(Boolean).length < 3) return '请上传3条订单信息用于审核'
  if (!material.handPhotoList.length) return '请上传本人手持照片的图片'
  if (!material.orderOrPayProof) return '请上传订单支付凭证或订单实时截图'
}

export function carrierMaterialError(
  { cancelOrOpenProof, sideInfo = '' }: CarrierMaterial,
  hasAssets: boolean,
) {
  if (!cancelOrOpenProof) return '请上传开户证明或注销证明'
  if (hasAssets && sideInfo.length < 10) return '请输入10个字以上的资产信息～'
}
