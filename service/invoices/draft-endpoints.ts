// What is to be printed on the invoice of a sales order. It starts as the order says it.
import { DELIVERY_METHODS, INVOICE_DETAILS, INVOICE_SIDE, type InvoiceDetails, invoiceKind, type PrintedLine } from '@/contract/invoices'
import { addNumbers, plainNumber, readNumber, yuan } from '@/contract/money'
import { customerNow } from '../books/tables/parties'
import { done, endpoint, found, writing } from '../core/endpoints'
import { type Field, id, jsonRecords, refuse, text } from '../core/fields'
import type { Records } from '../core/store'
import { ShippingPoints } from '../delivery/tables'
import { linesOf } from '../sales-orders/lines'
import { type SalesLine, SalesOrders } from '../sales-orders/tables'
import { dueOf } from './orders'
import { type InvoiceDraft, InvoiceDrafts, Invoices } from './tables'

const CAPTIONS = Object.entries({ ...INVOICE_DETAILS, delivery_status: '配送方式' })
/**
 * Makes one entry for each printed detail from its caption. The save's input fields and the blank
 * form both come from here, so a new caption reaches both.
 */
const eachDetail = <T>(make: (caption: string) => T) =>
  Object.fromEntries(CAPTIONS.map(([name, caption]) => [name, make(caption)])) as Record<keyof InvoiceDetails, T>

/**
 * Text that is no number counts as -1 and is refused along with negatives, while 0 passes. The
 * typed text itself is kept, not the number.
 */
const figure =
  (label: string): Field<string> =>
  (value, name) => {
    const typed = text(label, { max: 20 })(value, name)
    return (readNumber(typed) ?? -1) < 0 ? refuse(`${label}不正确`) : typed
  }

/** An invoice knows no discount, and no goods that came back: it states the price that was paid for what the customer keeps. */
const asOrdered = ({ id, amount, quantity, returned }: SalesLine): PrintedLine => ({
  id,
  unit_price: plainNumber(amount / 100 / quantity),
  piece_number: String(addNumbers(quantity, -returned)),
})

/**
 * Lines that came back whole are not printed. As long as returned is not negative, this also keeps
 * a quantity of 0 away from the division in asOrdered.
 */
const keptLines = (records: Records, order_id: number) => linesOf(records, order_id).filter(({ quantity, returned }) => quantity > returned)

/** What was corrected holds until the order has another price, or more comes back. */
function asPrinted(draft: InvoiceDraft | undefined, line: SalesLine): PrintedLine {
  // The line as the order now has it, such as 7 pieces at 31 when 10 were sold for 31000 fen and 3
  // came back.
  const own = asOrdered(line)
  // A correction made while 10 pieces were kept has ordered 10; once 3 come back the order says 7,
  // and the correction no longer applies. A draft line without these two marks is taken as made
  // for the full quantity at today's price.
  const corrected = draft?.lines.find(
    ({ id, ordered = String(line.quantity), priced = own.unit_price }) =>
      id === line.id && ordered === own.piece_number && priced === own.unit_price,
  )
  return corrected ? { id: own.id, unit_price: corrected.unit_price, piece_number: corrected.piece_number } : own
}

export default {
  '/api/finance/invoice_order': endpoint('finance.read', { order_id: id() }, ({ order_id }, { records }) => {
    const order = records.need(SalesOrders, order_id)
    const draft = records.first(InvoiceDrafts, { order_id })
    // The type of an invoice already issued for the order goes before the type that the order asks
    // for.
    const kind = invoiceKind(records.first(Invoices, { side: INVOICE_SIDE.issued, order_id })?.type ?? order.invoice_type)
    const point = records.get(ShippingPoints, order.shipping_id)
    // Shipping types count from 1 and the list of methods from 0. Without a shipping point the
    // method stays empty.
    const delivery_status = (point && DELIVERY_METHODS[point.shipping_type - 1]) ?? ''
    return found({
      order_sn: order.order_sn,
      customer_name: customerNow(records, order),
      order_amount: yuan(dueOf(order)),
      freight: yuan(order.shipping_fee),
      ...(draft?.details ?? {
        ...eachDetail(() => ''),
        invoice_type: kind?.name ?? '',
        invoice: customerNow(records, order),
        delivery_status,
      }),
      lines: keptLines(records, order_id).map((line) => ({
        goods_name: line.goods_name,
        goods_attr: line.attr_value,
        ...asPrinted(draft, line),
      })),
    })
  }),

  '/api/finance/invoice_order_save': writing(
    'finance.write',
    '修改开票资料',
    {
      order_id: id(),
      ...eachDetail((caption) => text(caption, { max: 200 })),
      lines: jsonRecords({ id: id(), unit_price: figure('单价'), piece_number: figure('数量') }, '商品'),
    },
    ({ order_id, lines, ...details }, { records, about }) => {
      const { order_sn, customer_id } = records.need(SalesOrders, order_id)
      about(order_sn)
      const kept = keptLines(records, order_id).map(asOrdered)
      // Only lines that differ from the order are stored, each with the order's figures of that
      // moment, which asPrinted compares later. An untouched line thus keeps following the order
      // when goods come back.
      const differing = lines.flatMap((line) => {
        // A line that was returned whole since the form was opened is no longer among the kept
        // ones, so the save is refused instead of storing it.
        const own = kept.find((each) => each.id === line.id) ?? refuse('订单的商品已变动，请重新打开')
        const differs = own.unit_price !== line.unit_price || own.piece_number !== line.piece_number
        return differs ? { ...line, ordered: own.piece_number, priced: own.unit_price } : []
      })
      const draft = { order_id, customer_id, details, lines: differing }
      // Reusing the id of the order's draft keeps one draft for each order.
      records.save(InvoiceDrafts, records.first(InvoiceDrafts, { order_id })?.id ?? 0, draft)
      return done('保存成功')
    },
  ),
}
