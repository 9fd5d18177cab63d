// Orders of the last weeks in every state, written, passed, shipped and paid by the people whose work it is.
import { SETTLED_TYPE } from '@/contract/finance'
import { yuan } from '@/contract/money'
import { ORDER_STATE, type OrderState, REFUND } from '@/contract/sales-orders'
import { decideForm, reverseForm, saveForm } from '../books/forms'
import { GoodsItems, Variants } from '../books/tables/goods'
import { Customers } from '../books/tables/parties'
import { StockRows, Warehouses } from '../books/tables/stock'
import { clock } from '../core/clock'
import type { Sample } from '../core/sample'
import { ShippingPoints } from '../delivery/tables'
import { linesOf } from './lines'
import { decideReturn, fileReturns } from './returns'
import { passOrder, receiveOrder, refuseOrder, shipOrder } from './road'
import { ChangeRequests, SalesOrders } from './tables'
import { addOrder, type SentOrder } from './writing'

export const needs = ['customers', 'delivery', 'finance', 'goods', 'reports/history', 'warehouses']

type Goal = 'plan' | 'written' | 'refused' | 'passed' | 'shipped' | 'received'
/** The newest come last. */
const GOALS: Goal[] = [
  ...Array<Goal>(15).fill('received'),
  'refused',
  ...Array<Goal>(5).fill('shipped'),
  'plan',
  'shipped',
  ...Array<Goal>(11).fill('passed'),
  'plan',
  ...Array<Goal>(5).fill('written'),
]
const NOTES = ['下午四点前送到', '', '', '送到后厨，先打电话', '', '请带发票', '']

