export const ORDER_FAILED = '订单没有加载出来'
