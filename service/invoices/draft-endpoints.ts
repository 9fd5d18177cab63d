// What is to be printed on the invoice of a sales order. It starts as the order says it.
import { DELIVERY_METHODS, INVOICE_DETAILS, INVOICE_SIDE, type InvoiceDetails, invoiceKind, type PrintedLine } from '@/contract/invoices'
import { plainNumber, readNumber, yuan } from '@/contract/money'
import { customerNow } from '../books/party-names'
import { done, endpoint, found, writing } from '../core/endpoints'
import { type Field, id, jsonRecords, refuse, text } from '../core/fields'
import { ShippingPoints } from '../delivery/tables'
import { linesOf } from '../sales-orders/lines'
import { type SalesLine, SalesOrders } from '../sales-orders/tables'
import { InvoiceDrafts, Invoices } from './tables'

const CAPTIONS = Object.entries({ ...INVOICE_DETAILS, delivery_status: '配送方式' })
const eachDetail = <T>(make: (caption: string) => T) =>
  Object.fromEntries(CAPTIONS.map(([name, caption]) => [name, make(caption)])) as Record<keyof InvoiceDetails, T>

const figure =
  (label: string): Field<string> =>
  (value, name) => {
    const typed = text(label, { max: 20 })(value, name)
    return (readNumber(typed) ?? -1) < 0 ? refuse(`${label}不正确`) : typed
  }

/** An invoice knows no discount: it states the price that was paid. */
const asOrdered = ({ id, amount, quantity }: SalesLine): PrintedLine => ({
  id,
  unit_price: plainNumber(amount / 100 / quantity),
  piece_number: String(quantity),
})

export default {
  '/api/finance/invoice_order': endpoint('finance.read', { order_id: id() }, ({ order_id }, { records }) => {
    const order = records.need(SalesOrders, order_id)
    const draft = records.first(InvoiceDrafts, { order_id })
    const kind = invoiceKind(records.first(Invoices, { side: INVOICE_SIDE.issued, order_id })?.type ?? order.invoice_type)
    const point = records.get(ShippingPoints, order.shipping_id)
    const delivery_status = (point && DELIVERY_METHODS[point.shipping_type - 1]) ?? ''
    return found({
      order_sn: order.order_sn,
      customer_name: customerNow(records, order),
      order_amount: yuan(order.order_amount),
      freight: yuan(order.shipping_fee),
      ...(draft?.details ?? {
        ...eachDetail(() => ''),
        invoice_type: kind?.name ?? '',
        invoice: customerNow(records, order),
        delivery_status,
      }),
      lines: linesOf(records, order_id).map((line) => ({
        goods_name: line.goods_name,
        goods_attr: line.attr_value,
        ...(draft?.lines.find((each) => each.id === line.id) ?? asOrdered(line)),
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
      about(records.need(SalesOrders, order_id).order_sn)
      const ordered = linesOf(records, order_id).map(asOrdered)
      const differing = lines.filter((line) => {
        const own = ordered.find((each) => each.id === line.id) ?? refuse('订单的商品已变动，请重新打开')
        return own.unit_price !== line.unit_price || own.piece_number !== line.piece_number
      })
      records.save(InvoiceDrafts, records.first(InvoiceDrafts, { order_id })?.id ?? 0, { order_id, details, lines: differing })
      return done('保存成功')
    },
  ),
}
