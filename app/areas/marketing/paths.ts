export const paths = {
  groupBuying: 'pages7-business/business_management/event_management/group_buying_activities/group_buying_activities',
  promotions: 'pages7-business/business_management/event_management/promotions/promotions',
  auctions: 'pages7-business/business_management/event_management/auction_activity/auction_activity',
  preSales: 'pages7-business/business_management/event_management/pre-sale_activities/pre-sale_activities',
  flashSales: 'pages7-business/business_management/event_management/spike_activity/spike_activity',
  redEnvelopes: 'pages7-business/business_management/event_management/red_envelope_management/red_envelope_management',
}
