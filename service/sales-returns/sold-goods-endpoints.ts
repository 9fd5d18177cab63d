// Among what a customer bought, forms find the goods that come back.
import { lineAmount, yuan } from '@/contract/money'
import { ORDER_STATE } from '@/contract/sales-orders'
import { placeOf } from '../books/stock'
import { GoodsItems, goodsHeld } from '../books/tables/goods'
import { Warehouses } from '../books/tables/stock'
import { days, endpoint, rows } from '../core/endpoints'
import { day, id, refuse, text } from '../core/fields'
import { paging } from '../core/paging'
import { areHeld, type Joined, type Records, together, wordsHeld } from '../core/store'
import { partsOf } from '../repairs/sold-goods'
import { RepairOrders } from '../repairs/tables'
import { type SalesLine, SalesLines } from '../sales-orders/tables'

/**
 * A field of the sales line's JSON as an SQL expression. The name goes into the SQL as it stands,
 * so callers pass fixed field names.
 */
const value = (name: string) => `json_extract(sales_lines.data, '$.${name}')`
/** What has neither come back nor been asked back. */
const LEFT = `ROUND(${value('quantity')} - ${value('returned')} - ${value('returning')}, 6)`

/** `placeOf` as an expression. */
function placeNow(records: Records) {
  // A line keeps its warehouse while that one still exists, else it counts as `placeOf(records,
  // 0)`. With warehouses 1 and 2, a line of warehouse 5 falls to that default. The filter must
  // agree with the `w_id` that `soldRow` shows.
  const standing = records.find(Warehouses).map(({ w_id }) => w_id)
  return `IIF(${value('wid')} IN (${standing.join()}), ${value('wid')}, ${placeOf(records, 0)})`
}

/**
 * Filters as the form sends them; a `select_wid` of 0 means every warehouse.
 */
type Wanted = Record<'goods_name' | 'goods_attr' | 'order_sn' | 'start_time' | 'end_time', string> & {
  customer_id: number
  select_wid: number
}

/** Parts of repairs, which are few, the newest first. */
function partsSold(records: Records, { customer_id, select_wid, ...sent }: Wanted) {
  const where = { customer_id, add_time: days(sent.start_time, sent.end_time) }
  // `partsOf` is matched to `order.lines` by position, so both must keep the same order and
  // length.
  return records.find(RepairOrders, { where, order: ['-id'] }).flatMap((order) =>
    partsOf(order).flatMap(({ id, left }, at) => {
      const line = order.lines[at]!
      // The goods' name is sought in the name on the line, its attribute and the present name of
      // the goods, so renamed goods are found under either name.
      const fits =
        left > 0 &&
        (!select_wid || placeOf(records, line.wid) === select_wid) &&
        areHeld(sent.order_sn, order.order_sn) &&
        areHeld(sent.goods_name, line.goods_name, line.attr_value, records.get(GoodsItems, line.goods_id)?.goods_name ?? '') &&
        areHeld(sent.goods_attr, line.attr_value)
      return fits ? soldRow(records, id, order.order_sn, left, { ...line, customer_id }) : []
    }),
  )
}

/**
 * One shape for repair parts and sales lines, so the form need not tell them apart. The total
 * covers only what is left: of three sold for 27.00, two left show 18.00.
 */
const soldRow = (records: Records, id: number, order_sn: string, quantity: number, line: Omit<SalesLine, 'id' | 'order_id'>) => ({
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
  w_id: placeOf(records, line.wid),
  instorage_log_id: line.lot_id,
  goods_lot_number: line.lot_number,
})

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
      // Tests with an empty value are dropped before the query. The end day is stretched to its
      // last second, and stays empty if none was sent.
      const tests: Joined['where'] = [
        ['sales_orders.add_time >= ?', sent.start_time],
        ['sales_orders.add_time <= ?', sent.end_time && `${sent.end_time} 23:59:59`],
        [`${placeNow(records)} = ?`, sent.select_wid],
      ]
      const parts = partsSold(records, sent)
      // Parts and sales lines are paged as one list, parts first. With 25 parts and a limit of 20,
      // page two takes 5 parts and the first 15 sales lines; page three takes no parts and skips
      // those 15.
      const taken = Math.min(sent.page.limit, Math.max(0, parts.length - sent.page.offset))
      // In SQLite, `CROSS JOIN` keeps the tables in the written order, so the customer's lines are
      // found before their orders are looked up. The rounding in `LEFT` matters for `> 0`: 0.8 -
      // 0.7 - 0.1 leaves a tiny rest in floating point that would otherwise count as goods.
      const found = records.select<{ id: number; order_sn: string; quantity: number }>({
        columns: `sales_lines.id, sales_orders.order_sn, ${LEFT} AS quantity`,
        from: 'sales_lines CROSS JOIN sales_orders ON sales_orders.id = sales_lines.order_id',
        where: [
          ['sales_lines.customer_id = ?', sent.customer_id],
          ['sales_orders.order_status >= ?', ORDER_STATE.shipped],
          [`${LEFT} > 0`],
          ...tests.filter(([, wanted]) => wanted),
          ...wordsHeld(sent.order_sn, 'sales_orders.order_sn'),
          ...goodsHeld(records, 'sales_lines', sent.goods_name, together(value('goods_name'), value('attr_value'))),
          ...wordsHeld(sent.goods_attr, value('attr_value')),
        ],
        order: 'sales_lines.id DESC',
        limit: sent.page.limit - taken,
        offset: Math.max(0, sent.page.offset - parts.length),
      })
      const sold = found.map(({ id, order_sn, quantity }) => soldRow(records, id, order_sn, quantity, records.get(SalesLines, id)!))
      return rows([...parts.slice(sent.page.offset, sent.page.offset + sent.page.limit), ...sold])
    },
  ),
}
