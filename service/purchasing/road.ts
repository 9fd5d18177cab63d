// The one place where a purchase order changes its state. Nothing is booked before its goods arrive; then everything is.
import { CHANGE_WISH, DECISION, isGivenBack } from '@/contract/books'
import { addNumbers, money, yuan } from '@/contract/money'
import { ARRIVES, isResettable, isUndecided, PURCHASE_STATE, PURCHASE_STATUS, type PurchaseState } from '@/contract/purchasing'
import type { Bill } from '../books/bills'
import { leftAnywhere } from '../books/batches'
import { bookPayable, bookPayment } from '../books/debts'
import { atOnceText } from '../books/money'
import { arrivalChanged, purchaseChanged } from '../books/followers'
import { fitDocument, leaveDocument } from '../books/fitting'
import { advanceLeft } from '../books/forms'
import { leaveForm, orderKey } from '../books/settlement'
import { standingOf, supplier } from '../books/sides'
import { placeOf, receiveStock } from '../books/stock'
import { GoodsLots } from '../books/tables/stock'
import { bookTrade } from '../books/trade'
import { unbook } from '../books/undo'
import { clock } from '../core/clock'
import type { Booker } from '../core/endpoints'
import { orTell, Refusal, refuse } from '../core/fields'
import type { Records } from '../core/store'
import { baseUnits, batchOf, linesOf } from './lines'
import { type PurchaseLine, PurchaseLines, type PurchaseOrder, PurchaseOrders, PurchaseResets } from './tables'

const billOf = ({ id, order_sn, suppliers_name }: PurchaseOrder): Bill => ({
  kind: 'purchaseOrder',
  id,
  sn: order_sn,
  party_name: suppliers_name,
})

const documentOf = (order: PurchaseOrder) => ({ side: 'supplier' as const, ...orderKey(order) })

const TAKEN_BACK = '入库未通过'

/** The order, if it is where this step begins. */
function orderIn(records: Records, id: number, state: PurchaseState, step: string) {
  const order = records.need(PurchaseOrders, id)
  return order.status === state ? order : refuse(`采购单${PURCHASE_STATUS[order.status]}，不能${step}`)
}

/** Its writer may change or delete it. */
const isEditable = (order: PurchaseOrder) => isUndecided(order.status) || isGivenBack(order)

/** Why it cannot be changed now. */
export function whyClosed(order: PurchaseOrder): string {
  if (isEditable(order)) return ''
  return order.arrival_time ? '采购单已经入库，不能修改' : '采购单已经审核，请先申请重置'
}

export function removeOrder({ records }: Booker, id: number): PurchaseOrder {
  const order = records.need(PurchaseOrders, id)
  if (!isEditable(order)) refuse('采购单已经审核，不能删除。请先“重置采购单”')
  leaveForm(records, 'supplier', orderKey(order))
  records.removeAll(PurchaseLines, { order_id: id })
  records.remove(PurchaseOrders, id)
  purchaseChanged(records, id)
  return order
}

function decide({ records, account }: Booker, id: number, status: PurchaseState, more: string) {
  orderIn(records, id, PURCHASE_STATE.waits, '审核')
  return records.change(PurchaseOrders, id, { status, more, taken_back: 0, audit_user: account.user_name })!
}

export const refuseOrder = (call: Booker, id: number, more = '') => decide(call, id, PURCHASE_STATE.refused, more)

export function passOrder(call: Booker, id: number, more = ''): PurchaseOrder {
  const order = decide(call, id, PURCHASE_STATE.passed, more)
  return order.order_type === ARRIVES.later ? order : receiveOrder(call, id)
}

/** So many of a line, in its unit, go into that warehouse. */
interface ArrivalPart {
  line_id: number
  wid: number
  quantity: number
}

