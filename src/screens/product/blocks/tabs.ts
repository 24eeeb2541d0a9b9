/** The sections of a product's page. */
export const PRODUCT_TABS = [
  { key: 'prodDetail', name: '产品详情' },
  { key: 'serviceInfo', name: '服务说明' },
  { key: 'sharePic', name: '客片秀' },
] as const
