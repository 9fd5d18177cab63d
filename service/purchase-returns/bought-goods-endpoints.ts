// Among what was bought from a supplier, the purchase return bill finds the goods that go back. Until purchase orders are
// kept, a batch in stock stands for the purchase that brought it, and the goods' own supplier for the one who sold it.
import { yuan } from '@/contract/money'
import { endpoint, rows } from '../core/endpoints'
import { day, id, text } from '../core/fields'
import { holds } from '../core/store'
import { withGoods } from '../goods/search'
import { GoodsLots, StockRows } from '../warehouses/tables'

/** One reply carries everything; more than this is a search that wants another word. */
const MOST = 500

export default {
  '/api/beginning/search_back_goods': endpoint(
    'purchasing.read',
    { goods_name: text(), goods_attr: text(), suppliers_id: id(), w_id: id(), order_sn: text(), add_time: day(), end_time: day() },
    (sent, { records, service }) => {
      const tests: [sql: string, wanted: string | number][] = [
        ['goods.suppliers_id = ?', sent.suppliers_id],
        [holds('goods.goods_name'), sent.goods_name],
        [holds('variants.attr_value'), sent.goods_attr],
        ['lot.wid = ?', sent.w_id],
        [holds(`json_extract(lot.data, '$.goods_lot_number')`), sent.order_sn],
        [`json_extract(lot.data, '$.add_time') >= ?`, sent.add_time],
        [`json_extract(lot.data, '$.add_time') <= ?`, sent.end_time && `${sent.end_time} 23:59:59`],
      ]
      const asked = tests.filter(([, wanted]) => wanted)
      const ids = service.store
        .statement(
          `SELECT lot.id FROM goods
           CROSS JOIN variants ON variants.company = goods.company AND variants.goods_id = goods.id
           CROSS JOIN goods_lots AS lot ON lot.company = goods.company AND lot.goods_attr = variants.id
           WHERE goods.company = ? AND goods.is_delete < 2 AND lot.surplus_number > 0 ${asked.map(([sql]) => `AND ${sql}`).join(' ')}
           ORDER BY lot.id DESC LIMIT ${MOST}`,
        )
        .pluck()
        .all(records.company, ...asked.map(([, wanted]) => wanted)) as number[]
      const lots = records.find(GoodsLots, { where: { id: ids } })
      const goods_attr = lots.map((lot) => lot.goods_attr)
      const sold = new Map(withGoods({ records }, [...new Set(goods_attr)]).map((each) => [each.variant.goods_attr_id, each]))
      const paid = new Map(
        records.find(StockRows, { where: { goods_attr } }).map((row) => [`${row.goods_attr} ${row.wid}`, row.last_price]),
      )
      return rows(
        lots.map((lot) => {
          const { goods, variant } = sold.get(lot.goods_attr)!
          const price = paid.get(`${lot.goods_attr} ${lot.wid}`) || variant.in_price || goods.in_price
          return {
            id: lot.id,
            purchase_id: lot.id,
            order_sn: lot.goods_lot_number,
            add_time: lot.add_time,
            number: lot.surplus_number,
            is_back_number: lot.surplus_number,
            goods_id: goods.goods_id,
            goods_name: goods.goods_name,
            goods_sn: goods.goods_sn,
            goods_thumb: goods.goods_thumb,
            goods_attr: lot.goods_attr,
            goods_attr_value: variant.attr_value,
            unit: goods.unit,
            note: '',
            shop_price: yuan(price),
            wid: lot.wid,
            zekou_price: '100',
          }
        }),
      )
    },
  ),
}
