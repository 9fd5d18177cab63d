// Who and what sells best and worst.
import { OFFLINE, SELLING, type TradeKind } from '@/contract/books'
import { addNumbers, yuan } from '@/contract/money'
import type { CustomerTotalRow, GoodsRankRow, OnlineSaleLine, SalesmanRankRow } from '@/contract/reports'
import { GoodsItems, Variants } from '../books/tables/goods'
import { Customers } from '../books/tables/parties'
import { TradeLines } from '../books/tables/trade'
import { type Call, endpoint, rows } from '../core/endpoints'
import { id, oneOf, text } from '../core/fields'
import { pageOf, paging } from '../core/paging'
import { Accounts } from '../core/session'
import { among, type Records } from '../core/store'
import { OnlineLines } from '../online-orders/tables'
import { addCollected } from './collections'
import {
  goodsOf,
  greatest,
  PERIOD,
  type Period,
  RANKED,
  READ,
  soldRow,
  thisMonth,
  thisYear,
  tradeBy,
  type Traded,
  traded,
  upToToday,
} from './sales'

/** Members who are no customers share a row, so that the rows add up to the sales. */
const customers = (kind: TradeKind[], period: () => Period) =>
  endpoint(READ, { page: paging(20) }, ({ page }, call) =>
    rows(
      pageOf(tradeBy(call, 'party_id', kind, period()), page).map((sold): CustomerTotalRow => ({
        ...soldRow(sold),
        contacts: sold.id ? (call.records.get(Customers, sold.id)?.name ?? '已删除的客户') : '未绑定客户',
        total_num: sold.orders,
      })),
    ),
  )

/** Ten from one end of those that have sold anything. */
function ten<T extends Traded>(end: 'best' | 'worst', all: T[]) {
  // Lines that name nobody are gathered under `id` 0, which has no place in a ranking. The filter
  // also makes a new array, so the `reverse` below leaves the caller's alone.
  const named = all.filter((each) => each.id)
  // Counts on `all` standing greatest amount first: 300, 200, 100 becomes 100, 200, 300 for
  // 'worst'. With ten rows or fewer both ends list the same ones.
  return (end === 'best' ? named : named.reverse()).slice(0, RANKED)
}

const goodsRow = (records: Records, sold: Traded): GoodsRankRow => ({
  ...soldRow(sold),
  ...goodsOf(records, sold.id),
  total_num: sold.quantity,
})

const goods = (end: 'best' | 'worst') =>
  endpoint(READ, {}, (_, call) =>
    rows(ten(end, tradeBy(call, 'goods_attr', SELLING, thisYear())).map((sold) => goodsRow(call.records, sold))),
  )

/** What each salesman has sold this year, and the money that came in for it. */
function soldBySalesmen(call: Call, kind: TradeKind[]) {
  const paid = new Map<number, number>()
  // Adds to what is there, so that several sums for one salesman do not replace each other.
  addCollected(call, kind.includes('online'), (salesman_id, fen) => paid.set(salesman_id, (paid.get(salesman_id) ?? 0) + fen))
  const sold = tradeBy(call, 'salesman_id', kind, thisYear())
  // Money may come in for someone without sales this year, and he gets a row too. Sums that cancel
  // out, such as 5000 and -5000, leave 0 and give no row.
  const onlyPaid = [...paid.keys()].filter((id) => paid.get(id) && !sold.some((each) => each.id === id))
  // Sorted anew because a 0 from `onlyPaid` must stand before a negative amount: 500, -200, 0
  // becomes 500, 0, -200. `ten` needs that order.
  return [...sold, ...onlyPaid.map((id) => ({ id, amount: 0, cost: 0, orders: 0, quantity: 0 }))]
    .map((each) => ({ ...each, paid: paid.get(each.id) ?? 0 }))
    .sort(greatest('amount'))
}

const offlineSalesmen = (call: Call) => soldBySalesmen(call, OFFLINE)
/** Nobody sells in the web shop. */
const onlineSalesmen = (call: Call) => soldBySalesmen(call, ['online'])

/**
 * The rank goes by what was sold; the money received is just shown beside it. So someone who
 * collected money but sold nothing can stand among the 'worst'.
 */
