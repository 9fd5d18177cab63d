// The documents behind sales and purchases: those that stand in the books, the newest first.
import { BILL_KINDS, type BillKind, SELLING, type TradeKind } from '@/contract/books'
import { yuan } from '@/contract/money'
import { type BusinessFlowEntry, FLOW_TYPE, TRANSACTION_TYPE, type TransactionSummaryRow } from '@/contract/reports'
import { dateText } from '@/contract/time'
import { entriesOf } from '../books/bills'
import type { Settling } from '../books/settlement'
import { SIDES } from '../books/sides'
import { GoodsItems } from '../books/tables/goods'
import { partyNow } from '../books/tables/parties'
import { type TradeLine, TradeLines } from '../books/tables/trade'
import { endpoint, rows } from '../core/endpoints'
import { entryOf, id, text, type Values } from '../core/fields'
import { pageOf, paging, type Slice } from '../core/paging'
import { Accounts } from '../core/session'
import { among, anyHas, type Kind, notAmong, type Records, type Where } from '../core/store'
import { AfterSales, OnlineOrders, RefundRequests, type WebOrder } from '../online-orders/tables'
import { PurchaseLineReturns, PurchaseReturnBills } from '../purchase-returns/tables'
import { PurchaseOrders } from '../purchasing/tables'
import { RepairOrders } from '../repairs/tables'
import { LineReturns, SalesOrders } from '../sales-orders/tables'
import { ReturnBills } from '../sales-returns/tables'
import { PERIOD, type Period, READ, upToToday } from './sales'

const TABLES: Partial<Record<BillKind, Kind>> = {
  salesOrder: SalesOrders,
  salesLineReturn: LineReturns,
  salesReturnBill: ReturnBills,
  onlineOrder: OnlineOrders,
  onlineRefund: OnlineOrders,
  afterSale: AfterSales,
  repairOrder: RepairOrders,
  purchaseOrder: PurchaseOrders,
  purchaseLineReturn: PurchaseLineReturns,
  purchaseReturnBill: PurchaseReturnBills,
}

/** What those tables store, as far as they have it. */
type Stored = Partial<
  Settling &
    Record<'order_id' | 'account_id', number> &
    Record<'user_name' | 'audit_user' | 'note' | 'purchase_note' | 'apply_remarke' | 'postscript' | 'reason', string>
>

/** `web` is the web-shop order of a document: what its member had not paid there is on credit. */
function payment(records: Records, { is_return, kind, ...head }: TradeLine, { account_id, open = 0, settled }: Stored, web?: WebOrder) {
  if (is_return) {
    const { Ledger } = SIDES[kind === 'purchase' ? 'supplier' : 'customer']
    // Money may have been wanted for goods that nobody had paid.
    const isRepaid = () => entriesOf(records, Ledger, { kind: head.bill_kind, id: head.bill_id }).some(({ money }) => money)
    const repaid = web ? web.paid_back : account_id && isRepaid()
    return { pay_type_name: repaid ? '退款' : '冲抵欠款', pay_status: open && !web ? '待冲抵' : '已结清' }
  }
  const way = web?.money_paid ? '线上支付' : account_id ? '现结' : '赊账'
  return { pay_type_name: way, pay_status: open <= 0 ? '已结清' : settled ? '部分付款' : '未付款' }
}

/** What was said about a document. The refund of a web-shop order has its own reason, not the wishes for its delivery. */
function noteOf(records: Records, { bill_kind, bill_id }: TradeLine, stored: Stored) {
  if (bill_kind === 'onlineRefund') return records.first(RefundRequests, { order_id: bill_id }, ['-id'])?.reason ?? ''
  return stored.note || stored.purchase_note || stored.apply_remarke || stored.reason || stored.postscript || ''
}

const notUndone = notAmong(TradeLines, 'undoes', { undoes: { above: 0 } })

const documents = (records: Records, where: Where<typeof TradeLines>, page: Slice) =>
  records.find(TradeLines, { where: { ...where, head: 1, id: notUndone }, order: ['-date', '-id'], ...page })

/** The days before a period's end in which documents are looked for at first: where many match, the newest are enough. */
const NEWEST = [30, 365]