export function make(sample: Sample) {
  const { records } = sample
  const customers = records.find(Customers, { order: ['-arrears', 'id'] })
  const salesmen = ['陈晓安', '李想', '王海燕', '赵志强'].map((name) => sample.as(name))
  const [keeper, finance] = [sample.as('孙建国'), sample.as('刘芳')]
  const main = records.first(Warehouses, { ismain: 1 })
  const points = records.find(ShippingPoints, { order: ['id'] })
  const stock = records.find(StockRows, { where: { wid: main?.w_id, goods_number: { above: 60 } }, order: ['id'] })
  if (!customers.length || !stock.length) return

  const line = (at: number, turn: number) => {
    const row = stock[(at * 5 + turn * 13) % stock.length]!
    const goods = records.get(GoodsItems, row.gid)!
    const variant = records.get(Variants, row.goods_attr)!
    return {
      goods_id: String(row.gid),
      piece_number: String(row.goods_number > 100 && goods.unit === '公斤' ? 2.5 : 1 + ((at * 3 + turn * 5) % 12)),
      rate: (at + turn) % 6 ? '100' : '90',
      goods_attr: String(row.goods_attr),
      attr_value: variant.attr_value,
      model: '',
      place: '',
      unit_price: yuan(variant.shop_price || goods.shop_price),
      lot_number_id: '0',
      isgift: '0',
      id: String(row.id),
    }
  }

  GOALS.forEach((goal, at) => {
    const age = GOALS.length - 1 - at
    // The last day brought nine of them.
    const days = age < 9 ? 0 : Math.ceil((age - 8) / 2)
    const hour = age < 9 ? 9.5 - age / 4 : 9 + (at % 7)
    const customer = customers[(at * 9) % customers.length]!
    const seller = salesmen[at % salesmen.length]!
    const credit = at % 3 !== 1
    const point = points[at % 3 ? points.length - 1 - (at % 2) : 0]
    const sent = {
      customerid: customer.customer_id,
      contacts: customer.contacts,
      mobile_phone: customer.mobile_phone,
      address: customer.address,
      shipping_id: point?.shipping_id,
      wid: main?.w_id,
      cash_type: credit ? 2 : 1,
      cash_way: credit ? '' : at % 2 ? '1' : '3',
      pay_account: credit ? '' : at % 2 ? '现金' : '微信收款',
      pay_period: credit ? clock.inDays(7 - days) : '',
      print_title: '永顺食品批发销售单',
      salesman_id: String(seller.account.user_id),
      shipping_fee: at % 5 ? 0 : 3000,
      is_plan: goal === 'plan' ? 1 : 0,
    } satisfies Partial<SentOrder>
    const goods = Array.from({ length: 1 + ((at * 2) % 5) }, (_, turn) => line(at, turn))
    const { id } = sample.daysAgo(days, hour, () => addOrder(seller, sent as SentOrder, goods))
    records.change(SalesOrders, id, { note: NOTES[at % NOTES.length] })
    if (goal === 'plan' || goal === 'written') return
    sample.daysAgo(days, hour + 0.4, () =>
      goal === 'refused' ? refuseOrder(finance, id, '超出授信额度，请先收款') : passOrder(finance, id),
    )
    if (goal === 'passed' || goal === 'refused') return
    sample.daysAgo(days, hour + 2, () => shipOrder(keeper, id, { invoice_no: '' }))
    if (goal === 'received') sample.daysAgo(Math.max(0, days - 1), 17, () => receiveOrder(seller, id))
  })

  // Some of the money has come in, some waits for finance, some is still out.
  const owed = records.find(SalesOrders, { where: { order_status: ORDER_STATE.done, open: { above: 0 } }, order: ['id'] })
  for (const [passes, note] of [
    [false, '款项没有到账'],
    [true, '记错了客户'],
  ] as const)
    sample.daysAgo(6, 11, () => {
      const pay_list = `${owed[0]!.id}_${yuan(owed[0]!.open)}`
      const { id } = finance.ask('/api/order/add_edit_cash_form', {
        pay_list,
        pay_type: 'transfer',
        pay_name: '工商银行 尾号8801',
        zekou: 100,
        note,
      })
      decideForm(finance, 'customer', id, passes)
      if (passes) reverseForm(finance, 'customer', id)
    })
  owed.slice(2, -1).forEach((sold, at, collected) => {
    const amount = at % 3 === 2 ? Math.round(sold.open / 2) : sold.open
    const form = sample.daysAgo(4, 10 + at / 2, () =>
      saveForm(salesmen[at % salesmen.length]!, 'customer', {
        party_id: sold.customer_id,
        lines: [{ type: SETTLED_TYPE.order, id: sold.id, amount }],
        purpose: 'debt',
        pay_type: at % 2 ? 'transfer' : 'cash',
        pay_name: at % 2 ? '工商银行 尾号8801' : '现金',
        note: '',
        zekou: '100',
        zekou_price: 0,
      }),
    )
    if (at < collected.length - 2) sample.daysAgo(3, 16, () => decideForm(finance, 'customer', form.id, true))
  })

  // Two returns: one agreed to, one that waits. And a wish to change an order.
  const back = (state: OrderState, days: number, reason: string) => {
    const sold = records.first(SalesOrders, { order_status: state, open: { above: 0 } })
    const [first] = sold ? linesOf(records, sold.id) : []
    if (!first) return
    const piece = { id: first.id, quantity: '1', price: first.rate === '100' ? first.price : '1', back_type: REFUND.setOff }
    sample.daysAgo(days, 11, () => fileReturns(salesmen[0]!, [piece], reason))
    return first.id
  }
  const agreed = back(ORDER_STATE.done, 1, '包装破损')
  if (agreed) sample.daysAgo(1, 15, () => decideReturn(keeper, agreed, true))
  back(ORDER_STATE.shipped, 0, '送错规格')
  const wish = records.first(SalesOrders, { order_status: ORDER_STATE.passed })
  if (wish) {
    sample.ask('/api/order/apply_edit', { id: wish.id, apply_remarke: '客户要多加两箱' })
    records.change(ChangeRequests, records.first(ChangeRequests, { order_id: wish.id })!.id, { user_name: '李想' })
  }
}
