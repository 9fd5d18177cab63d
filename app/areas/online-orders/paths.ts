export const paths = {
  list: 'pages7-business/business_management/online_order/online_order',
  afterSalesMenu: 'pages-after-sales/after-sales-massage/after-sales-massage',
  refunds: 'pages7-business/business_management/after_sales_management/Refund/Refund',
  reviews: 'pages-after-sales/supplier-order-comment/supplier-order-comment',
  ratings: 'pages-after-sales-management/after-sale-order-comment/after-sale-order-comment',
  comments: 'pages-after-sales-management/after-sale-comment-list/after-sale-comment-list',
  complaints: 'pages-after-sales-management/after-sale-complaints-list/after-sale-complaints-list',
  shares: 'pages-after-sales-management/after-sale-share-list/after-sale-share-list',
}
