import type { AreaFunctions } from '@/app/shell/function-tree'

const LISTS = '/pages-goods-management'

export default {
  stock: [
    { name: '缺货商品', path: `${LISTS}/goods-goods-lack/goods-goods-lack` },
    { name: '缺货登记', path: `${LISTS}/goods-get-bookinglist/goods-get-bookinglist` },
    { name: '积分商品', path: `${LISTS}/goods-exchange-goods/goods-exchange-goods` },
    { name: '折旧商品', path: `${LISTS}/goods-goods-discount/goods-goods-discount` },
    { name: '同区域商品', path: `${LISTS}/goods-goods-proxy/goods-goods-proxy` },
    { name: '商品回收站', path: `${LISTS}/goods-goods-trash/goods-goods-trash` },
  ],
} satisfies AreaFunctions
