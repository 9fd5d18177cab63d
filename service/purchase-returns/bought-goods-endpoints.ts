// What can still go back: of arrived orders, whatever has neither been returned nor been asked to.
import { priceText } from '@/contract/money'
import { PURCHASE_STATE } from '@/contract/purchasing'
import { days, endpoint, rows } from '../core/endpoints'
import { day, id, ids, ignored, text } from '../core/fields'
import { wordsOf } from '../core/store'
import { linesOf, returnable } from '../purchasing/lines'
import { findOrders, orderFilter, orderWhere } from '../purchasing/rows'
import { PurchaseOrders } from '../purchasing/tables'
import { priceBought } from './bought'

const RETURNABLE = { status: PURCHASE_STATE.arrived, all_returned: { not: 1 } }

/** One reply carries the lines of so many orders; more than this is a search that wants another word. */
const MOST = 200

const holds = (name: string, text: string) => wordsOf(text.toLowerCase()).every((word) => name.toLowerCase().includes(word))

export default {
  '/api/supplier_purchase/get_list_returned': endpoint('purchasing.read', { status: ignored, ...orderFilter }, (sent, { records }) =>
    rows(findOrders(records, { ...orderWhere(sent), ...RETURNABLE }, sent.page)),
  ),

  '/api/beginning/search_back_goods': endpoint(
    'purchasing.read',
    { goods_name: text(), goods_attr: text(), suppliers_id: id(), w_id: id(), order_sn: text(), add_time: day(), end_time: day() },
    (sent, { records }) => {
      const where = {
        ...RETURNABLE,
        suppliers_id: sent.suppliers_id || undefined,
        goods_names: { has: sent.goods_name },
        order_sn: { has: sent.order_sn },
        arrival_time: days(sent.add_time, sent.end_time),
      }
      const orders = records.find(PurchaseOrders, { where, order: ['-add_time', '-id'], limit: MOST })
      const lines = linesOf(
        records,
        orders.map((order) => order.id),
      )
        .filter((line) => returnable(line) && holds(line.goods_name, sent.goods_name) && holds(line.attr_value, sent.goods_attr))
        .filter((line) => !sent.w_id || line.arrived.some(({ wid }) => wid === sent.w_id))
      return rows(
        orders.flatMap((order) =>
          lines
            .filter((line) => line.order_id === order.id)
            .map((line) => ({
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
              shop_price: priceText(line.isgift ? '0' : line.price),
              wid: sent.w_id || line.arrived[0]!.wid,
              zekou_price: line.rate,
              tax_rate: order.tax_rate,
            })),
        ),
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
