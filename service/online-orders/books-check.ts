/*
 * Checks that what was booked for online orders agrees with the orders themselves. For each order
 * it adds up the bookings of the sale, the refund, the passed after-sale requests and their
 * exchanges, then compares trade, goods, cost and the platform's money with the order's own
 * figures. Sales return bills are booked elsewhere, so their shares are added back before
 * comparing.
 */
import { DECISION } from '@/contract/books'
import { BALANCE_CHANGE, SETTLED_TYPE } from '@/contract/finance'
import { addNumbers } from '@/contract/money'
import { AFTER_SALE, holdsOnlineGoods, isOnlineSale } from '@/contract/online-orders'
import { type AreaCheck, grouped, sum } from '../books/check/area-check'
import { BalanceLog } from '../books/tables/money'
import { Settlements } from '../books/tables/settlement'
import { claimsIn } from '../sales-returns/books-check'
import { awaitsNewGoods } from './road'
import { AfterSales, OnlineLines, OnlineOrders } from './tables'

export default (({ records, holds, booked, equal, atMost }) => {
  const linesOf = grouped(records.find(OnlineLines), (line) => line.order_id)
  const passedOf = grouped(records.find(AfterSales, { where: { status_back: AFTER_SALE.passed } }), (each) => each.order_id)
  const purchases = records.find(BalanceLog).filter((entry) => entry.change_type === BALANCE_CHANGE.memberPurchase)
  const claimed = claimsIn(records)
  const onBills = { side: 'customer', type: SETTLED_TYPE.onlineOrder, bill_kind: 'salesReturnBill' }
  const billedOn = grouped(records.find(Settlements, { where: onBills }), (entry) => entry.document_id)
  const paidOn = grouped(purchases, (entry) => entry.bill_sn)
  for (const order of records.find(OnlineOrders)) {
    const { order_id, order_sn, order_status, order_amount, returned, refunded } = order
    const [lines, passed] = [linesOf(order_id), passedOf(order_id)]
    // A passed request may have booked twice, once when goods came back and once when the new ones
    // left, so both are collected under its id.
    const bills = [
      booked('onlineOrder', order_id),
      booked('onlineRefund', order_id),
      ...passed.flatMap(({ id }) => [booked('afterSale', id), booked('exchange', id)]),
    ]
    // What came back on a return bill was booked there.
    const left = sum(lines, (line) => line.quantity - line.returned + claimed(SETTLED_TYPE.onlineOrder, line.id, DECISION.passed))
    // After a refund no exchange is waited for any more, whatever state its request is in.
    const exchanging = refunded ? [] : passed.filter(awaitsNewGoods)
    const billed = sum(billedOn(order_id), (entry) => entry.returned ?? 0)
    const platform = sum(paidOn(order_sn), (entry) => entry.amount)
    // An order of 103.00 with 19.00 returned must show 84.00 of trade. If a return bill booked
    // those 19.00, they are added back and 103.00 is expected here.
    equal(
      `trade of ${order_sn}`,
      sum(bills, (bill) => bill.trade),
      isOnlineSale(order_status) ? order_amount - returned + billed : 0,
    )
    // Of ten shipped, two returned and one waiting for its exchange, seven must be gone from
    // stock. Before dispatch it must be 0.
    equal(
      `goods that left for ${order_sn}`,
      sum(bills, (bill) => -bill.stock),
      order.dispatch ? addNumbers(left, -sum(exchanging, (each) => each.quantity)) : 0,
    )
    // What an exchange has brought back still counts as sold until the new goods leave.
    const here = sum(exchanging, ({ id }) => booked('afterSale', id).value)
    if (order.dispatch)
      equal(
        `cost of ${order_sn}`,
        sum(bills, (bill) => bill.cost),
        here - sum(bills, (bill) => bill.value),
      )
    equal(`platform's money of ${order_sn}`, platform, order.money_paid - order.paid_back)
    atMost(`returned of ${order_sn}`, returned, order_amount)
    // With no customer there is nobody to collect from, so nothing may stay open.
    if (!order.customer_id) equal(`open on ${order_sn}, which no customer owes`, order.open, 0)
    for (const { id, stock_id, quantity, returned: back, returning = 0 } of lines) {
      if (holdsOnlineGoods(order_status)) holds(stock_id, quantity)
      atMost(`goods returned of ${order_sn}`, addNumbers(back, returning), quantity)
      // Goods on return bills that still wait for a decision are noted on the line as returning.
      // Together with those already back they may not exceed the quantity sold.
      equal(`goods of ${order_sn} on return bills`, returning, claimed(SETTLED_TYPE.onlineOrder, id, DECISION.waits))
    }
  }
}) satisfies AreaCheck
