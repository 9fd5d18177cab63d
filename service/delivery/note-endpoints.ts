/*
 * Lists delivery notes, shows the same-city ones as a driver needs them, and assigns drivers. A
 * same-city row is put together from several places: the note gives the receiver, the settlement
 * document the money, the stock movements the pick-up address and the sold lines the goods.
 * Assigning a driver rewrites the point on the note, which both lists then show.
 */
import { DELIVERED, delivery_note_status, type SameCityOrder, SHIPMENT, SHIPPED_ORDER, SHIPPING_KIND } from '@/contract/delivery'
import { SETTLED_TYPE } from '@/contract/finance'
import { addNumbers, sumOf, yuan } from '@/contract/money'
import { entriesOf } from '../books/bills'
import { findDocument, type SettledDocument, undoneForm } from '../books/settlement'
import { soldLinesOf } from '../books/sold-lines'
import { placeOf } from '../books/stock'
import { ReceiptForms } from '../books/tables/settlement'
import { StockMovements, Warehouses } from '../books/tables/stock'
import { type Call, days, done, endpoint, rows, writing } from '../core/endpoints'
import { day, id, oneOf, refuse, text } from '../core/fields'
import { findInTurn, paging } from '../core/paging'
import { Accounts, companyOf } from '../core/session'
import { anyHas, type Records } from '../core/store'
import { needDriver } from './points'
import { type DeliveryNote, DeliveryNotes } from './tables'

const shipping_type = SHIPPING_KIND.sameCity

/** Where the driver fetches the goods: each warehouse that they have left. */
function placesOf(records: Records, { order_type, order_id: id }: DeliveryNote) {
  // The note's order type decides under which kind of bill the stock movements are looked up.
  const moves = entriesOf(records, StockMovements, { kind: order_type === SHIPPED_ORDER.online ? 'onlineOrder' : 'salesOrder', id })
  const places = records.find(Warehouses, { where: { id: moves.map(({ wid }) => placeOf(records, wid)) } })
  // Region and address together, or the warehouse name if both are empty. The set drops doubles,
  // so two warehouses at one address are named once.
  return [...new Set(places.map(({ w_name, region_name, region_address }) => region_name + region_address || w_name))].join('；')
}

/** What a receipt that waits for review has collected is not asked for again. */
function toCollect(records: Records, { open, form_id, type, id }: SettledDocument) {
  // A document without a waiting form has no lines, and its whole open amount remains.
  const lines = records.get(ReceiptForms, form_id)?.lines ?? []
  // Ids can repeat between types, so a line must match in both. With 10000 open and 4000 on the
  // form, 6000 is left to collect; it does not fall below 0.
  return Math.max(0, open - sumOf(lines, (line) => (line.type === type && line.id === id ? line.amount : 0)))
}

/** The sender is the company, with the telephone of the colleague who shipped. */
function sameCityOrders({ records }: Call, notes: DeliveryNote[]) {
  // Read once, as the sender is the same for all the notes.
  const company = companyOf(records)
  return notes.map((note): SameCityOrder => {
    const order = { type: note.order_type === SHIPPED_ORDER.online ? SETTLED_TYPE.onlineOrder : SETTLED_TYPE.order, id: note.order_id }
    // There may be no document. The note is still listed then, with amounts of 0 and an empty
    // pay_period.
    const document = findDocument(records, 'customer', order)
    const { order_amount = 0, returned = 0 } = document ?? {}
    // A note with a received_time shows as delivered whatever its status says. Goods are listed
    // without what came back: 5 sold and 2 returned leaves 3, and a line returned in full is
    // dropped.
    return {
      id: note.id,
      order_type: note.order_type,
      order_id: note.order_id,
      order_sn: note.order_sn,
      order_status: note.received_time ? DELIVERED : delivery_note_status[note.status],
      to_name: note.consignee,
      to_tel: note.mobile_phone,
      to_address: note.address,
      send_name: company.supplier_name,
      send_tel: records.get(Accounts, note.user_id)?.mobile_phone ?? '',
      send_address: placesOf(records, note),
      add_time: note.order_time,
      remark: note.note,
      driver_id: note.shipping_id,
      driver_name: note.shipping_name,
      order_amount: yuan(order_amount - returned),
      arrears_price: yuan(document ? toCollect(records, document) : 0),
      pay_period: document?.pay_period ?? '',
      undone_form: document && undoneForm(records, 'customer', document),
      goods: soldLinesOf(records, order)
        .filter(({ quantity, returned }) => quantity > returned)
        .map(({ goods_name, quantity, returned, unit }) => ({ goods_name, quantity: addNumbers(quantity, -returned), unit })),
    }
  })
}

export default {
  '/api/shipping/delivery_list': endpoint(
    'delivery.read',
    {
      invoice_no: text('发货单号'),
      page: paging(),
      order_sn: text('订单号'),
      order_type: oneOf(['', '1', '2'], '订单类型'),
      consignee: text('收货人'),
      status: oneOf(['', '0', '1', '2'], '货运状态'),
      start_time: day('开始日期'),
      end_time: day('结束日期'),
      shipping_name: text('配送点'),
    },
    (sent, { records }) => {
      // Filters left empty become undefined. The status is tested as text before it is converted,
      // because '0' is a real status that a plain Number(...) || undefined would lose; order_type
      // has no 0 and can use the short form.
      const where = {
        invoice_no: { has: sent.invoice_no },
        order_sn: { has: sent.order_sn },
        consignee: { has: sent.consignee },
        order_type: Number(sent.order_type) || undefined,
        status: sent.status ? Number(sent.status) : undefined,
        shipping_name: sent.shipping_name || undefined,
        add_time: days(sent.start_time, sent.end_time),
      }
      // Newest first; the id settles equal times, so that rows keep their place from page to page.
      return rows(records.find(DeliveryNotes, { where, order: ['-add_time', '-id'], ...sent.page }))
    },
  ),

  '/api/shipping/city_order_list': endpoint('delivery.read', { page: paging(), key: text('关键字') }, ({ page, key }, call) => {
    // The key may match any one of these four fields.
    const any = anyHas(key, 'order_sn', 'invoice_no', 'consignee', 'shipping_name')
    // What is still to be delivered comes first.
    const groups = [SHIPMENT.shipped, { not: SHIPMENT.shipped }].map((status) => ({ shipping_type, any, status }))
    // The two groups exclude each other and cover both cases, so a note is in exactly one. Within
    // a group the newest come first.
    const notes = findInTurn(call.records, DeliveryNotes, groups, { order: ['-add_time', '-id'], ...page })
    // Only the notes of this page are worked out, since each needs several lookups.
    return rows(sameCityOrders(call, notes))
  }),

  '/api/shipping/set_driver': writing(
    ['delivery.write', 'sales.ship'],
    '分配司机',
    { id: id('发货单'), driver_id: id('司机') },
    ({ id, driver_id }, { records, about }) => {
      // The kind is part of the search, so a note sent in another way cannot be given a driver.
      const note = records.first(DeliveryNotes, { id, shipping_type }) ?? refuse('没有找到同城订单')
      if (note.received_time) refuse('订单已完成，不能分配司机')
      // A removed driver is refused here, before the note is touched.
      const { shipping_id, shipping_name } = needDriver(records, driver_id)
      // The name is stored on the note beside the id, where the lists search for it. Renaming the
      // driver later does not change notes already assigned.
      records.change(DeliveryNotes, id, { shipping_id, shipping_name })
      about(note.order_sn)
      return done(`已分配给${shipping_name}`)
    },
  ),
}
