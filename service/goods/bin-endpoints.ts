// The recycle bin: deleted goods come back from it, or go for good.
import { awaitedIn, isStocked } from '../books/stock'
import { GONE, GoodsItems, Variants } from '../books/tables/goods'
import { Warehouses } from '../books/tables/stock'
import { done, endpoint, rows, writing } from '../core/endpoints'
import { id, ids, oneOf, refuse, required, text } from '../core/fields'
import { paging } from '../core/paging'
import type { Records } from '../core/store'
import { Discounts, Exchanges } from './offers/tables'
import { goodsRow } from './rows'
import { findGoods } from './search'

/** The bin counts off sale as 1 and on sale as 2. */
const ON_SALE = { '': '', 1: '0', 2: '1' }

/** What arrives later would lie on a shelf that nobody sees. */
const awaitedOf = (records: Records, goods_id: number) =>
  records
    .find(Variants, { where: { goods_id } })
    .flatMap(({ goods_attr_id }) => records.find(Warehouses).flatMap(({ w_id }) => awaitedIn(records, w_id, goods_attr_id)))
    .join('、')

export default {
  '/api/goods/goods_trash': endpoint(
    'goods.read',
    {
      page: paging(),
      cat_id: id(),
      is_on_sale: oneOf(['', '1', '2']),
      brand_id: id(),
      goods_sn: text(),
      goods_name: text(),
      goods_attr: text(),
    },
    ({ page, is_on_sale, ...filter }, call) =>
      rows(
        findGoods(call, { ...filter, flags: { is_on_sale: ON_SALE[is_on_sale] }, deleted: 'alone' }, page).map((goods) =>
          goodsRow(call, goods),
        ),
      ),
  ),

  '/api/goods/restore_goods': writing('goods.write', '还原商品', { goods_id: id() }, ({ goods_id }, { records }) => {
    if (records.get(GoodsItems, goods_id)?.is_delete !== 1) refuse('该商品不在回收站里')
    records.change(GoodsItems, goods_id, { is_delete: 0 })
    return done('还原成功')
  }),

  /** Documents go on naming these goods, so their records stay; nothing lists them any more. */
  '/api/goods/drop_goods': writing(
    'goods.write',
    '彻底删除商品',
    { goods_id: required(ids(), '商品') },
    ({ goods_id: dropped }, { records }) => {
      for (const goods_id of dropped) {
        const goods = records.get(GoodsItems, goods_id)
        if (goods?.is_delete !== 1) refuse('只能删除回收站里的商品')
        if (isStocked(records, { gid: goods_id })) refuse(`“${goods!.goods_name}”还有库存，或有未发货的订单，不能彻底删除`)
        const awaited = awaitedOf(records, goods_id)
        if (awaited) refuse(`“${goods!.goods_name}”有${awaited}还没入库，不能彻底删除`)
        records.change(GoodsItems, goods_id, { is_delete: GONE })
        records.removeAll(Exchanges, { goods_id })
        records.removeAll(Discounts, { goods_id })
      }
      return done('删除成功')
    },
  ),
}
