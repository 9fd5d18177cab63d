/*
 * Maps each goods path to the loader of its screen, which is imported when the loader is called.
 * Three loaders have names because several paths use them; `screenWith` binds the props that tell
 * such pages apart. The paths come from `paths`, except for three that are put together here from
 * `MERCHANDISE`.
 */
import { type PageTable, screenWith } from '@/app/platform/page-stack'
import { MERCHANDISE, paths } from './paths'

/**
 * Adding and editing share this form; the edit page passes no `adding`.
 */
const goodsForm = () => import('./form/GoodsForm.vue')
/**
 * Serves the full classic list and, with `reduced`, the short one.
 */
const classicList = () => import('./classic/ClassicGoodsList.vue')
/**
 * Three merchandise paths open this page, so they lead to a screen although they have no key in
 * `paths`.
 */
const blank = () => import('./logistics/BlankPage.vue')

export default {
  [paths.list]: () => import('./GoodsList.vue'),
  [paths.information]: () => import('./GoodsInformation.vue'),
  [paths.products]: () => import('./products/ProductList.vue'),
  [paths.add]: screenWith(goodsForm, { adding: true }),
  [paths.edit]: goodsForm,
  [paths.album]: () => import('./album/GoodsPhotos.vue'),
  [paths.productStock]: () => import('./variant/VariantStock.vue'),
  [paths.productPrices]: () => import('./variant/MemberPrices.vue'),
  [paths.productUnits]: () => import('./variant/ExtraUnits.vue'),
  [paths.classicList]: classicList,
  [paths.reducedList]: screenWith(classicList, { reduced: true }),
  [paths.memberGoods]: () => import('./classic/MemberGoods.vue'),
  [paths.menu]: () => import('./logistics/LogisticsMenu.vue'),
  [paths.categories]: () => import('./categories/StoreCategories.vue'),
  [paths.newCategory]: () => import('./categories/CategoryForm.vue'),
  [paths.shortage]: () => import('./shortage/ShortageList.vue'),
  [paths.exchange]: () => import('./offers/ExchangeGoods.vue'),
  [paths.newExchange]: () => import('./offers/NewExchange.vue'),
  [paths.discounts]: () => import('./offers/DiscountedGoods.vue'),
  [paths.newDiscounts]: () => import('./offers/NewDiscounts.vue'),
  [paths.bin]: () => import('./bin/RecycleBin.vue'),
  [paths.bookings]: () => import('./bookings/BookingList.vue'),
  [paths.newBooking]: () => import('./bookings/NewBooking.vue'),
  [paths.areaGoods]: () => import('./area/AreaGoods.vue'),
  [`${MERCHANDISE}/points_management/points_management`]: blank,
  [`${MERCHANDISE}/send_goods/send_goods`]: blank,
  [`${MERCHANDISE}/recycle_bin/recycle_bin`]: blank,
} satisfies PageTable
