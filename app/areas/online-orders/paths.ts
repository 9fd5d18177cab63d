const ORDERS = 'pages7-business/business_management/online_order'
const AFTER_SALES = 'pages7-business/business_management/after_sales_management'
const NOTES = 'pages9-logistics/logistics_management/logistics_management/invoice_number'

export const paths = {
  list: `${ORDERS}/online_order`,
  /** with `order_information_index`; the two below it with `order_id` */
  details: `${ORDERS}/order_details/order_details`,
  logistics: `${ORDERS}/order_details/view_logistics/view_logistics`,
  orderReviews: `${ORDERS}/order_details/reviews_details/reviews_details`,
  warranty: `${ORDERS}/add_equipment_warranty_number/add_equipment_warranty_number`,
  /** the same three as a delivery note opens them */
  noteDetails: `${NOTES}/order_details/order_details`,
  noteLogistics: `${NOTES}/order_details/view_logistics/view_logistics`,
  noteReviews: `${NOTES}/order_details/reviews_details/reviews_details`,
  afterSalesMenu: 'pages-after-sales/after-sales-massage/after-sales-massage',
  refunds: `${AFTER_SALES}/Refund/Refund`,
  refundDetails: `${AFTER_SALES}/Refund/refund_details/refund_details`,
  complaintDetails: `${AFTER_SALES}/Refund/refund_details/complaint_details/complaint_details`,
  emptyEvaluation: `${AFTER_SALES}/evaluation/evaluation`,
  emptyComplaint: `${AFTER_SALES}/complaint/complaint`,
  reviews: 'pages-after-sales/supplier-order-comment/supplier-order-comment',
  ratings: 'pages-after-sales-management/after-sale-order-comment/after-sale-order-comment',
  comments: 'pages-after-sales-management/after-sale-comment-list/after-sale-comment-list',
  complaints: 'pages-after-sales-management/after-sale-complaints-list/after-sale-complaints-list',
  shares: 'pages-after-sales-management/after-sale-share-list/after-sale-share-list',
}
