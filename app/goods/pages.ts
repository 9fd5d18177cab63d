import type { PageTable } from '@/app/platform/page-stack'

const LISTS = 'pages-goods-management'

export default {
  [`${LISTS}/goods-goods-lack/goods-goods-lack`]: () => import('./shortage/ShortageList.vue'),
  [`${LISTS}/goods-exchange-goods/goods-exchange-goods`]: () => import('./offers/ExchangeGoods.vue'),
  [`${LISTS}/goods-add-exchange/goods-add-exchange`]: () => import('./offers/NewExchange.vue'),
  [`${LISTS}/goods-goods-discount/goods-goods-discount`]: () => import('./offers/DiscountedGoods.vue'),
  [`${LISTS}/goods-add-discount/goods-add-discount`]: () => import('./offers/NewDiscounts.vue'),
  [`${LISTS}/goods-goods-trash/goods-goods-trash`]: () => import('./bin/RecycleBin.vue'),
  [`${LISTS}/goods-get-bookinglist/goods-get-bookinglist`]: () => import('./bookings/BookingList.vue'),
  [`${LISTS}/goods-add-goods-booking/goods-add-goods-booking`]: () => import('./bookings/NewBooking.vue'),
  [`${LISTS}/goods-goods-proxy/goods-goods-proxy`]: () => import('./area/AreaGoods.vue'),
} satisfies PageTable
