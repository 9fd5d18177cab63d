export const paths = {
  add: 'pages7-business/purchase_return_billing/purchase_return_billing',
}
