// Sales orders and their returns, repairs, and the web shop.
import { isGivenBack } from '@/contract/books'
import { yuan } from '@/contract/money'
import { AFTER_SALE, awaitsDecision, ONLINE_STATE } from '@/contract/online-orders'
import { isShipped } from '@/contract/sales-orders'
import { askAfterSale, askRefund, moveOrder, placeOrder } from '@/service/online-orders/outside'
import { awaitsNewGoods } from '@/service/online-orders/road'
import { AfterSales, OnlineLines, OnlineOrders } from '@/service/online-orders/tables'
import { RepairOrders } from '@/service/repairs/tables'
import { ChangeRequests, LineReturns, SalesLines, SalesOrders } from '@/service/sales-orders/tables'
import { ReturnBills } from '@/service/sales-returns/tables'
import type { Firm, Steps } from './firm'

export function selling(firm: Firm): Steps {
  const { records, customers, rows, shipping_id, pick, mostly, some, lines, quantity, price, rate, date, way, payName } = firm
  const inState =
    (...states: number[]) =>
    ({ order_status }: { order_status: number }) =>
      states.includes(order_status)
  const order = (...states: number[]) => some(SalesOrders, inState(...states)).id
  const repair = (state: number) => some(RepairOrders, inState(state)).id
  const webOrder = (...states: number[]) => some(OnlineOrders, inState(...states))
  const bill = (state: number) => some(ReturnBills, ({ status }) => status === state).id
  const sold = () =>
    some(SalesLines, (line) => line.returned < line.quantity && isShipped(records.need(SalesOrders, line.order_id).order_status))
  const goods = (row = pick(...rows)) => [row.gid, quantity(), rate(), row.goods_attr, 'x', '', row.id, price(), firm.batchId(row)]
  const terms = () => ({
    cash_type: pick(1, 2),
    cash_way: way(),
    pay_account: payName(),
    shipping_fee: pick(0, 0, 1.5),
    add_time: date(),
  })
  const parcel = { shipping_id, invoice_no: 'SF1' }

  return {
    'order/add': () => ({
      customerid: pick(...customers),
      goods_list: lines(() => [...goods(), mostly(0, 1)]),
      is_plan: mostly(0, 1),
      no_audit: pick(0, 1),
      ...terms(),
    }),
    'order/edit': () => {
      const { id } = some(SalesOrders, ({ order_status, apply_edit }) => order_status < 2 || apply_edit)
      const goods_list = lines(() => [...goods(), 0, pick(pick(...rows).id, some(SalesLines, ({ order_id }) => order_id === id).id ?? 0)])
      return {
        id,
        goods_list,
        is_plan: mostly(0, 1),
        no_audit: pick(0, 1),
        ...pick<object>({}, terms(), { customerid: pick(...customers) }),
      }
    },
    'order/del': () => ({ id: some(SalesOrders, ({ order_status, apply_edit }) => order_status < 2 || apply_edit).id }),
    'finance/offline_audit': () => ({ id: order(1), status: pick('2', '2', '2', '-1') }),
    'order/send_order': () => ({ id: order(2) }),
    'order/confirm_order': () => ({ id: order(3) }),
    'order/apply_edit': () => ({ id: order(2) }),
    'finance/apply_edit': () => ({ id: some(ChangeRequests, ({ status }) => !status).id, audit_status: pick('1', '1', '-1') }),

    'an order that was paid ahead is changed or cancelled'() {
      const { id = 0, customer_id = 0, order_amount = 0 } = some(SalesOrders, (each) => each.order_status === 2 && !each.apply_edit)
      const price = yuan(order_amount)
      if (pick(true, false)) firm.must('custom/pay', { customer_id, pay_name: '现金', price, discount_price: '' })
      else firm.must('order/add_edit_cash_form', { pay_list: `${id}_${price}`, pay_type: 'cash', no_audit: pick(0, 1) })
      firm.must('order/apply_edit', { id })
      firm.must('finance/apply_edit', { id: records.first(ChangeRequests, { order_id: id })!.id, audit_status: '1' })
      if (pick(true, false)) return firm.must('order/del', { id })
      const line = records.first(SalesLines, { order_id: id })!
      const goods_list = [line.goods_id, 0.5, 100, line.goods_attr, 'x', '', line.stock_id, 1, 0, 0, line.id].join('_')
      firm.must('order/edit', { id, goods_list, no_audit: 1, customerid: pick(customer_id, ...customers) })
    },
    'goods are sold with a gift, and all of them come back on bills that name nothing'() {
      const [customerid, row] = [pick(...customers), pick(...rows)]
      const sell = (price: number, isgift: number) => [row.gid, 1, 100, row.goods_attr, 'x', '', row.id, price, isgift, 0].join('_')
      const goods_list = `${sell(31, 0)},${sell(0, 1)}`
      firm.must('order/add', { customerid, goods_list, cash_type: 1, cash_way: '1', no_audit: 1 })
      const order = records.first(SalesOrders)!
      firm.must('order/send_order', { id: order.id })
      for (const price of [31, 0]) {
        const back = [row.gid, 1, 100, row.goods_attr, 'x', '', row.id, price, ''].join('_')
        firm.must('beginning/beginning_sale_add', { customerid, goods_list: back, pay_type: '1', back_type: '1' })
        firm.must('beginning/beginning_sale_audit', { id: records.first(ReturnBills)!.id, status: '1' })
      }
    },

    'order/back_order': () => {
      const { id, order_id = 0, quantity: all = 1, wid } = sold()
      const refund = records.get(SalesOrders, order_id)?.settled ? mostly(1, 5) : mostly(5, 1)
      const part = [
        id,
        pick(quantity(), all / 4, all / 4),
        mostly(0.25, price()),
        refund,
        pick(wid, pick(...firm.warehouses)),
        way(),
        payName(),
      ]
      return { back_list: pick(part, part, part, [id, all]).join('_') }
    },
    'order/confirm_back': () => ({ id: some(LineReturns, ({ status }) => !status).id, status: pick('1', '1', '1', '-1') }),
    'order/offline_order_apply': () => ({ id: some(LineReturns, ({ status }) => status === 1).id }),
    'finance/confirm_back_apply': () => ({ id: some(LineReturns, (each) => each.apply_edit).id, audit_status: pick('0', '0', '-3') }),

    'beginning/beginning_sale_add': () => {
      const { id = 0, order_id = 0, stock_id } = pick(sold(), {})
      const row = rows.find((each) => each.id === stock_id) ?? pick(...rows)
      return {
        order_id: pick(0, 0, 0, bill(1), some(ReturnBills, isGivenBack).id),
        customerid: records.get(SalesOrders, order_id)?.customer_id ?? pick(...customers),
        goods_list: lines(() => [...goods(row), '', mostly(1, 12), id]),
        pay_type: pick('1', '2'),
        back_type: way(),
        pay_name: payName(),
        add_time: date(),
      }
    },
    'beginning/beginning_sale_audit': () => ({ id: bill(1), status: pick('1', '1', '1', '-1') }),
    'beginning/beginning_order_del': () => ({ order_id: pick(0, bill(1), some(ReturnBills, isGivenBack).id) }),
    'beginning/beginning_order_apply': () => ({ order_id: bill(2) }),
    'finance/confirm_beginning_apply': () => ({ id: bill(-1), audit_status: pick('1', '1', '2') }),

    'after_sale/repair_insert_edit': () => ({
      id: pick(0, 0, 0, repair(1)),
      customerid: pick(...customers),
      goods_list: lines(goods),
      repair_cost: price(),
      shipping_id,
      ...terms(),
    }),
    'finance/offline_repair_audit': () => ({ id: repair(1), status: pick('2', '2', '2', '-1') }),
    'after_sale/offline_repair_send': () => ({ id: repair(2), shipping_id }),
    'after_sale/offline_repair_confirm': () => pick({ id: repair(3), status_back: '3' }, { id: repair(1), status_back: '4' }),

    'a member orders'() {
      const wanted = () => ({ stock_id: pick(...rows).id, quantity: pick(1, 2, 3), price: pick(333, 1000) })
      const basket = { lines: [wanted(), wanted()].slice(pick(0, 1)), shipping_fee: pick(0, 500), discount: pick(0, 101) }
      const { order_id, order_amount } = placeOrder(firm, { user_id: pick(...firm.members), ...basket })
      moveOrder(firm, order_id, ONLINE_STATE.paid, { money_paid: pick(order_amount, order_amount, 100, 0) })
      if (mostly(true, false)) moveOrder(firm, order_id, ONLINE_STATE.confirmed)
    },
    'a member receives': () => void moveOrder(firm, pick(0, webOrder(4).order_id ?? 0), ONLINE_STATE.done),
    'a member asks for a refund': () => void askRefund(firm, pick(0, webOrder(2, 3, 4).order_id ?? 0), '不要了'),
    'a member sends goods back'() {
      const { id: line_id = 0 } = some(OnlineLines, ({ order_id }) => records.need(OnlineOrders, order_id).dispatch)
      askAfterSale(firm, { line_id, quantity: pick(1, 1, 2), reason: '坏了', kind: pick('return', 'exchange') })
    },
    'order/to_shipping': () => ({ order_id: webOrder(3).order_id, ...parcel }),
    'supplier/audit_refund': () => ({ order_id: some(OnlineOrders, (each) => each.refund_id).order_id, audit_status: pick('1', '-1') }),
    'after_sale/agree_refuse': () => ({
      back_id: some(AfterSales, ({ status_back }) => awaitsDecision(status_back)).id,
      status_back: mostly(AFTER_SALE.passed, AFTER_SALE.refused),
    }),
    'supplier/shipping_order': () => ({ order_id: some(AfterSales, awaitsNewGoods).id, ...parcel }),
  }
}
