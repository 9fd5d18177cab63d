// Who owes what, and the entries behind each debt.
import { BILL_KINDS, type BillKind, type Side } from '@/contract/books'
import { FORM_STATE, SETTLED_TYPE } from '@/contract/finance'
import { yuan } from '@/contract/money'
import type { AccountLogEntry, Due } from '@/contract/reports'
import { daysSince, findDocument } from '../books/settlement'
import { SIDES } from '../books/sides'
import { debtors } from '../books/standing'
import type { DebtEntry, Debts } from '../books/tables/debts'
import { GoodsItems } from '../books/tables/goods'
import { Customers, partyNow, Suppliers } from '../books/tables/parties'
import { ReceiptForms } from '../books/tables/settlement'
import { StockRows } from '../books/tables/stock'
import { days, endpoint, rows } from '../core/endpoints'
import { id } from '../core/fields'
import { paging, type Slice } from '../core/paging'
import { among, type Records } from '../core/store'
import { PERIOD, READ, thisMonth, thisYear, tradeBy } from './sales'

const OWING = { where: { arrears: { above: 0 } }, order: ['-arrears', '-id'] } as const

const someYuan = (fen: number) => (fen ? yuan(fen) : '')

/** Beside the debt stands what has been paid of it already: the advance, and what a customer's receipts that wait for review have collected. */
const owed = (records: Records, side: Side, party_id: number, { arrears, advance = 0 }: Debts) => ({
  id: party_id,
  arrears_price: yuan(arrears),
  ahead_price: someYuan(
    advance + (side === 'customer' ? records.sum(ReceiptForms, 'total_pay_price', { party_id, status: FORM_STATE.waits }) : 0),
  ),
  add_arrears_price: yuan(records.sum(SIDES[side].Ledger, 'amount', { party_id, add_time: thisMonth(), collected: 0 })),
})

const ORDERS: Partial<Record<BillKind, number>> = {
  salesOrder: SETTLED_TYPE.order,
  purchaseOrder: SETTLED_TYPE.order,
  onlineOrder: SETTLED_TYPE.onlineOrder,
  repairOrder: SETTLED_TYPE.repairOrder,
}

/** An order that has been paid is overdue no longer. */
function dueOf(records: Records, side: Side, { bill_kind, bill_id }: DebtEntry): Due | undefined {
  const type = ORDERS[bill_kind]
  const order = type ? findDocument(records, side, { type, id: bill_id }) : undefined
  if (!order) return
  const { pay_period = '', open } = order
  return { pay_period, overdue_date: open > 0 ? daysSince(pay_period) : 0 }
}

function entryRow(entry: DebtEntry): AccountLogEntry {
  const { id, add_time, amount, money, discount, advance, balance, note, reason } = entry
  const { name } = BILL_KINDS[entry.bill_kind]
  const pays = money || discount || advance
  // An undo stands below 0 in the column of what it takes back.
  const paidAhead = entry.undoes ? advance < 0 : advance > 0
  return {
    id,
    add_time,
    addtime: add_time.slice(0, 10),
    bill_type: reason === name && pays && !entry.collected ? `${name}现结` : reason,
    order_sn_print: entry.bill_sn,
    now_advance_price: yuan(paidAhead ? advance : 0),
    advance_price: yuan(paidAhead ? 0 : -advance),
    now_price: yuan(pays ? 0 : amount),
    tatol_price: yuan(pays ? -amount : 0),
    cash_price: yuan(money),
    discount_price: yuan(discount),
    after_price: yuan(balance),
    note,
  }
}

/** In the order of booking, the newest first: so each balance continues the one below it. */
const entries = (records: Records, side: Side, party_id: number, sent: { start_time: string; end_time: string; page: Slice }) =>
  records.find(SIDES[side].Ledger, {
    where: { party_id: party_id || undefined, add_time: days(sent.start_time, sent.end_time) },
    ...sent.page,
  })

export default {
  '/api/report/customer_arrears_list': endpoint(READ, { page: paging(20) }, ({ page }, { records }) =>
    rows(
      debtors(records, page).map((customer) => ({
        name: customer.name,
        contacts: customer.contacts,
        mobile_phone: customer.mobile_phone,
        ...owed(records, 'customer', customer.customer_id, customer),
      })),
    ),
  ),

  '/api/report/suppliers_arrears_list': endpoint(READ, { page: paging(20) }, ({ page }, call) => {
    const { records } = call
    const bought = tradeBy(call, 'party_id', ['purchase'], thisYear())
    return rows(
      records.find(Suppliers, { ...OWING, ...page }).map(({ suppliers_id, suppliers_name, phone, ...debts }) => ({
        suppliers_name,
        phone,
        ...owed(records, 'supplier', suppliers_id, debts),
        stock_price: yuan(records.sum(StockRows, 'value', { gid: among(GoodsItems, 'goods_id', { suppliers_id }) })),
        add_arrears_price_y: yuan(bought.find((each) => each.id === suppliers_id)?.amount ?? 0),
      })),
    )
  }),

  '/api/report/receive_report': endpoint(READ, { page: paging(), ...PERIOD, customer_id: id('客户') }, (sent, { records }) => {
    records.need(Customers, sent.customer_id, '请先选择客户')
    const found = entries(records, 'customer', sent.customer_id, sent)
    return rows(found.map((entry): AccountLogEntry => ({ ...entryRow(entry), order_info: dueOf(records, 'customer', entry) })))
  }),

  // A page counts groups. Each entry is a group of its own, so that no page grows with a supplier's years.
  '/api/report/payable_report': endpoint(READ, { page: paging(), ...PERIOD, suppliers_id: id('供货商') }, (sent, { records }) =>
    rows(
      entries(records, 'supplier', sent.suppliers_id, sent).map((entry) => {
        const row: AccountLogEntry = {
          ...entryRow(entry),
          suppliers_name: partyNow(records, 'supplier', entry),
          ...dueOf(records, 'supplier', entry),
        }
        return { id: entry.id, log_list: [row] }
      }),
    ),
  ),
}
