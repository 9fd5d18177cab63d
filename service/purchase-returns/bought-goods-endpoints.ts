// What can still go back: of arrived orders, whatever has neither been returned nor been asked to.
import { priceText } from '@/contract/money'
import { PURCHASE_STATE } from '@/contract/purchasing'
import { placeOf } from '../books/stock'
import { goodsHeld } from '../books/tables/goods'
import { StockRows, Warehouses } from '../books/tables/stock'
import { days, endpoint, rows } from '../core/endpoints'
import { day, id, ids, ignored, text } from '../core/fields'
import { pagingOrAll } from '../core/paging'
import { type Joined, type Records, together, wordsHeld } from '../core/store'
import { batchOf, returnable } from '../purchasing/lines'
import { findOrders, orderFilter, orderWhere } from '../purchasing/rows'
import { type PurchaseLine, PurchaseLines, PurchaseOrders } from '../purchasing/tables'
import { priceBought } from './bought'

const RETURNABLE = { status: PURCHASE_STATE.arrived, all_returned: { not: 1 } }

/** So many lines come in one reply to whoever asks for no page. */
const MOST = 200

const value = (name: string) => `json_extract(purchase_lines.data, '$.${name}')`
const LEFT = `ROUND(${value('quantity')} - ${value('returned')} - ${value('returning')}, 6)`

/** Where such goods lie by now: they may have gone on since they arrived, and their warehouse may be gone. */
function whereIs(records: Records, { goods_attr, arrived }: PurchaseLine) {
  const places = records.find(StockRows, { where: { goods_attr, goods_number: { above: 0 } }, order: ['-goods_number', 'id'] })
  const [first] = arrived.map(({ wid }) => wid).filter((wid) => places.some((place) => place.wid === wid))
  return first ?? places[0]?.wid ?? placeOf(records, arrived[0]!.wid)
}

export default {
  '/api/supplier_purchase/get_list_returned': endpoint('purchasing.read', { status: ignored, ...orderFilter }, (sent, { records }) =>
    rows(findOrders(records, { ...orderWhere(sent), ...RETURNABLE }, sent.page)),
  ),

  '/api/beginning/search_back_goods': endpoint(
    'purchasing.read',
    {
      goods_name: text(),
      goods_attr: text(),
      suppliers_id: id(),
      w_id: id(),
      order_sn: text(),
      add_time: day(),
      end_time: day(),
      page: pagingOrAll(20),
    },
    (sent, { records }) => {
      const { from, to } = days(sent.add_time, sent.end_time)
      const tests: Joined['where'] = [
        ['purchase_orders.suppliers_id = ?', sent.suppliers_id],
        ['purchase_orders.arrival_time >= ?', from],
        ['purchase_orders.arrival_time <= ?', to],
        [
          `EXISTS (SELECT 1 FROM stock
            WHERE stock.company = purchase_lines.company AND stock.goods_attr = purchase_lines.goods_attr AND stock.wid = ? AND goods_number > 0)`,
          sent.w_id,
        ],
      ]
      const found = records.select<{ id: number }>({
        columns: 'purchase_lines.id',
        from: 'purchase_orders CROSS JOIN purchase_lines ON purchase_lines.company = purchase_orders.company AND order_id = purchase_orders.id',
        where: [
          ['purchase_orders.status = ?', PURCHASE_STATE.arrived],
          ...tests.filter(([, wanted]) => wanted),
          ...wordsHeld(sent.order_sn, 'purchase_orders.order_sn'),
          ...goodsHeld(records, 'purchase_lines', sent.goods_name, together('purchase_lines.goods_name', 'attr_value')),
          ...wordsHeld(sent.goods_attr, 'attr_value'),
          [`${LEFT} > 0`],
        ],
        order: 'purchase_orders.add_time DESC, purchase_orders.id DESC, purchase_lines.id',
        ...(sent.page ?? { limit: MOST }),
      })
      return rows(
        found.map(({ id }) => {
          const line = records.get(PurchaseLines, id)!
          const order = records.get(PurchaseOrders, line.order_id)!
          const wid = sent.w_id || whereIs(records, line)
          return {
            id: line.id,
            purchase_id: line.id,
            order_sn: order.order_sn,
            add_time: order.arrival_time,
            number: line.quantity,
            is_back_number: returnable(line),
            goods_id: line.goods_id,
            goods_name: line.goods_name,
            goods_thumb: line.goods_thumb,
            goods_attr: line.goods_attr,
            goods_attr_value: line.attr_value,
            unit: line.unit,
            note: line.note,
            lot_number: batchOf(order, line),
            shop_price: priceText(line.isgift ? '0' : line.price),
            wid,
            w_name: records.get(Warehouses, wid)?.w_name ?? '',
            zekou_price: line.rate,
            tax_rate: order.tax_rate,
          }
        }),
      )
    },
  ),

  /** What this supplier was paid for one of each specification; those that cannot go back to him are left out. */
  '/api/beginning/bought_prices': endpoint('purchasing.read', { suppliers_id: id('供应商'), goods_attr: ids() }, (sent, { records }) =>
    rows(
      sent.goods_attr.flatMap((goods_attr) => {
        const paid = priceBought(records, sent.suppliers_id, goods_attr)
        return paid ? { goods_attr, ...paid } : []
      }),
    ),
  ),
}