/** Puts a line into stock. Its parts share its amount to the fen. */
function receiveLine(call: Booker, order: PurchaseOrder, line: PurchaseLine, parts: Omit<ArrivalPart, 'line_id'>[]) {
  if (parts.some(({ quantity }) => !(quantity > 0))) refuse(`“${line.goods_name}”的入库数量不正确`)
  if (addNumbers(...parts.map(({ quantity }) => quantity)) !== line.quantity)
    refuse(`“${line.goods_name}”应入库${line.quantity}${line.unit}。实到数量不同时，请先“重置采购单”改数量`)
  const goods = { gid: line.goods_id, goods_attr: line.goods_attr, line_id: line.id, goods_lot_number: batchOf(order, line) }
  const worth = (quantity: number) => Math.round((line.amount * quantity) / line.quantity)
  const arrived: PurchaseLine['arrived'] = []
  let before = 0
  const traded = parts.map((part) => {
    const upTo = addNumbers(before, part.quantity)
    const [quantity, amount] = [baseUnits(line, part.quantity), worth(upTo) - worth(before)]
    const { wid, stock_id, lot_id } = receiveStock(call, billOf(order), { ...goods, wid: part.wid, quantity, value: amount })
    arrived.push({ wid, stock_id, lot_id, quantity: part.quantity })
    before = upTo
    return { line_id: line.id, stock_id, quantity, amount }
  })
  call.records.change(PurchaseLines, line.id, { arrived })
  return traded
}

/** What an arrival pays at once, in fen. Money that the supplier has already got comes first: he is not paid twice. */
function dueAtArrival(records: Records, { suppliers_id, order_amount, account_id }: PurchaseOrder) {
  const { loose } = standingOf(records, supplier(suppliers_id))
  return account_id ? Math.max(0, order_amount + Math.min(0, loose)) : 0
}

/** The same in words, with the advance that it leaves unused; empty where nothing is to be paid. */
export function paysAtArrival(records: Records, order: PurchaseOrder) {
  const pays = atOnceText(records, dueAtArrival(records, order), order.account_id)
  const { left } = advanceLeft(records, supplier(order.suppliers_id))
  return pays && left ? `${pays}，另有预付款 ${money(yuan(left))} 没有抵扣` : pays
}

/** Whoever takes goods in has `read` what that pays. Another arrival may have used what the supplier had got. */
export function refuseOtherPayment(read: string | undefined, now: string) {
  if (read !== undefined && read !== now) throw new Refusal('要付给供货商的金额变了，请核对后再操作', { editedSince: true })
}

/** The goods arrive, all of them at once. Without `parts` each line goes into its own warehouse. */
export function receiveOrder(call: Booker, id: number, parts: ArrivalPart[] = [], pays?: string): PurchaseOrder {
  const { records, account } = call
  const order = orderIn(records, id, PURCHASE_STATE.passed, '入库')
  if (order.apply_edit === CHANGE_WISH.waits) refuse('采购单正在申请重置，不能入库')
  if (isGivenBack(order)) refuse(`采购单要先由${order.user_name}修改并重新审核，不能入库`)
  refuseOtherPayment(pays, paysAtArrival(records, order))
  const goods = linesOf(records, id)
  if (parts.some(({ line_id }) => !goods.some((line) => line.id === line_id))) refuse('采购单已经改变，请重新打开')
  const partsOf = (line: PurchaseLine) =>
    parts.length ? parts.filter(({ line_id }) => line_id === line.id) : [{ wid: placeOf(records, line.wid), quantity: line.quantity }]
  const lines = goods.flatMap((line) => receiveLine(call, order, line, partsOf(line)))

  const { add_time, suppliers_id, buyer_id, tax, shipping_fee, order_amount, account_id } = order
  const bill = billOf(order)
  // Finance checks this arrival, not one that was taken back.
  records.edit(PurchaseOrders, id, {
    status: PURCHASE_STATE.arrived,
    arrival_time: clock.now(),
    arrival_user: account.user_name,
    // Why an earlier arrival was taken back is no longer true of this one.
    more: order.taken_back ? '' : order.more,
    taken_back: 0,
    open: order_amount,
  })
  fitDocument(call, documentOf(order))
  const { open, settled } = records.need(PurchaseOrders, id)
  const paid_at_once = Math.min(open, dueAtArrival(records, order))
  records.change(PurchaseOrders, id, { paid_at_once, settled: settled + paid_at_once, open: open - paid_at_once })
  bookTrade(call, bill, { date: add_time, party_id: suppliers_id, salesman_id: buyer_id, lines, fees: tax + shipping_fee })
  bookPayable(call, bill, suppliers_id, order_amount)
  bookPayment(call, bill, supplier(suppliers_id), { money: paid_at_once, account_id })
  arrivalChanged(records, id)
  return records.need(PurchaseOrders, id)
}

