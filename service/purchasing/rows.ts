// Purchase orders as lists, details pages and editors read them.
import { answerText, CHANGE_WISH, DECISION, isGivenBack } from '@/contract/books'
import { farPrices, type UsualPrices } from '@/contract/far-prices'
import { netPrice, priceText, yuan } from '@/contract/money'
import {
  isResettable,
  PURCHASE_STATE,
  PURCHASE_STATUS,
  PURCHASE_STEP,
  type PurchaseDetail,
  type PurchaseDraft,
  type PurchaseListLine,
  type PurchaseListRow,
} from '@/contract/purchasing'
import { undoneForm } from '../books/settlement'
import { lastPriceOf, placeOf } from '../books/stock'
import { GoodsItems, Variants } from '../books/tables/goods'
import { Suppliers } from '../books/tables/parties'
import { StockRows, Warehouses } from '../books/tables/stock'
import { usualPrices } from '../books/usual-prices'
import { type Booker, days } from '../core/endpoints'
import { day, text, type Values, whole } from '../core/fields'
import { chosenTime } from '../core/order-time'
import { type DocumentLines, findInTurn, firstLines, paging, type Slice } from '../core/paging'
import { revisionOf } from '../core/revisions'
import { demand } from '../core/rights'
import { Accounts } from '../core/session'
import { anyHas, type Records, type Where } from '../core/store'
import { shippingText } from '../delivery/points'
import { ShippingPoints } from '../delivery/tables'
import { givenBackFirst, refusedChanges, wishText } from '../finance/review'
import { baseUnitOf, batchOf, linesOf, returnable } from './lines'
import { paysAtArrival } from './road'
import { type PurchaseLine, PurchaseLines, type PurchaseOrder, PurchaseOrders, PurchaseResets } from './tables'

/**
 * Expects `warehouses` to hold names by id, and `line.wid` to have been moved by the caller if its
 * warehouse is not among them. Quantities stay in the unit of the line; `base_unit` and
 * `unit_ratio` let a reader convert them.
 */
function lineRow(records: Records, order: PurchaseOrder, line: PurchaseLine, warehouses: Map<number, string>): PurchaseListLine {
  // Empty until receiveOrder fills `arrived`, and empty again once checkArrival has taken the
  // arrival back.
  const in_number = line.arrived.map(({ wid, quantity }) => ({ w_name: warehouses.get(wid) ?? '', inStorage_number: quantity }))
  // `goods_attr` carries the text here and `goods_attr_id` the id, the other way round from the
  // stored line. For `warehouse_name`, parts that went into A, A and B give “A、B”; without an
  // arrival the warehouse planned on the line is named.
  return {
    id: line.id,
    goods_id: line.goods_id,
    goods_name: line.goods_name,
    goods_thumb: line.goods_thumb,
    goods_attr_id: line.goods_attr,
    goods_attr: line.attr_value,
    goods_attr_value: line.attr_value || 'null',
    number: line.quantity,
    back_number: line.returned,
    returning_number: line.returning,
    is_back_number: returnable(line),
    unit: line.unit,
    unit_ratio: line.unit_ratio,
    base_unit: baseUnitOf(records, line),
    shop_price: priceText(line.price),
    old_unit_price: priceText(line.price),
    zekou_price: line.rate,
    total_price: yuan(line.amount),
    cost_price: line.cost_price,
    is_gift: line.isgift,
    wid: line.wid,
    warehouse_name: [...new Set(in_number.map(({ w_name }) => w_name))].join('、') || (warehouses.get(line.wid) ?? ''),
    goods_lot_number: batchOf(order, line),
    quality_control: line.q_number,
    note: line.note,
    in_number,
  }
}

/** The `users` of these documents, by id. */
export function suppliersOf(records: Records, documents: { suppliers_id: number }[]) {
  // One query serves all the documents. A supplier who isn't found gets no entry, so the caller
  // must bring its own fallback, as orderRows does with the name kept on the order.
  const suppliers = records.find(Suppliers, { where: { id: documents.map(({ suppliers_id }) => suppliers_id) } })
  return new Map(suppliers.map(({ suppliers_id, suppliers_name, phone }) => [suppliers_id, { suppliers_id, suppliers_name, phone }]))
}

