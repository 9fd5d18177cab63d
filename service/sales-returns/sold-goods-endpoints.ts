// Among what a customer bought, forms find the goods that come back.
import { lineAmount, yuan } from '@/contract/money'
import { ORDER_STATE } from '@/contract/sales-orders'
import { endpoint, rows } from '../core/endpoints'
import { day, id, refuse, text } from '../core/fields'
import { paging } from '../core/paging'
import { type Joined, wordsHeld } from '../core/store'
import { SalesLines } from '../sales-orders/tables'

const value = (name: string) => `json_extract(sales_lines.data, '$.${name}')`
/** What has neither come back nor been asked back. */
const LEFT = `ROUND(${value('quantity')} - ${value('returned')} - ${value('returning')}, 6)`

export default {
  '/api/beginning/search_back_goods_sale': endpoint(
    'sales.read',
    {
      goods_name: text(),
      goods_attr: text(),
      order_sn: text(),
      start_time: day(),
      end_time: day(),
      select_wid: id(),
      customer_id: id(),
      page: paging(20),
    },
    (sent, { records }) => {
      if (!sent.customer_id) refuse('请先选择客户')
      const tests: Joined['where'] = [
        ['sales_orders.add_time >= ?', sent.start_time],
        ['sales_orders.add_time <= ?', sent.end_time && `${sent.end_time} 23:59:59`],
        [`${value('wid')} = ?`, sent.select_wid],
      ]
      const found = records.select<{ id: number; order_sn: string; quantity: number }>({
        columns: `sales_lines.id, sales_orders.order_sn, ${LEFT} AS quantity`,
        from: 'sales_lines CROSS JOIN sales_orders ON sales_orders.id = sales_lines.order_id',
        where: [
          ['sales_lines.customer_id = ?', sent.customer_id],
          ['sales_orders.order_status >= ?', ORDER_STATE.shipped],
          [`${LEFT} > 0`],
          ...tests.filter(([, wanted]) => wanted),
          ...wordsHeld(sent.order_sn, 'sales_orders.order_sn'),
          ...wordsHeld(sent.goods_name, value('goods_name'), value('attr_value')),
          ...wordsHeld(sent.goods_attr, value('attr_value')),
        ],
        order: 'sales_lines.id DESC',
        ...sent.page,
      })
      return rows(
        found.map(({ id, order_sn, quantity }) => {
          const line = records.get(SalesLines, id)!
          return {
            id,
            order_sn,
            customer_id: line.customer_id,
            goods_id: line.goods_id,
            goods_name: line.goods_name,
            goods_thumb: line.goods_thumb,
            goods_attr_id: line.goods_attr,
            goods_attr: line.attr_value,
            unit: line.unit,
            product_ratio: '1',
            goods_number: quantity,
            shop_price: line.price,
            zekou: line.rate,
            total_price: yuan(lineAmount(quantity, line.price, line.rate)),
            wid: line.stock_id,
            w_id: line.wid,
            instorage_log_id: line.lot_id,
            goods_lot_number: line.lot_number,
          }
        }),
      )
    },
  ),
}
