const PAYMENT = 'pages7-business/business_management/payment'
const RECEIPTS = 'pages8-financial/financial_Management/document_review/sales_order_review'

export const paths = {
  receipt: 'pages7-business/order-offline-pay-list/order-offline-pay-list',
  payment: `${PAYMENT}/payment`,
  receiptReview: `${RECEIPTS}/sales_order_review`,
  paymentReview: 'pages8-financial/financial_Management/financial_management/purchase_pay_order/purchase_pay_order',
  overdue: 'pages7-business/order-offline-over-pay-list/order-offline-over-pay-list',
  receiptByHand: `${RECEIPTS}/add_sales_order_review/add_sales_order_review`,

  // These take a receipt form's `id`.
  receiptDetails: `${RECEIPTS}/sales_order_review_detail/sales_order_review_detail`,
  receiptEdit: `${RECEIPTS}/edit_sales_order_review/edit_sales_order_review`,

  // These take a purchase order's id as `order_information_index`, the last one as `id`.
  payOrder: `${PAYMENT}/payment_pay/payment_pay`,
  payLog: `${PAYMENT}/pay_record/pay_record`,
  singlePayment: 'pages7-business/single_purchase_payment/single_purchase_payment',
}