/** Those with a line of goods that have this in their name or code. What corrects a cost on no document is none of them. */
function documentsWith(records: Records, goods: string, where: Where<typeof TradeLines> & { date: Period }, page: Slice) {
  const goods_id = among(GoodsItems, 'goods_id', { any: anyHas(goods, 'goods_name', 'goods_sn') })
  const { from, to } = where.date
  const since = NEWEST.map((days) => dateText(Date.parse(to.slice(0, 10)) - days * 86_400_000)).filter((day) => day > from)
  const end = page.offset + page.limit
  let bills: Pick<TradeLine, 'bill_kind' | 'bill_id'>[] = []
  for (const start of [...since, from]) {
    if (bills.length < end)
      bills = records.totals(TradeLines, {
        where: { ...where, date: { from: start, to }, goods_id, bill_id: { above: 0 }, undoes: 0, id: notUndone },
        by: ['date', 'bill_kind', 'bill_id'],
        order: ['-date', '-bill_id'],
        limit: end,
      })
  }
  return pageOf(bills, page).flatMap(
    ({ bill_kind: kind, bill_id: id }) => entriesOf(records, TradeLines, { kind, id }).find(({ head }) => head) ?? [],
  )
}

function documentRow(records: Records, head: TradeLine) {
  const { id, bill_kind, bill_id, bill_sn } = head
  const stored: Stored = records.get(TABLES[bill_kind]!, bill_id) ?? {}
  return {
    head,
    stored,
    type: BILL_KINDS[bill_kind].name,
    name: partyNow(records, head.kind === 'purchase' ? 'supplier' : 'customer', head),
    amount: yuan(records.sum(TradeLines, 'amount', { bill_kind, bill_id })),
    row: { id, bill_kind, order_id: stored.order_id ?? bill_id, order_sn: bill_sn, user_name: stored.user_name ?? '' },
  }
}

const TRANSACTION_FIELDS = {
  page: paging(),
  ...PERIOD,
  type: entryOf({ [TRANSACTION_TYPE.orders]: 0, [TRANSACTION_TYPE.returns]: 1 }, '业务类型'),
  goods_info: text('商品信息'),
  key: text('订单号'),
}

function transactions(records: Records, kind: TradeKind[], party_id: number, sent: Values<typeof TRANSACTION_FIELDS>) {
  const date = upToToday(sent.start_time, sent.end_time)
  const where = { kind, date, is_return: sent.type, party_id: party_id || undefined, bill_sn: { has: sent.key } }
  const found = sent.goods_info ? documentsWith(records, sent.goods_info, where, sent.page) : documents(records, where, sent.page)
  return found.map((head): TransactionSummaryRow => {
    const { row, type, name, amount } = documentRow(records, head)
    return {
      ...row,
      add_times: head.date,
      type_name: type,
      ...(head.kind === 'purchase' ? { suppliers_name: name, totalAmount: amount } : { contacts: name, order_amount: amount }),
    }
  })
}

const FLOWS = {
  [FLOW_TYPE.sales]: { kind: SELLING, is_return: 0 },
  [FLOW_TYPE.salesReturns]: { kind: SELLING, is_return: 1 },
  [FLOW_TYPE.purchases]: { kind: ['purchase'], is_return: 0 },
  [FLOW_TYPE.purchaseReturns]: { kind: ['purchase'], is_return: 1 },
}

export default {
  '/api/report/customer_transactions': endpoint(READ, { ...TRANSACTION_FIELDS, customer_id: id('客户') }, (sent, { records }) =>
    rows(transactions(records, SELLING, sent.customer_id, sent)),
  ),
  '/api/report/supplier_transactions': endpoint(READ, { ...TRANSACTION_FIELDS, suppliers_id: id('供货商') }, (sent, { records }) =>
    rows(transactions(records, ['purchase'], sent.suppliers_id, sent)),
  ),

  '/api/report/all_sale': endpoint(
    READ,
    { page: paging(), ...PERIOD, user_id: id('业务员'), type: entryOf(FLOWS, '业务类型') },
    ({ page, start_time, end_time, user_id, type }, { records }) => {
      const where = { ...type, date: upToToday(start_time, end_time), salesman_id: user_id || undefined }
      return rows(
        documents(records, where, page).map((head): BusinessFlowEntry => {
          const { stored, row, type, name, amount } = documentRow(records, head)
          return {
            ...row,
            open_time: head.date,
            type,
            salesman_name: records.get(Accounts, head.salesman_id)?.user_name ?? '',
            name,
            money: amount,
            note: noteOf(records, head, stored),
            ...payment(records, head, stored, head.kind === 'online' ? records.get(OnlineOrders, row.order_id) : undefined),
            // Whoever passes a document books it. Nobody passes a web-shop order.
            audit_user: stored.audit_user ?? (head.bill_kind === 'onlineOrder' ? '' : head.user_name),
          }
        }),
      )
    },
  ),
}