const salesmen = (end: 'best' | 'worst', read: typeof offlineSalesmen) =>
  endpoint(READ, {}, (_, call) =>
    rows(
      ten(end, read(call)).map((sold): SalesmanRankRow => ({
        ...soldRow(sold),
        user_name: call.records.get(Accounts, sold.id)?.user_name ?? '已删除的员工',
        cash_price_all: yuan(sold.paid),
      })),
    ),
  )

const ONLINE_FIELDS = { page: paging(), goods_name: text('商品名称'), goods_attr: text('规格名称'), ...PERIOD }

/** The specifications that a search means; undefined where nothing is searched for. */
function searched(records: Records, { goods_name, goods_attr, brand_id }: { goods_name: string; goods_attr: string; brand_id?: number }) {
  // A search that finds nothing gives an empty list instead, and callers must keep the two apart.
  if (!goods_name && !goods_attr && !brand_id) return
  const goods_id = among(GoodsItems, 'goods_id', { goods_name: { has: goods_name }, brand_id: brand_id || undefined })
  // No sums are asked for; the grouping itself yields the ids.
  return records
    .totals(Variants, { where: { goods_id, attr_value: { has: goods_attr } }, by: ['goods_attr_id'] })
    .map((each) => each.goods_attr_id)
}

/**
 * The periods are handed over uncalled. Calling `thisMonth()` here would fix the dates at the
 * moment the module loads.
 */
export default {
  '/api/report/customer_month_total_online': customers(['online'], thisMonth),
  '/api/report/customer_month_total_offline': customers(OFFLINE, thisMonth),
  '/api/report/customer_years_total_online': customers(['online'], thisYear),
  '/api/report/customer_years_total_offline': customers(OFFLINE, thisYear),
  '/api/report/star_goods': goods('best'),
  '/api/report/low_goods': goods('worst'),
  '/api/report/star_saleman': salesmen('best', offlineSalesmen),
  '/api/report/star_saleman_line': salesmen('best', onlineSalesmen),
  '/api/report/low_saleman': salesmen('worst', offlineSalesmen),

  '/api/report/online_goods_sale': endpoint(
    READ,
    { ...ONLINE_FIELDS, field: oneOf(['', 'total_num', 'money'], '排序字段'), order: oneOf(['', 'asc', 'desc'], '排序方向') },
    ({ page, start_time, end_time, field, order, ...search }, call) => {
      const meant = searched(call.records, search)
      // Without a search this set is empty, so the filter asks `meant` first and then keeps
      // whatever has an `id` other than 0.
      const wanted = new Set(meant)
      const sold = tradeBy(call, 'goods_attr', ['online'], upToToday(start_time, end_time)).filter(({ id }) =>
        meant ? wanted.has(id) : id,
      )
      // `tradeBy` has already sorted by amount, so 'money' and '' need no sorting here.
      if (field === 'total_num') sold.sort(greatest('quantity'))
      // A direction without a field is ignored, and the greatest amount stays first.
      if (field && order === 'asc') sold.reverse()
      // Paging comes first, so names are looked up for the rows of one page.
      return rows(pageOf(sold, page).map((each) => goodsRow(call.records, each)))
    },
  ),

  // What came back stands below 0, so that the lines add up to the ranking. A line without a quantity says what the goods cost.
  '/api/report/online_goods_sale_detail': endpoint(
    READ,
    { ...ONLINE_FIELDS, order_sn: text('单号'), brand_id: id('品牌') },
    ({ page, start_time, end_time, order_sn, ...search }, { records }) => {
      // Without a search, a line counts if it names a specification, just as the ranking drops
      // `id` 0.
      const goods_attr = searched(records, search) ?? { above: 0 }
      // The price further down may divide by the quantity, which therefore must not be 0.
      const wanted = { goods_attr, quantity: { not: 0 }, bill_sn: { has: order_sn } }
      const where = { ...traded(['online'], upToToday(start_time, end_time)), ...wanted }
      // `-id` settles the order of lines with the same date, so that it does not change from page
      // to page. Where no online line is found, 1000 fen for 3 pieces gives a price of 333 fen.
      return rows(
        records.find(TradeLines, { where, order: ['-date', '-id'], ...page }).map((line): OnlineSaleLine => ({
          id: line.id,
          add_time: line.date,
          order_sn: line.bill_sn,
          ...goodsOf(records, line.goods_attr),
          goods_number: addNumbers(line.quantity),
          goods_price: yuan(records.get(OnlineLines, line.line_id)?.price ?? Math.round(line.amount / line.quantity)),
        })),
      )
    },
  ),
}
