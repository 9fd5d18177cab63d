import { yuan } from '@/contract/money'
import { batchesOffered } from '../books/batches'
import { Variants } from '../books/tables/goods'
import { endpoint, rows } from '../core/endpoints'
import { id, ids, oneOf, text } from '../core/fields'
import { paging } from '../core/paging'
import { goodsRow, lastPaid, specificationRows, stockRows } from './rows'
import { findGoods, findStock, withGoods } from './search'

const flag = oneOf(['', '0', '1'])

export default {
  '/api/goods/goods_list': endpoint(
    'anyone',
    {
      page: paging(),
      goods_name: text(),
      goods_sn: text(),
      merchant_number: text(),
      cat_id: id(),
      is_snew: flag,
      is_sbest: flag,
      is_shot: flag,
      is_promote: flag,
      is_on_sale: flag,
      is_delete: flag,
      goods_nature: text(),
      /** 1 for lists that mark deleted goods instead of leaving them out */
      with_deleted: flag,
    },
    ({ page, is_delete, with_deleted, is_snew, is_sbest, is_shot, is_promote, is_on_sale, ...filter }, call) => {
      const deleted = with_deleted === '1' && !is_delete ? 'too' : is_delete === '1' ? 'alone' : 'left out'
      const flags = { is_snew, is_sbest, is_shot, is_promote, is_on_sale }
      const goods = findGoods(call, { ...filter, flags, deleted }, page)
      return rows(goods.map((each) => goodsRow(call, each)))
    },
  ),

  /** The goods chooser of activity and purchase forms: goods with their specifications. */
  '/api/order/search_goods': endpoint(
    'anyone',
    { goods_name: text(), cat_id: id(), brand_id: id(), page: paging() },
    ({ page, ...filter }, call) => {
      const goods = findGoods(call, filter, page)
      const variants = call.records.find(Variants, { where: { goods_id: goods.map((each) => each.goods_id) }, order: ['id'] })
      return rows(
        goods.map((each) => {
          const row = goodsRow(call, each)
          const own = variants.filter(({ goods_id }) => goods_id === each.goods_id)
          return {
            goods_id: row.goods_id,
            goods_thumb: row.goods_thumb,
            goods_name: row.goods_name,
            goods_number: row.w_number,
            goods_sn: row.goods_sn,
            unit: row.unit,
            shop_price: row.shop_price,
            goods_attr: specificationRows(each, own),
          }
        }),
      )
    },
  ),

  '/api/order/search_swg_goods': endpoint(
    'anyone',
    {
      goods_name: text(),
      goods_sn: text(),
      goods_attr: text(),
      product_sn: text(),
      cat_id: id(),
      brand_id: id(),
      select_wid: id(),
      customerid: id(),
      page: paging(20),
    },
    ({ page, select_wid, customerid, ...filter }, call) =>
      rows(stockRows(call, findStock(call, { ...filter, wid: select_wid }, page), customerid)),
  ),

  /** What these specifications usually cost, and what this customer paid for them last. */
  '/api/order/last_prices': endpoint('anyone', { goods_attr: ids(), customerid: id() }, (sent, call) => {
    const paid = lastPaid(call, sent.customerid, sent.goods_attr)
    return rows(
      withGoods(call, sent.goods_attr).map(({ variant, goods }) => ({
        goods_attr: variant.goods_attr_id,
        shop_price: yuan(variant.shop_price || goods.shop_price),
        last_sale_price: paid.get(variant.goods_attr_id) ?? '',
      })),
    )
  }),

  '/api/order/search_goods_lot': endpoint(
    'anyone',
    { w_id: id(), goods_id: id(), goods_attr: id(), moved: id() },
    ({ w_id: wid, goods_id, goods_attr, moved }, { records }) =>
      rows(
        batchesOffered(records, { wid, goods_attr }, moved)
          .filter(({ gid }) => gid === goods_id)
          .map(({ id, goods_lot_number, add_time, surplus_number, reviewed_number }) => ({
            id,
            goods_lot_number,
            add_time,
            surplus_number,
            reviewed_number,
          })),
      ),
  ),
}
