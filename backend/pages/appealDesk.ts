import { compact } from 'es-toolkit'
import { type AppealMaterial, AUDIT_STATUS } from '../../src/studio/phoneChange/records'
import { isUndecided, passAppeal } from '../areas/phoneChange'
import { appealLink, AUDIT_TEXTS } from '../data/appeals'
import type { Desk } from './sections'

const FACTS = {
  storeName: '拍摄门店',
  reserveTime: '预约拍摄时间',
  productName: '拍摄产品',
  reserveUserName: '预约人姓名',
  reservePhone: '预约人电话',
  peopleNum: '拍摄人数',
  sideInfo: '虚拟资产',
}

const factsOf = (material: AppealMaterial) =>
  (Object.keys(FACTS) as (keyof typeof FACTS)[])
    .filter(fact => material[fact])
    .map(fact => `${FACTS[fact]}：${material[fact]}`)

const picturesOf = ({ handPhotoList = [], orderOrPayProof, cancelOrOpenProof }: AppealMaterial) =>
  compact([...handPhotoList, orderOrPayProof, cancelOrOpenProof]).map(picture => ({ picture }))

/** Decides appeals for a new phone number. */
export const appealDesk: Desk = {
  title: 'Appeals',
  rows: chain =>
    chain.appeals.map(appeal => {
      const { no, originalPhone, newPhone, reviewMaterial = {}, status, auditMessage } = appeal
      const refuse = (message: string) =>
        Object.assign(appeal, {
          status: AUDIT_STATUS.FAIL,
          auditMessage: message || '提交的材料不足以证明账号归属',
        })
      return {
        id: no,
        cells: [
          [originalPhone, `→ ${newPhone}`],
          [...factsOf(reviewMaterial), ...picturesOf(reviewMaterial)],
          compact([AUDIT_TEXTS[status], auditMessage]),
        ],
        link: { text: 'The link of the SMS', to: appealLink(appeal) },
        buttons: isUndecided(appeal)
          ? [
              { text: 'Refuse', asks: 'Why it is refused', press: refuse },
              { text: 'Pass', press: () => passAppeal(chain, appeal) },
            ]
          : [],
      }
    }),
}