/** Whether all of its goods are still there, in whichever warehouse. */
const isInHouse = (records: Records, order: PurchaseOrder) =>
  linesOf(records, order.id).every((line) => {
    const lot = records.get(GoodsLots, line.arrived[0]?.lot_id ?? 0)
    return !!lot && leftAnywhere(records, line.goods_attr, lot.goods_lot_number) >= baseUnits(line, line.quantity)
  })

/**
 * An arrival whose goods have left cannot be undone. Bought once more at the right price, its goods can go back from what came then, and leave the
 * books as if they had never come: no debt, shelf or profit keeps anything of the wrong price. The freight stays on the first order.
 */
function undoArrival(call: Booker, order: PurchaseOrder) {
  const freight = order.shipping_fee ? '，不再填运费' : ''
  const anew = `单价错了的，请通过审核，由采购员按正确的单价重新开单入库${freight}，再到“可退货的采购”里把这张单整单退款，选“冲抵往来”`
  const mend = isInHouse(call.records, order) ? '商品还在别的仓库，请先调拨回来再拒绝' : `${anew}；少到的，在那里只退少到的数量`
  orTell(() => unbook(call, billOf(order), '撤回入库'), `，不能撤回入库。${mend}`)
}

/** Finance checks an arrival afterwards. Passing books nothing; refusing undoes it, and the order waits for its goods again. */
export function checkArrival(call: Booker, id: number, passed: boolean, note = ''): PurchaseOrder {
  const { records } = call
  const order = orderIn(records, id, PURCHASE_STATE.arrived, '审核入库')
  if (order.arrival_checked) refuse('这次入库已经审核过')
  if (passed) return records.change(PurchaseOrders, id, { arrival_checked: 1, more: note || order.more })!
  const lines = linesOf(records, id)
  if (order.returned || lines.some((line) => line.returned || line.returning)) refuse('单据已有退货，不能撤回')
  records.change(PurchaseOrders, id, {
    arrival_time: '',
    arrival_user: '',
    paid_at_once: 0,
    settled: order.settled - order.paid_at_once,
    open: 0,
    status: PURCHASE_STATE.passed,
    more: note ? `${TAKEN_BACK}：${note}` : TAKEN_BACK,
    taken_back: 1,
    refused_arrival: note || '没有写原因',
  })
  undoArrival(call, order)
  // Its goods may never come, so what was paid for them pays others.
  leaveDocument(call, documentOf(order))
  arrivalChanged(records, id)
  for (const line of lines) records.change(PurchaseLines, line.id, { arrived: [] })
  return records.need(PurchaseOrders, id)
}

export function askForReset({ records, account: { user_id, user_name } }: Booker, order_id: number, refuse_note: string) {
  const order = records.need(PurchaseOrders, order_id)
  const { status, apply_edit, order_sn, suppliers_id, suppliers_name, goods_names } = order
  if (!isResettable(status)) refuse(isUndecided(status) ? '采购单还没有审核，可以直接编辑' : '采购单已经入库，不能重置')
  if (apply_edit) refuse(isGivenBack(order) ? '申请已经通过，可以直接编辑' : '已经提交过申请，请等待处理')
  records.change(PurchaseOrders, order_id, { apply_edit: CHANGE_WISH.waits })
  const about = { order_id, order_sn, suppliers_id, suppliers_name, goods_names }
  return records.add(PurchaseResets, {
    ...about,
    refuse_note,
    audit_remarke: '',
    status: DECISION.waits,
    user_id,
    user_name,
    add_time: clock.now(),
  })
}

/** An order that is reset can be changed or deleted. It waits for review again once it was saved. */
export function decideReset({ records }: Booker, id: number, agreed: boolean, audit_remarke = '') {
  const request = records.need(PurchaseResets, id)
  if (request.status !== DECISION.waits) refuse('这个申请已经处理过')
  records.change(PurchaseResets, id, { status: agreed ? DECISION.passed : DECISION.refused, audit_remarke })
  return records.change(PurchaseOrders, request.order_id, { apply_edit: agreed ? CHANGE_WISH.granted : CHANGE_WISH.none })!
}
