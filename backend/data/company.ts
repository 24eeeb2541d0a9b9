/** An order of a company, with what it brings to the people who work there. */
export const COMPANY_ORDER = {
  orderNo: 'QHC20260001',
  benefits: [
    {
      type: 'coupon',
      create_log_id: 7101,
      name: '同事专享形象照券',
      title: '形象照立减 100 元',
      limit_description: '适用于青禾映各店的形象照',
      money: 100,
    },
    {
      type: 'coupon',
      create_log_id: 7102,
      name: '同事专享全家福券',
      title: '全家福立减 150 元',
      limit_description: '适用于青禾映家庭各店的全家福',
      money: 150,
    },
  ],
}
