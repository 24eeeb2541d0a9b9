import { storage } from '@/core/storage'
import { validatePhone } from '@/core/validators'

export interface ShootRequest {
  /** Ticked needs, followed by the customer's own text. */
  shootDemand: string[]
  /** Whether the last need is the customer's own text. */
  hasMore: boolean
  shootPeopleNumType: string
  shootWay: string
  shootCityId: string
  /** "2026-12" */
  shootTime: string
  companyName: string
  contactName: string
  contactPhone: string
  remark: string
}

export const SHOOT_NEEDS = ['证件照', '职业照', '文艺照', '亲子照', '全家福', 'ZEVA礼品卡']
export const SHOOT_WAYS = ['到店拍摄', '上门拍摄', '暂不确定']
export const PEOPLE_RANGES = [
  { value: 'A', name: '10-30人' },
  { value: 'B', name: '30-100人' },
  { value: 'C', name: '100-300人' },
  { value: 'D', name: '300人以上' },
]

export const ALREADY_SENT = '您近期已经提交过一次拍摄需求，请耐心等候我们主动联系您哦'

/** The message for the first missing field of step 1. */
export function missingDetail({ needs, people, way, city, month }: ShootDetails) {
  if (!needs.length) return '请选择拍摄需求'
  if (!people) return '请选择拍摄人数'
  if (!way) return '请选择拍摄方式'
  if (!city) return '请选择拍摄城市'
  if (!month) return '请选择拍摄时间'
}

/** The message for the first missing contact field. */
export function missingContact(request: Partial<ShootRequest>) {
  if (!request.shootWay) return '上一级数据丢失,请退回上级重新选择'
  if (!request.companyName) return '请输入企业名称'
  if (!request.contactName) return '请输入联系人姓名'
  if (!request.contactPhone) return '请输入联系人电话'
  if (!validatePhone(request.contactPhone)) return '联系人电话输入不正确'
}

/** The fields of step 1. */
export interface ShootDetails {
  needs: string[]
  /** The customer's own text. */
  other: string
  people: string
  way: string
  /** The city's code. */
  city: string
  /** "2026-12" */
  month: string
}

export const toRequest = ({ needs, other, people, way, city, month }: ShootDetails): ShootRequest => ({
  shootDemand: other ? [...needs, other] : needs,
  hasMore: !!other,
  shootPeopleNumType: people,
  shootWay: way,
  shootCityId: city,
  shootTime: month,
  companyName: '',
  contactName: '',
  contactPhone: '',
  remark: '',
})

export const toDetails = (request: ShootRequest): ShootDetails => ({
  needs: request.hasMore ? request.shootDemand.slice(0, -1) : request.shootDemand,
  other: request.hasMore ? request.shootDemand.at(-1)! : '',
  people: request.shootPeopleNumType,
  way: request.shootWay,
  city: request.shootCityId,
  month: request.shootTime,
})

/** Step 1 in the stored format, where ranges and ways carry their index. */
function toChooseData({ shootDemand, shootPeopleNumType, shootWay, shootTime }: ShootRequest, city?: object) {
  const range = PEOPLE_RANGES.findIndex(({ value }) => value === shootPeopleNumType)
  const [year, month] = shootTime.split('-')
  return {
    chooseShootingDemand: shootDemand,
    chooseShootingNum: [PEOPLE_RANGES[range]?.name, range],
    chooseShootingWays: [shootWay, SHOOT_WAYS.indexOf(shootWay)],
    curChooseTime: { year, month },
    curChooseCity: city,
  }
}

/** Storage key of the unsent request. */
export const SHOOT_DRAFT = 'businessServiceFormData'
/** Stores the request until it is sent. */
export const shootDraft = {
  get: () => storage.get<{ params?: ShootRequest }>(SHOOT_DRAFT)?.params,
  keep: (params: ShootRequest, city?: object) =>
    storage.set(SHOOT_DRAFT, { chooseData: toChooseData(params, city), params }),
  drop: () => storage.remove(SHOOT_DRAFT),
}
