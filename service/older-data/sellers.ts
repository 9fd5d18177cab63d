// Earlier versions looked up whose a sale was whenever a list was read. This writes it down once: past sales without a salesman are his
// who looks after the customer now, or theirs who wrote them.
import { type BillKind, SELLING } from '@/contract/books'
import { servedBy, sellerOf } from '../books/sellers'
import { findDocument } from '../books/settlement'
import { soldLine } from '../books/sold-lines'
import { CustomerLedger } from '../books/tables/debts'
import { GoodsItems } from '../books/tables/goods'
import { type TradeLine, TradeLines } from '../books/tables/trade'
import { readOnce } from '../core/read-once'
import { Accounts } from '../core/session'
import type { Records } from '../core/store'
import { OnlineOrders } from '../online-orders/tables'
import { PurchaseLineReturns, PurchaseReturnBills } from '../purchase-returns/tables'
import { PurchaseOrders } from '../purchasing/tables'
import { RepairOrders } from '../repairs/tables'
import { LineReturns, SalesOrders } from '../sales-orders/tables'
import { claimsOf, linesOf as returnedLines } from '../sales-returns/lines'
import { ReturnBills } from '../sales-returns/tables'

/**
 * Finds an account's id by its user name, and gives 0 where no account bears that name, which
 * callers treat as nobody.
 */
const named = (records: Records) => readOnce((user_name: string) => records.first(Accounts, { user_name })?.user_id ?? 0)

/** Call this before any of these documents books anew. */
export function nameSellers(records: Records) {
  const writer = named(records)
  // Orders that already have a seller_id keep it, even a 0, so running this again changes nothing
  // for them.
  for (const order of records.find(SalesOrders))
    if (order.seller_id === undefined) records.change(SalesOrders, order.id, { seller_id: sellerOf(records, order, order.user_id) })
  // A repair order is matched by the name of its writer, so the name has to be turned into an
  // account id before sellerOf can fall back on it.
  for (const order of records.find(RepairOrders))
    if (order.seller_id === undefined)
      records.change(RepairOrders, order.id, { seller_id: sellerOf(records, order, writer(order.user_name)) })
  // No writer is passed to servedBy here, since members place these orders themselves.
  for (const { order_id, customer_id } of records.find(OnlineOrders, { where: { seller_id: null } }))
    records.change(OnlineOrders, order_id, { seller_id: servedBy(records, customer_id) })
  // A buyer_id of 0 means that nobody was noted, and whoever wrote the order steps in.
  for (const { id, user_id } of records.find(PurchaseOrders, { where: { buyer_id: 0 } }))
    records.change(PurchaseOrders, id, { buyer_id: user_id })
}

/** What the books know of it, after all of them are filled in. */
export function noteSellers(records: Records) {
  const writer = named(records)
  const orderSeller = (id = 0) => records.get(SalesOrders, id)?.seller_id
  // The default takes the undefined of a return line that was not found, so that a missing record
  // ends in no buyer instead of an error.
  const buyer = (id = 0) => records.get(PurchaseOrders, id)?.buyer_id
  // Kinds of bills left out here give undefined, and sellerIn then falls back on the writer or on
  // whoever serves the customer.
  const SELLERS: Partial<Record<BillKind, (id: number) => number | string | undefined>> = {
    salesOrder: orderSeller,
    salesLineReturn: (id) => orderSeller(records.get(LineReturns, id)?.order_id),
    salesReturnBill(id) {
      const own = records.get(ReturnBills, id)?.salesman_id
      // A salesman on the return bill itself wins. Otherwise the first claim among its lines leads
      // to the document the goods were sold on, and that one's salesman is taken.
      const [claim] = own ? [] : returnedLines(records, id).flatMap(claimsOf)
      return claim ? findDocument(records, 'customer', soldLine(records, claim).order)?.salesman_id : own
    },
    repairOrder: (id) => records.get(RepairOrders, id)?.seller_id,
    purchaseOrder: buyer,
    purchaseLineReturn: (id) => buyer(records.get(PurchaseLineReturns, id)?.order_id),
    purchaseReturnBill: (id) => records.get(PurchaseReturnBills, id)?.user_id,
  }
  function sellerIn({ kind, bill_kind, bill_id, bill_sn, party_id, user_name }: TradeLine) {
    // Online lines are matched by order number and end here: without a seller on the order the
    // result is 0, with no fallback on the writer.
    if (kind === 'online') return records.first(OnlineOrders, { order_sn: bill_sn })?.seller_id ?? 0
    // The lookups give numbers, texts or nothing. '12' becomes 12, while undefined becomes NaN and
    // then 0.
    const seller = parseInt(String(SELLERS[bill_kind]?.(bill_id))) || 0
    return seller || (kind === 'purchase' ? writer(user_name) : servedBy(records, party_id, writer(user_name)))
  }
  const suppliers = readOnce((goods_id: number) => records.get(GoodsItems, goods_id)?.suppliers_id)
  // One row for each bill, so its seller is worked out once and shared by its lines.
  for (const bill of records.totals(TradeLines, { where: { bill_id: { above: 0 } }, by: ['bill_kind', 'bill_id'] })) {
    const lines = records.find(TradeLines, { where: { bill_kind: bill.bill_kind, bill_id: bill.bill_id }, order: ['id'] })
    // The unnamed line with the lowest id decides for the other unnamed ones. Lines that have a
    // salesman keep theirs.
    const unnamed = lines.find(({ salesman_id }) => !salesman_id)
    const seller = unnamed ? sellerIn(unnamed) : 0
    for (const { id, salesman_id, suppliers_id, kind, goods_id } of lines) {
      // A supplier on the line stays. It is filled in from the goods just for selling kinds, so
      // purchase lines are left as they are.
      const supplier = suppliers_id ?? (SELLING.includes(kind) && goods_id ? suppliers(goods_id) : undefined)
      // Writes a line when its salesman or its supplier really changes, and skips it otherwise.
      if ((seller && !salesman_id) || supplier !== suppliers_id)
        records.change(TradeLines, id, { salesman_id: salesman_id || seller, suppliers_id: supplier })
    }
  }
  // A payment and its reversal are the same person's.
  const takers = new Map<string, number>()
  for (const { id, bill_kind, bill_id, party_id, user_name } of records.find(CustomerLedger, {
    where: { salesman_id: null, money: { not: 0 } },
    order: ['id'],
  })) {
    // The party belongs to the key, so entries of one bill for two customers are kept apart.
    // Reading in order of id lets the earliest entry settle whose the later ones are.
    const bill = `${bill_kind} ${bill_id} ${party_id}`
    const salesman_id = takers.get(bill) ?? servedBy(records, party_id, writer(user_name))
    takers.set(bill, salesman_id)
    records.change(CustomerLedger, id, { salesman_id })
  }
}
