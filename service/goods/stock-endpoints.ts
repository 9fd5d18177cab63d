// What lies in stock, asked from the goods' side.
import type { GoodsShortageRow } from '@/contract/goods-offers'
import { addNumbers, plainNumber, yuan } from '@/contract/money'
import { purchasePrice } from '../books/tables/goods'
import { StockRows, Warehouses } from '../books/tables/stock'
import { endpoint, rows } from '../core/endpoints'
import { id, records as listOf, text } from '../core/fields'
import { paging } from '../core/paging'
import { onOrder } from '../purchasing/lines'
import { allUnits, heldOf, stockOf } from './rows'
import { findShort, withGoods } from './search'

export default {
  '/api/goods/attr_open_list': endpoint('anyone', { goods_id: id(), goods_attr_id: id() }, ({ goods_id, goods_attr_id }, { records }) => {
    const names = new Map(records.find(Warehouses).map(({ w_id, w_name }) => [w_id, w_name]))
    return rows(
      records
        .find(StockRows, { where: { goods_attr: goods_attr_id }, order: ['wid'] })
        .filter(({ gid, wid }) => gid === goods_id && names.has(wid))
        .map(({ wid, goods_number }) => ({ w_name: names.get(wid)!, goods_number: plainNumber(goods_number) })),
    )
  }),

  '/api/goods/goods_lack': endpoint(
    ['goods.read', 'stock.read', 'purchasing.read'],
    { page: paging(), goods_name: text() },
    ({ page, goods_name }, call) =>
      rows(
        findShort(call, { goods_name }, page).map(({ goods, variant, free }): GoodsShortageRow => {
          const goods_number = stockOf(call, { goods_attr: variant.goods_attr_id })
          return {
            goods_id: goods.goods_id,
            goods_sn: goods.goods_sn,
            merchant_number: variant.merchant_number,
            goods_name: goods.goods_name,
            goods_attr: variant.goods_attr_id,
            goods_attr_name: variant.attr_value,
            goods_number: plainNumber(goods_number),
            reviewed_number: plainNumber(addNumbers(goods_number, -free)),
            warn_number: plainNumber(goods.warn_number),
            purchase_number: plainNumber(onOrder(call.records, { goods_attr: variant.goods_attr_id })),
          }
        }),
      ),
  ),

  /** The lines of a purchase order for goods that run short. */
  '/api/goods/lack_goods_list': endpoint(
    ['goods.read', 'stock.read', 'purchasing.read'],
    { goods_list: listOf(['goods_id', 'goods_attr'], '商品') },
    ({ goods_list }, call) =>
      rows(
        withGoods(
          call,
          goods_list.map(({ goods_attr }) => Number(goods_attr)),
        ).map(({ goods, variant }) => {
          const in_price = purchasePrice(goods, variant)
          return {
            goods_id: goods.goods_id,
            goods_attr: variant.goods_attr_id,
            goods_attr_value: variant.attr_value,
            goods_name: goods.goods_name,
            goods_sn: goods.goods_sn,
            goods_thumb: goods.goods_thumb,
            goods_number: stockOf(call, { goods_attr: variant.goods_attr_id }),
            reviewed_number: heldOf(call, { goods_attr: variant.goods_attr_id }),
            in_price: yuan(in_price),
            shop_price: yuan(variant.shop_price || goods.shop_price),
            cost_price: yuan(variant.cost_price || in_price),
            is_on_sale: goods.is_on_sale && variant.is_on_sale,
            unit_list: allUnits(goods, variant),
          }
        }),
      ),
  ),
}
