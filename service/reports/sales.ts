// Sales and purchases of a period, by whatever a report lists. Amounts are fen, after returns.
import type { TradeKind } from '@/contract/books'
import { addNumbers, yuan } from '@/contract/money'
import { rateText } from '@/contract/reports'
import { GoodsItems, Variants } from '../books/tables/goods'
import { TradeLines } from '../books/tables/trade'
import { clock } from '../core/clock'
import { type Call, days } from '../core/endpoints'
import { day } from '../core/fields'
import type { Records } from '../core/store'
import { runningTotals } from '../home/running-totals'

/** Whoever reads the books, also when nobody asks. */
export type Reader = Pick<Call, 'records' | 'service'>

export const READ = 'reports.read'
export const RANKED = 10
export const PERIOD = { start_time: day('开始日期'), end_time: day('结束日期') }

/** A document that is dated ahead counts when its day has come. */
export const upToToday = (from = '', to = '') => days(from, to && to < clock.today() ? to : clock.today())
export type Period = ReturnType<typeof upToToday>
export const thisMonth = () => upToToday(`${clock.today().slice(0, 7)}-01`)
export const thisYear = () => upToToday(`${clock.today().slice(0, 4)}-01-01`)

/** The condition for trade lines; `is_return` is said so that the index serves the date too. */
export const traded = (kind: TradeKind[], date: Period) => ({ kind, is_return: [0, 1], date })

export type Traded = Record<'id' | 'amount' | 'cost' | 'orders' | 'quantity', number>

/** The greatest amount first; `id` is 0 for the lines that name none. What was taken back whole is left out. */
export function tradeBy(reader: Reader, column: 'party_id' | 'member_id' | 'salesman_id' | 'goods_attr', kind: TradeKind[], date: Period) {
  const sums = { amount: 'amount', cost: 'cost', orders: 'orders', quantity: 'quantity' } as const
  return runningTotals(reader)(TradeLines, { where: traded(kind, date), by: [column], sums })
    .map(({ [column]: id, amount, cost, orders, quantity }): Traded => ({ id, amount, cost, orders, quantity: addNumbers(quantity) }))
    .filter(({ amount, orders, quantity }) => amount || quantity || (orders && column !== 'goods_attr'))
    .sort(greatest('amount'))
}

export const greatest = (figure: keyof Traded) => (one: Traded, other: Traded) =>
  other[figure] - one[figure] || other.amount - one.amount || one.id - other.id

export const margin = ({ amount, cost }: Pick<Traded, 'amount' | 'cost'>) => rateText(amount - cost, amount)
export const soldRow = (sold: Traded) => ({ id: sold.id, money: yuan(sold.amount), gross: margin(sold) })

export function goodsOf(records: Records, goods_attr: number) {
  const { goods_id = 0, attr_value = '' } = records.get(Variants, goods_attr) ?? {}
  return { goods_name: records.get(GoodsItems, goods_id)?.goods_name ?? '', goods_attr: attr_value }
}