/** Orders in a list, each with its first lines unless others are given. */
export function orderRows(
  records: Records,
  orders: PurchaseOrder[],
  goods: DocumentLines<PurchaseLine>[] = firstLines(records, PurchaseLines, orders),
): PurchaseListRow[] {
  const users = suppliersOf(records, orders)
  // Read once for all rows. It also tells below whether the warehouse of a line still exists.
  const warehouses = new Map(records.find(Warehouses).map(({ w_id, w_name }) => [w_id, w_name]))
  const resettable = orders.filter(({ status }) => isResettable(status))
  // Sorted by id because the map of last requests relies on it.
  const resets = records.find(PurchaseResets, { where: { order_id: resettable.map(({ id }) => id) }, order: ['id'] })
  const refusedReset = refusedChanges(resets)
  // A later entry replaces an earlier one with the same key: with requests 4 and 9 for one order,
  // 9 stays.
  const lastReset = new Map(resets.map((reset) => [reset.order_id, reset]))
  return orders.map((order, at) => {
    // Lines are matched to orders by position, not by id, so `goods` must have the same length and
    // order as `orders`.
    const { lines, count } = goods[at]!
    const { id, order_sn, status, suppliers_id, suppliers_name, order_type, suppliers_pay_name, add_time, total_num, more } = order
    const arrived = status === PURCHASE_STATE.arrived
    // A granted wish also sets `apply_edit`, so waiting is compared exactly, while `refuse_able`
    // below asks for no wish at all.
    const resetWaits = order.apply_edit === CHANGE_WISH.waits
    // `pays` must come from paysAtArrival, because receiveOrder compares the text that was read
    // with a fresh one from there. `refused_arrival` outlives a new review or arrival, which reset
    // only `taken_back`; read the two together. A line whose warehouse is gone shows the place
    // that placeOf gives, the same one receiveOrder uses when no parts are named.
    return {
      id,
      revision: revisionOf(PurchaseOrders, order),
      order_sn,
      status,
      step: PURCHASE_STATUS[status],
      suppliers_id,
      users: users.get(suppliers_id) ?? { suppliers_id, suppliers_name, phone: '' },
      order_type,
      suppliers_pay_name,
      add_time,
      salesman: order.user_name,
      more,
      total_num,
      totalAmount: yuan(order.order_amount),
      arrears_price: yuan(order.open),
      undone_form: undoneForm(records, 'supplier', order),
      pays: paysAtArrival(records, order),
      audit_purchase: arrived || status === PURCHASE_STATE.passed ? 1 : 0,
      inStorage_status: arrived ? 1 : 0,
      refuse_able: isResettable(status) && !order.apply_edit ? 1 : 0,
      reset_waits: resetWaits ? 1 : 0,
      given_back: isGivenBack(order) ? 1 : 0,
      refused_reset: refusedReset(order),
      reset_reason: order.apply_edit ? wishText(lastReset.get(id)?.user_name, lastReset.get(id)?.refuse_note) : '',
      taken_back: order.taken_back ?? 0,
      refused_arrival: order.refused_arrival ?? '',
      goods_count: count,
      goods_info: lines.map((line) =>
        lineRow(records, order, warehouses.has(line.wid) ? line : { ...line, wid: placeOf(records, line.wid) }, warehouses),
      ),
    }
  })
}

/** With all its lines. */
function wholeOrder(records: Records, order: PurchaseOrder): PurchaseListRow {
  const lines = linesOf(records, order.id)
  // A list of one order needs a list of one set of lines. Passing them keeps orderRows from
  // cutting the order down to its first lines.
  return orderRows(records, [order], [{ lines, count: lines.length }])[0]!
}

