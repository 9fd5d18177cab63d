// An order as each side sees it. Neither learns of the other's own documents.
import { ANSWER, BILLING, BUYING, type ScmOrder, type ScmRequest, UNANSWERED } from '@/contract/direct-purchasing'
import { addNumbers, lineAmount, plainNumber, yuan } from '@/contract/money'
import { DIRECT_STATE } from '@/contract/suppliers'
import { GoodsItems, Variants } from '../books/tables/goods'
import { Customers, Suppliers } from '../books/tables/parties'
import { StockRows, Warehouses } from '../books/tables/stock'
import { revisionOf } from '../core/revisions'
import { Companies } from '../core/session'
import { among, type Records } from '../core/store'
import { allUnits, stockOf } from '../goods/rows'
import { SalesOrders } from '../sales-orders/tables'
import { answerWord } from './answer'
import { awaitedBy } from './arrivals'
import { hasShipped, holdsUnwanted, isUnderWay, leftOf, ratioOf, restOf } from './covering'
import { type DirectLine, type DirectOrder, DirectOrders, DirectParts } from './tables'

const lineRow = ({ amount, unit_ratio: _, ...line }: DirectLine) => ({ ...line, total_price: yuan(amount) })

const head = (order: DirectOrder) => ({
  id: order.id,
  order_sn: order.order_sn,
  add_time: order.add_time,
  supplier_id: order.buyer,
  suppliers_id: order.suppliers_id,
  purchase_note: order.purchase_note,
  total_price: yuan(order.amount),
  withdrawn: order.withdrawn,
  revision: revisionOf(DirectOrders, order),
})

function buying(records: Records, order: DirectOrder) {
  if (order.purchase_id) return BUYING.received
  if (!hasShipped(records, order)) return BUYING.unshipped
  return order.lines.every(({ goods_name }) => records.count(GoodsItems, { is_delete: 0, goods_name })) ? BUYING.shipped : BUYING.goodsLack
}

/** Once the seller has answered, it stays as it is. */
export const whyClosed = ({ answered, status }: DirectOrder, step = '修改') =>
  answered ? `供货商已经${answerWord(status)}，订单不能${step}` : ''

function buyerRow(records: Records, order: DirectOrder, awaited: ReturnType<typeof awaitedBy>): ScmOrder {
  const theirs = records.of(order.seller)
  const supplier = records.get(Suppliers, order.suppliers_id)
  // Prices and stock are read as long as the seller agrees to it.
  const isOpen = supplier?.is_scm === DIRECT_STATE.agreed
  const under_way = isUnderWay(records, order)
  const is_open = buying(records, order)
  return {
    ...head(order),
    status: order.status,
    is_open,
    closed: whyClosed(order),
    may_withdraw: order.status === ANSWER.agreed && (!under_way || restOf(records, order).some(Boolean)),
    under_way,
    ...(is_open === BUYING.shipped || is_open === BUYING.goodsLack ? awaited(order) : { purchase_sn: '', lacks_purchase: false }),
    suppliers_name: supplier?.suppliers_name ?? '',
    all_total_price: yuan(order.amount),
    goods_list: order.lines.map((line) => {
      const goods = isOpen && theirs.get(GoodsItems, line.goods_id)
      const unit_list = goods ? allUnits(goods, theirs.get(Variants, line.goods_attr)) : []
      return { ...lineRow(line), unit_list, goods_number: isOpen ? stockOf({ records: theirs }, { goods_attr: line.goods_attr }) : 0 }
    }),
  }
}

export function buyerRows(records: Records, orders: DirectOrder[]): ScmOrder[] {
  const awaited = awaitedBy(records)
  return orders.map((order) => buyerRow(records, order, awaited))
}

const whereLies = (records: Records, goods_attr: number) =>
  records
    .find(Warehouses, { where: { w_id: among(StockRows, 'wid', { goods_attr, goods_number: { above: 0 } }) }, order: ['id'] })
    .map(({ w_name }) => w_name)
    .join('、')

/** Yuan for a base unit, with as many decimals as make the same amount of all that is billed. */
function priceOfOne({ number, shop_price, amount }: DirectLine, ratio: number) {
  const price = Number(shop_price) / ratio
  return plainNumber(
    [2, 3, 4, 5].map((decimals) => price.toFixed(decimals)).find((text) => lineAmount(number * ratio, text) === amount) ?? price,
  )
}

/** What is left to bill as the sales form wants it, which counts in base units, where that is not what the line says; and why. */
function toBill(records: Records, order: DirectOrder) {
  const left = order.status === ANSWER.agreed && !order.sales_id ? leftOf(records, 'sale', order) : []
  const parts = left.length ? records.shared.find(DirectParts, { where: { order_id: order.id, road: 'sale' } }) : []
  return order.lines.map((line, at) => {
    const rest = left[at]
    if (rest === undefined || !line.number) return ''
    // A sale that names no order may have been meant for something else: the seller can tell by its number.
    const documents = parts.filter((part) => part.line === at).map(({ document_id }) => document_id)
    const sales = records.find(SalesOrders, { where: { id: documents }, order: ['id'] })
    const by = `（${sales.map(({ order_sn }) => order_sn).join('、')}）`
    if (rest <= 0) return `已开单${by}`
    const ratio = ratioOf(records, order, line)
    const inPieces = (quantity: number) => `${plainNumber(quantity)}${records.get(GoodsItems, line.goods_id)?.unit ?? line.unit}`
    const billed = addNumbers(line.number * ratio, -rest)
    return [
      billed > 0 && `已开 ${inPieces(billed)}${by}`,
      (billed > 0 || ratio !== 1) && `开单按 ${inPieces(rest)}`,
      ratio !== 1 && !!Number(line.shop_price) && `单价 ¥${priceOfOne(line, ratio)}`,
    ]
      .filter(Boolean)
      .join('，')
  })
}

export function sellerRow(records: Records, order: DirectOrder): ScmRequest {
  const billing = toBill(records, order)
  return {
    ...head(order),
    status: order.status === ANSWER.waits ? UNANSWERED : order.status,
    is_open: order.status !== ANSWER.agreed ? BILLING.none : order.sales_id ? BILLING.billed : BILLING.due,
    scm_order_id: order.withdrawn && !holdsUnwanted(records, order) ? 0 : order.sales_id,
    // The buyer's own name may be that of another customer.
    users: { suppliers_name: records.get(Customers, order.customer_id)?.name ?? records.shared.need(Companies, order.buyer).supplier_name },
    all_goods: order.lines.map((line, at) => ({ ...lineRow(line), w_name: whereLies(records, line.goods_attr), billing: billing[at]! })),
  }
}
