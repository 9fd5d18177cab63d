export const paths = {
  receipt: 'pages7-business/order-offline-pay-list/order-offline-pay-list',
  payment: 'pages7-business/business_management/payment/payment',
}
