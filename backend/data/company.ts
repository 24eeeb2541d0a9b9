import type { CompanyBenefit } from '../../src/studio/company/records'

export type Benefit = CompanyBenefit & { money: number; spuIds?: number[] }

const benefit = (
  type: string,
  create_log_id: number | null,
  title: string,
  money: number,
  more: Partial<Benefit> & { name: string },
): Benefit => ({
  type,
  create_log_id,
  title,
  money,
  bindId: null,
  hidden: null,
  still_remain: null,
  limit_description: null,
  ...more,
})

const voucher = (create_log_id: number, bindId: number) =>
  benefit('ds_repair', create_log_id, '精修', 0, { name: '同事专享多修一张', bindId })

const portraits = { limit_description: '适用于青禾映各店的形象照', spuIds: [1004, 1005] }
const families = { limit_description: '适用于青禾映家庭各店的全家福', spuIds: [3001, 3002] }

/** Orders of companies, and their benefits for employees. */
export const COMPANY_ORDERS: { orderNo: string; label: string; benefits: Benefit[] }[] = [
  {
    orderNo: 'QHC20260001',
    label: 'a choice of benefits',
    benefits: [
      benefit('coupon', 7101, '形象照100元', 100, {
        name: '同事专享形象照券',
        ...portraits,
        bindId: 1,
        still_remain: true,
      }),
      benefit('coupon', 7102, '全家福150元', 150, { name: '同事专享全家福券', ...families }),
      benefit('coupon', 7103, '全家福200元', 200, { name: '周年庆全家福券', ...families, hidden: 7102 }),
      benefit('coupon', 7104, '形象照80元', 80, { name: '试用期形象照券', ...portraits, hidden: 7101 }),
      benefit('gift_card', 7105, '礼品卡80元', 80, { name: '同事专享礼品卡' }),
      voucher(7106, 1),
    ],
  },
  {
    orderNo: 'QHC20260002',
    label: 'one benefit with its retouching vouchers',
    benefits: [
      benefit('product_card', 7111, '入职证件照', 89, {
        name: '入职证件照体验卡',
        limit_description: '适用于青禾映各店的证件照',
        spuIds: [1001],
        bindId: 2,
      }),
      voucher(7112, 2),
      voucher(7113, 2),
    ],
  },
  {
    orderNo: 'QHC20260003',
    label: 'nothing to claim',
    benefits: [benefit('coupon', null, '形象照100元', 100, { name: '尚未发放的形象照券', ...portraits })],
  },
]
