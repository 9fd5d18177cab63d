import type { PageTable } from '@/app/platform/page-stack'

const LISTS = 'pages-goods-management'
const VARIANTS = 'pages-goods-set'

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
  [`${VARIANTS}/goods-attr-open-list/goods-attr-open-list`]: () => import('./variant/VariantStock.vue'),
  [`${VARIANTS}/goods-see-vip/goods-see-vip`]: () => import('./variant/MemberPrices.vue'),
  [`${VARIANTS}/goods-set-product-ratio/goods-set-product-ratio`]: () => import('./variant/ExtraUnits.vue'),
} satisfies PageTable