/** Finds the prices of orders that may be mistyped, in words. What goods usually cost is asked once for all their lines. */
export function farPricesIn(records: Records) {
  // Lives as long as the returned function, so callers with several orders should make one finder
  // and reuse it.
  const asked = new Map<string, UsualPrices | undefined>()
  const placed = ({ goods_id: gid, goods_attr, wid }: PurchaseLine) => ({ gid, goods_attr, wid: placeOf(records, wid) })
  function usual(line: PurchaseLine) {
    // The unit ratio belongs to the key because prices are asked for that unit: the same goods by
    // the piece and by a box of 12 are two entries.
    const key = [line.goods_id, line.goods_attr, line.wid, line.unit_ratio].join()
    // Tests with `has`, since undefined is a valid answer too: goods without a card are then
    // looked up only once.
    if (!asked.has(key)) asked.set(key, records.get(GoodsItems, line.goods_id) && usualPrices(records, placed(line), line.unit_ratio))
    return asked.get(key)
  }
  return ({ id, order_sn }: Pick<PurchaseOrder, 'id' | 'order_sn'>) =>
    farPrices(
      linesOf(records, id).flatMap((line) => {
        // A gift is not compared with usual prices, and neither are goods without a card.
        const prices = line.isgift ? undefined : usual(line)
        if (!prices) return []
        // The price is compared after its discount rate. `came_at` is blanked last, so it
        // overrides the one from `prices` and the first check rests on the others.
        const priced = { ...line, price: netPrice(line.price, line.rate), ...prices, came_at: '' }
        // What has arrived has left its own price on the shelf: the one before it tells, which takes longer to find.
        const row = farPrices([priced]) ? records.first(StockRows, placed(line)) : undefined
        // The last price is in fen for one base unit: 250 fen a piece in a box of 12 gives 3000
        // fen, shown as 30 yuan. Without a stock row `came_at` stays blank.
        return row ? { ...priced, came_at: yuan(lastPriceOf(records, row.id, order_sn) * line.unit_ratio) } : priced
      }),
    )
}

/** Orders on which finance decides. */
export function reviewedRows(records: Records, orders: PurchaseListRow[]): PurchaseListRow[] {
  const farPricesOf = farPricesIn(records)
  return orders.map((order) => ({ ...order, far_prices: farPricesOf(order) }))
}

/** A page of orders, the newest first. What was given back to its writer stands above them. */
export const findOrders = (records: Records, where: Where<typeof PurchaseOrders>, page: Slice) =>
  orderRows(records, findInTurn(records, PurchaseOrders, givenBackFirst(where), { order: ['-add_time', '-id'], ...page }))

/** One search field looks for goods, supplier and number. */
const searchFor = (text: string) => ({ any: anyHas(text, 'goods_names', 'suppliers_name', 'order_sn') })

/** What lists of orders are narrowed by, beside their state. */
export const orderFilter = {
  page: paging(),
  start_time: day('开始时间'),
  end_time: day('结束时间'),
  salesman: whole(),
  suppliers_id: whole(),
  goods_name: text(),
  buyer_id: whole(),
}

/**
 * An id of 0 means nobody was chosen and becomes undefined instead of a search for id 0.
 * `salesman` is matched with the writer of the order, not with its buyer.
 */
export const orderWhere = (sent: Values<typeof orderFilter>) => ({
  suppliers_id: sent.suppliers_id || undefined,
  user_id: sent.salesman || undefined,
  buyer_id: sent.buyer_id || undefined,
  add_time: days(sent.start_time, sent.end_time),
  ...searchFor(sent.goods_name),
})

/** The orders whose goods are yet to come. */
export function awaitedOrders(call: Booker, search: string, page: Slice) {
  // findOrders checks no rights itself, so this has to come first.
  demand(call, 'purchasing.read')
  // Includes orders whose arrival was refused, since checkArrival sets them back to passed, and
  // those with a reset waiting or granted, which receiveOrder turns away.
  return findOrders(call.records, { status: PURCHASE_STATE.passed, ...searchFor(search) }, page)
}

/**
 * Shared by the details page and the editor, which both spread it over the row. A buyer without an
 * account gets an empty name.
 */
