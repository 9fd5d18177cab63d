// Where the goods screens are opened; pages.ts says which file each of them is.
export const MERCHANDISE = 'pages9-logistics/logistics_management/merchandise_management'
/**
 * Folder of nine pages: shortages, bookings, exchange and discounted goods with their forms for
 * new entries, the bin and the goods of the same area.
 */
const LISTS = 'pages-goods-management'

/**
 * No path has a leading slash; the function list adds one, while the page table, the menu and the
 * tests use them as they are. A similar path does not mean a similar screen: `list` and
 * `reducedList` share the folder `goods_management_2`, but the first opens the current goods list
 * and the second the classic one. A new key also needs a row in the page table, or there is no
 * screen for it.
 */
export const paths = {
  list: 'pages9-logistics/goods_management_2/new-goods-mgr-list',
  classicList: `${MERCHANDISE}/goods_management/goods_management`,
  add: `${MERCHANDISE}/goods_management/add_goods/add_goods`,
  edit: `${MERCHANDISE}/goods_management/edit_goods/edit_goods`,
  information: 'pages9-logistics/new-goods-info/new-goods-info',
  album: 'pages9-logistics/add-good-photo/add-good-photo',
  products: 'pages-goods-set/goods-product-add-execute/goods-product-add-execute',
  productStock: 'pages-goods-set/goods-attr-open-list/goods-attr-open-list',
  productPrices: 'pages-goods-set/goods-see-vip/goods-see-vip',
  productUnits: 'pages-goods-set/goods-set-product-ratio/goods-set-product-ratio',
  reducedList: 'pages9-logistics/goods_management_2/goods_management_2',
  memberGoods: 'pages9-logistics/membe_merchandise/membe_merchandise',
  menu: 'pages9-logistics/logistics_management/logistics_management',
  categories: `${MERCHANDISE}/store_classification/store_classification`,
  newCategory: `${MERCHANDISE}/store_classification/add_category/add_category`,
  shortage: `${LISTS}/goods-goods-lack/goods-goods-lack`,
  exchange: `${LISTS}/goods-exchange-goods/goods-exchange-goods`,
  newExchange: `${LISTS}/goods-add-exchange/goods-add-exchange`,
  discounts: `${LISTS}/goods-goods-discount/goods-goods-discount`,
  newDiscounts: `${LISTS}/goods-add-discount/goods-add-discount`,
  bin: `${LISTS}/goods-goods-trash/goods-goods-trash`,
  bookings: `${LISTS}/goods-get-bookinglist/goods-get-bookinglist`,
  newBooking: `${LISTS}/goods-add-goods-booking/goods-add-goods-booking`,
  areaGoods: `${LISTS}/goods-goods-proxy/goods-goods-proxy`,
}
