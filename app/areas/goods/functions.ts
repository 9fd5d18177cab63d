/*
 * Lists the goods pages for the function tree under `stock`, with four of them folded into 更多商品.
 */
import type { AreaFunctions } from '@/app/shell/function-tree'
import { paths } from './paths'

/**
 * The goods paths come without a leading slash, so each entry puts one in front.
 */
export default {
  stock: [
    { name: '商品管理', path: `/${paths.list}` },
    { name: '新增商品', path: `/${paths.add}` },
    { name: '商品分类', path: `/${paths.categories}` },
    { name: '缺货商品', path: `/${paths.shortage}` },
    { name: '缺货登记', path: `/${paths.bookings}` },
    {
      name: '更多商品',
      children: [
        { name: '积分商品', path: `/${paths.exchange}` },
        { name: '折旧商品', path: `/${paths.discounts}` },
        { name: '同区域商品', path: `/${paths.areaGoods}` },
        { name: '商品回收站', path: `/${paths.bin}` },
      ],
    },
  ],
} satisfies AreaFunctions
