/**
 * Holds the promotion page paths, three lists and a form for each, without a leading slash; the
 * menu adds one, the page table uses them bare.
 */
export const paths = {
  groupOrders: 'pages-promotion-management/activity-pin-dan-list/activity-pin-dan-list',
  lotteries: 'pages-promotion-management/activity-prize-list/activity-prize-list',
  gifts: 'pages-promotion-management/activity-gift-list/activity-gift-list',
  addGroupOrders: 'pages-promotion-management/activity-add-pin/activity-add-pin',
  lotteryForm: 'pages-promotion-management/activity-prize-save/activity-prize-save',
  giftForm: 'pages-promotion-management/activity-gift-save/activity-gift-save',
}
