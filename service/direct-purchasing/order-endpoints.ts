// The buyer writes, changes and withdraws an order; the seller agrees to it or refuses it, once.
import { ANSWER, SCM_LINE_FIELDS } from '@/contract/direct-purchasing'
import { lineAmount, plainNumber, readNumber, sumOf, yuan } from '@/contract/money'
import { cleanText } from '@/contract/underscore-list'
import { GoodsItems, Variants } from '../books/tables/goods'
import { Suppliers } from '../books/tables/parties'
import { clock } from '../core/clock'
import { days, done, endpoint, rows, writing, writingOnce } from '../core/endpoints'
import { day, entryOf, fewAlike, id, ignored, records as listOf, refuse, text } from '../core/fields'
import { nextNumber } from '../core/numbers'
import { findInTurn, paging } from '../core/paging'
import { anyHas, type Records } from '../core/store'
import { allUnits } from '../goods/rows'
import { agreeOrRefuse, answerWord } from './answer'
import { coverArrivals } from './arrivals'
import { coverSales, holdsUnwanted, isUnderWay, restOf, withdraw, withdrawRest } from './covering'
import { buyerRows, sellerRow, whyClosed } from './rows'
import { DirectApplications, type DirectLine, DirectOrders } from './tables'

/** Names come from the seller's catalogue: the list text cannot carry all of their signs. Quantity and price are the buyer's wish. */
function readLine(theirs: Records, sent: Record<(typeof SCM_LINE_FIELDS)[number], string>, at: number): DirectLine {
  const wrong = (what: string) => refuse(`第${at + 1}行“${sent.goods_name}”${what}`)
  const goods = theirs.first(GoodsItems, { goods_id: Number(sent.goods_id) || 0, is_delete: 0, is_on_sale: 1 })
  const variant = goods && theirs.first(Variants, { goods_attr_id: Number(sent.goods_attr) || 0, goods_id: goods.goods_id })
  if (!goods || !variant?.is_on_sale) return wrong('不在供货商的在售商品中')
  const unit = allUnits(goods, variant).find(({ unit_name }) => cleanText(unit_name) === sent.unit) ?? wrong('的单位不正确')
  const [number, shop_price] = [Number(plainNumber(sent.number)), plainNumber(sent.shop_price) || '0']
  if (number < 0) wrong('的数量不能小于0')
  if (Number(shop_price) < 0) wrong('的单价不能小于0')
  const { goods_id, goods_name, goods_sn, goods_thumb } = goods
  const named = { goods_id, goods_name, goods_sn, goods_thumb, goods_attr: variant.goods_attr_id, goods_attr_value: variant.attr_value }
  return { ...named, unit: unit.unit_name, unit_ratio: Number(unit.unit_ratio), number, shop_price, amount: lineAmount(number, shop_price) }
}

const ownOrder = ({ shared, company }: Records, id: number) =>
  shared.first(DirectOrders, { id, buyer: company! }) ?? refuse('没有找到直采订单')

/** The buyer's own order, as long as the seller has not answered. */
function unanswered(records: Records, id: number, step: string) {
  const order = ownOrder(records, id)
  const closed = whyClosed(order, step)
  return closed ? refuse(closed) : order
}

