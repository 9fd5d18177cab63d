// What was bought from a supplier, and what was sold of the goods that were its own by then. Freight and tax are left out.
import { BILL_KINDS, SELLING } from '@/contract/books'
import { addNumbers, yuan } from '@/contract/money'
import type { SupplierLineRow, SupplierSummaryRow } from '@/contract/suppliers'
import { GoodsItems, Variants } from '../books/tables/goods'
import { Suppliers } from '../books/tables/parties'
import { type TradeLine, TradeLines } from '../books/tables/trade'
import { clock } from '../core/clock'
import { days, endpoint, rows } from '../core/endpoints'
import { id } from '../core/fields'
import { pagingOrAll } from '../core/paging'
import { notAmong, type Records, type Where } from '../core/store'

type Lines = (suppliers_id: number) => Where<typeof TradeLines>

const bought: Lines = (party_id) => ({ kind: 'purchase', party_id, goods_id: { not: 0 } })
// What corrects a cost on no document is no sale.
const sold: Lines = (suppliers_id) => ({ kind: SELLING, suppliers_id, bill_id: { above: 0 } })

/** The lines that count today: neither those that were taken back nor their opposites. */
function standing(records: Records, lines: Lines, suppliers_id: number): Where<typeof TradeLines> {
  records.need(Suppliers, suppliers_id)
  const where = { ...lines(suppliers_id), date: days('', clock.today()) }
  return { ...where, undoes: 0, id: notAmong(TradeLines, 'undoes', { ...where, undoes: { above: 0 } }) }
}

function goodsOf(records: Records, line: Pick<TradeLine, 'goods_id' | 'goods_attr'>) {
  const { goods_name = '', unit = '' } = records.get(GoodsItems, line.goods_id) ?? {}
  return { goods_name, unit, goods_attr: records.get(Variants, line.goods_attr)?.attr_value ?? '' }
}

const READERS = ['purchasing.read', 'reports.read'] as const
const fields = { suppliers_id: id('供货商'), page: pagingOrAll(20) }
const sums = { quantity: 'quantity', amount: 'amount' } as const

/** A row for each specification, the greatest amount first. */
const summary = (lines: Lines) =>
  endpoint(READERS, fields, ({ suppliers_id, page }, { records }) => {
    const totals = records.totals(TradeLines, {
      where: standing(records, lines, suppliers_id),
      by: ['goods_id', 'goods_attr'],
      sums,
      order: ['-amount'],
      ...page,
    })
    return rows(
      totals.map((total): SupplierSummaryRow => ({
        id: String(total.goods_attr),
        ...goodsOf(records, total),
        all_number: addNumbers(total.quantity),
        all_total_price: yuan(total.amount),
      })),
    )
  })

/** A row for each specification on a document, into however many warehouses it went; the newest first. */
const details = (lines: Lines) =>
  endpoint(READERS, fields, ({ suppliers_id, page }, { records }) => {
    const found = records.totals(TradeLines, {
      where: standing(records, lines, suppliers_id),
      by: ['date', 'bill_kind', 'bill_id', 'bill_sn', 'goods_id', 'goods_attr'],
      sums,
      order: ['-date', '-bill_id'],
      ...page,
    })
    return rows(
      found.map((line): SupplierLineRow => ({
        id: `${line.bill_kind} ${line.bill_id} ${line.goods_attr} ${line.date}`,
        ...goodsOf(records, line),
        goods_number: addNumbers(line.quantity),
        total_price: yuan(line.amount),
        bill_name: BILL_KINDS[line.bill_kind].name,
        bill_sn: line.bill_sn,
        date: line.date.slice(0, 10),
      })),
    )
  })

export default {
  '/api/suppliers/procurement_summary_list': summary(bought),
  '/api/suppliers/procurement_details_list': details(bought),
  '/api/suppliers/sales_summary_list': summary(sold),
  '/api/suppliers/sales_details_list': details(sold),
}
