export const paths = {
  groupOrders: 'pages-promotion-management/activity-pin-dan-list/activity-pin-dan-list',
  lotteries: 'pages-promotion-management/activity-prize-list/activity-prize-list',
  gifts: 'pages-promotion-management/activity-gift-list/activity-gift-list',
}