export default {
  '/api/suppliers/insert_scm_order': writingOnce(
    'purchasing.write',
    ({ scm_order_id }) => (scm_order_id ? '修改直采订单' : '新增直采订单'),
    {
      suppliers_id: id('供货商'),
      purchase_note: text('备注'),
      order_total_price: ignored,
      goods_list: fewAlike(listOf(SCM_LINE_FIELDS, '商品'), 'goods_id', 'goods_attr'),
      scm_order_id: id('直采订单'),
    },
    ({ suppliers_id, purchase_note, goods_list, scm_order_id }, { records, about }) => {
      const { shared } = records
      const { suppliers_name } = records.need(Suppliers, suppliers_id, '请先选择供货商')
      const { buyer, seller, customer_id } =
        shared.first(DirectApplications, { buyer: records.company!, suppliers_id, status: ANSWER.agreed }) ??
        refuse(`${suppliers_name}还没有同意直采`)
      const stored = scm_order_id ? unanswered(records, scm_order_id, '修改') : undefined
      if (stored && stored.suppliers_id !== suppliers_id) refuse('订单不能更换供货商')
      if (!goods_list.length) refuse('请选择商品')

      const lines = goods_list.map((line, at) => readLine(records.of(seller), line, at))
      const amount = sumOf(lines, (line) => line.amount)
      if (readNumber(yuan(amount)) === undefined) refuse('订单金额太大')
      const goods_names = lines.map((line) => `${line.goods_name} ${line.goods_attr_value}`).join(' ')
      const order_sn = stored?.order_sn ?? nextNumber(shared, 'ZC')
      const fresh = { status: ANSWER.waits, answered: 0, sales_id: 0, purchase_id: 0, add_time: clock.now() } as const
      const fields = { order_sn, buyer, seller, suppliers_id, customer_id, purchase_note, lines, goods_names, amount }
      const { id } = shared.save(DirectOrders, scm_order_id, fields, fresh)
      about(order_sn)
      return done(stored ? '修改成功' : '已提交，等待供货商同意', 0, { id })
    },
  ),

  '/api/suppliers/scm_order_del': writing('purchasing.write', '删除直采订单', { id: id('直采订单') }, ({ id }, { records, about }) => {
    const order = ownOrder(records, id)
    about(order.order_sn)
    if (order.status === ANSWER.agreed) {
      if (!isUnderWay(records, order)) {
        withdraw(records, order)
        return done('已撤回', 0)
      }
      if (!restOf(records, order).some(Boolean)) refuse('供货商已经发货，订单不能撤回')
      withdrawRest(records, order)
      return done('已撤回余下的商品', 0)
    }
    records.shared.remove(DirectOrders, unanswered(records, id, '删除').id)
    return done('删除成功', 0)
  }),

  '/api/suppliers/scm_order_list': endpoint(
    'purchasing.read',
    { page: paging(), id: id('直采订单'), key: text(), start: day('开始日期'), end: day('结束日期') },
    ({ page, id, key, start, end }, { records }) => {
      const any = anyHas(key, 'order_sn', 'purchase_note', 'goods_names')
      const orders = records.shared.find(DirectOrders, {
        where: { buyer: records.company!, id: id || undefined, add_time: days(start, end), any },
        ...page,
      })
      return rows(buyerRows(records, orders))
    },
  ),

  // Its screen puts each row on top of the one before. So page 1 holds the newest orders, and the very newest comes last.
  '/api/suppliers/get_scm_order_list': endpoint(
    'purchasing.read',
    { suppliers_id: id('供货商'), start_time: day('开始日期'), end_time: day('结束日期'), page: paging(30) },
    ({ suppliers_id, start_time, end_time, page }, { records }) => {
      const where = { buyer: records.company!, suppliers_id, add_time: days(start_time, end_time) }
      const orders = records.shared.find(DirectOrders, { where, ...page })
      return rows(buyerRows(records, orders.reverse()))
    },
  ),

  '/api/custom/get_scm_order_list': endpoint(
    'sales.read',
    {
      start_time: day('开始日期'),
      status: entryOf({ 1: ANSWER.agreed, '-1': ANSWER.refused }, '状态'),
      end_time: day('结束日期'),
      page: paging(),
    },
    ({ start_time, status, end_time, page }, { records }) => {
      const where = { seller: records.company!, status, add_time: days(start_time, end_time) }
      // What was withdrawn after it had been billed waits for the seller too: nobody wants those goods.
      const withdrawn = { seller: records.company!, status: ANSWER.refused, sales_id: { above: 0 } }
      const idle = status ? [] : records.shared.find(DirectOrders, { where: withdrawn }).filter((each) => holdsUnwanted(records, each))
      const first = { ...where, id: idle.map(({ id }) => id) }
      const orders = findInTurn(records.shared, DirectOrders, [...(idle.length ? [first] : []), where], {
        order: ['answered', '-id'],
        ...page,
      })
      // Those on top come once more in their own place.
      return rows([...new Map(orders.map((order) => [order.id, order])).values()].map((order) => sellerRow(records, order)))
    },
  ),

  '/api/custom/confirm_scm_order': writing(
    'sales.write',
    ({ status }) => `${answerWord(status)}直采订单`,
    { id: id('直采订单'), status: agreeOrRefuse },
    ({ id, status }, { records, about }) => {
      const order = records.shared.first(DirectOrders, { id, seller: records.company! }) ?? refuse('直采订单不存在，可能已被客户删除')
      if (order.answered) refuse('这张订单已经处理过')
      records.shared.change(DirectOrders, id, { status, answered: 1 })
      // Either side may have written its document before this.
      coverSales(records, order.customer_id)
      coverArrivals(records.of(order.buyer), order.suppliers_id)
      about(order.order_sn)
      return done(`已${answerWord(status)}`)
    },
  ),
}
