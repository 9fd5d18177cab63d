export const paths = {
  receipt: 'pages7-business/order-offline-pay-list/order-offline-pay-list',
  payment: 'pages7-business/business_management/payment/payment',
  review: 'pages8-financial/financial_Management/financial_management/purchase_pay_order/purchase_pay_order',
}
