/** No payment service is joined, so no page takes a payment. */
export const NO_RECHARGE = '暂未开通在线充值'

export const RECHARGE_WAYS = [
  { value: 'alipay', name: '支付宝' },
  { value: 'weixin', name: '微信' },
]