function termsOf(records: Records, order: PurchaseOrder) {
  const { buyer_id, tax_rate, invoice_type, pay_type, pay_account, pay_period, scm_order_id } = order
  const { purchase_note, bill_marke, print_title, contract_sn, contract, lot_number } = order
  return {
    buyer_id,
    tax_rate,
    invoice_type,
    pay_type,
    pay_account,
    pay_period,
    scm_order_id,
    purchase_note,
    bill_marke,
    print_title,
    contract_sn,
    contract,
    lot_number,
    buyer: records.get(Accounts, buyer_id)?.user_name ?? '',
    shipping_id: order.shipping_id,
    shipping_fee: yuan(order.shipping_fee),
  }
}

export function orderDetail(records: Records, order: PurchaseOrder): PurchaseDetail {
  const { status, suppliers_pay_name, audit_user, arrival_user, arrival_time } = order
  // Order matters: `status` and `step` replace those of the row, so here `status` is words and
  // `state` the number. `reset_answer` skips a waiting request: if 4 was refused and 9 still
  // waits, the answer to 4 is shown.
  return {
    ...wholeOrder(records, order),
    ...termsOf(records, order),
    state: status,
    status: PURCHASE_STATUS[status],
    step: PURCHASE_STEP[status],
    suppliers_pay_id: suppliers_pay_name,
    pay_name: suppliers_pay_name,
    pay_way: order.pay_way,
    shipping_name: shippingText(records.get(ShippingPoints, order.shipping_id)),
    goods_amount: yuan(order.goods_amount),
    tax: yuan(order.tax),
    audit_user,
    arrival_user,
    arrival_time,
    arrival_status: status !== PURCHASE_STATE.arrived ? PURCHASE_STATUS[status] : order.arrival_checked ? '已审核' : '待审核',
    reset_answer: answerText(records.first(PurchaseResets, { order_id: order.id, status: { not: DECISION.waits } }, ['-id'])),
  }
}

/**
 * Only the copy used for the lines loses its batch; termsOf gets the untouched order, so the
 * form's own field is still filled.
 */
export function orderDraft(records: Records, order: PurchaseOrder): PurchaseDraft {
  // The form has a field of its own for the batch of the whole order.
  const row = wholeOrder(records, { ...order, lot_number: '' })
  // Unlike the details page, `status` stays the number from the row. `arrears_price` becomes the
  // amount stated on the order instead of what is open, and an empty `pay_way` stays empty rather
  // than turning into 0.
  return {
    ...row,
    ...termsOf(records, order),
    pay_way: order.pay_way && Number(order.pay_way),
    suppliers_pay_id: order.suppliers_pay_id,
    arrears_price: order.stated_arrears,
    // A plan has no time before it is an order, unless somebody chose one.
    add_time: order.status === PURCHASE_STATE.plan ? chosenTime(order) : order.add_time,
    is_plan: order.status === PURCHASE_STATE.plan ? '1' : '0',
    goods_info: row.goods_info.map((line) => {
      const [goods, variant] = [records.get(GoodsItems, line.goods_id), records.get(Variants, line.goods_attr_id)]
      // Asked with ratio 1, so these prices are for one base unit even where the line is bought by
      // the box.
      const usual = goods && usualPrices(records, { wid: line.wid, gid: line.goods_id, goods_attr: line.goods_attr_id }, 1)
      // Turns the attribute fields back: `goods_attr` is the id again and `goods_attr_value` the
      // text, without the 'null' that the row puts for an empty one. Goods whose card is gone
      // still get a line, with blanks.
      return {
        ...line,
        goods_attr: line.goods_attr_id,
        goods_attr_value: line.goods_attr,
        goods_sn: goods?.goods_sn ?? '',
        base_unit: goods?.unit ?? '',
        in_price: usual?.card_price ?? '',
        retail: usual?.retail_price ?? '',
        came_at: usual?.came_at ?? '',
        product_id: variant?.is_product ? line.goods_attr_id : 0,
      }
    }),
  }
}
