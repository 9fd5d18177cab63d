const OWN = 'pages7-business/business_management/purchase_management'
const DETAILS = `${OWN}/purchase_receipt_2/purchase_receipt_details_2`
const REVIEW = 'pages8-financial/financial_Management/document_review'

export const paths = {
  menu: 'pages7-business/Procurement-invoicing-massage/Procurement-invoicing-massage',
  add: `${OWN}/purchase_order_2/purchase_order_2`,
  list: `${OWN}/purchase_receipt_2/purchase_receipt_2`,
  arrivals: 'pages9-logistics/logistics_management/warehouse_management/purchase_arrival/purchase_arrival',
  review: 'page-integrate-finance/finance-purchase-all-audit/finance-purchase-all-audit',
  orderReview: `${REVIEW}/purchase_order_review/purchase_order_review`,
  arrivalReview: `${REVIEW}/incoming_order_review/incoming_order_review`,
  classicList: 'pages7-business/purchase_order_plan/purchase_order_plan',
  classicReceipts: `${OWN}/purchase_receipt/purchase_receipt`,
  classicAdd: `${OWN}/purchase_order/purchase_order`,

  // These take an order's id as `order_information_index`; so does `add`, to change it.
  details: `${DETAILS}/purchase_receipt_details_2`,
  classicDetails: `${OWN}/purchase_receipt/purchase_receipt_details/purchase_receipt_details`,
  reviewDetails: `${REVIEW}/purchase_order_review/purchase_order_review_details/purchase_order_review_details`,
  arrivalDetails: 'pages8-financial/incoming_order_review_detail/incoming_order_review_detail',
  paymentDetails: 'pages7-business/business_management/payment/purchase_details/purchase_details',
  returnDetails: 'pages7-business/purchase_document_return_detail/purchase_document_return_detail',
  arrive: `${OWN}/purchase_receipt_2/arrival_warehouse/arrival_warehouse`,
  onePage: 'pages7-business/edit_purchase_order_2/edit_purchase_order_2',
  classicEdit: `${DETAILS}/edit_purchase_receipt_details_2/edit_purchase_receipt_details_2`,
  classicSplit: `${DETAILS}/edit_purchase_receipt_details_3/edit_purchase_receipt_details_3`,
}
