import { type Appeal, AUDIT_STATUS } from '../../src/studio/phoneChange/records'
import { PICTURES } from './pictures'

export interface FiledAppeal extends Omit<Appeal, 'statusTxt'> {
  no: string
}

export const AUDIT_TEXTS = ['待审核', '审核中', '审核通过', '审核不通过', '审核不通过']

/** The link in the SMS that announces the outcome. */
export const appealLink = ({ no }: FiledAppeal) => `/#/bindPhone/appeal/result?no=${no}`

const cancelOrOpenProof = `${PICTURES}/samples/carrier_proof.png`

/** Newest first. */
export const createAppeals = (): FiledAppeal[] => [
  {
    no: 'SS20260003',
    originalPhone: '13800000022',
    newPhone: '13900000022',
    reviewMaterial: { cancelOrOpenProof },
    status: AUDIT_STATUS.AUDITING,
  },
  {
    no: 'SS20260002',
    originalPhone: '13800000023',
    newPhone: '13900000023',
    reviewMaterial: { cancelOrOpenProof, sideInfo: '有一张朋友送的优惠券，记得是五十元' },
    status: AUDIT_STATUS.FAIL,
    auditMessage: '证明上的手机号看不清楚，请重新拍摄后提交',
  },
  {
    no: 'SS20260001',
    originalPhone: '13700000021',
    newPhone: '13800000021',
    reviewMaterial: { cancelOrOpenProof },
    status: AUDIT_STATUS.PASS,
  },
]
