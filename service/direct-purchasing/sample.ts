// The company buys rice and oil from 金穗 and sells to a neighbour. Applications and orders stand in every state.
import { writeScmLines } from '@/contract/direct-purchasing'
import { ARRIVES } from '@/contract/purchasing'
import { CASH_TYPE } from '@/contract/sales-orders'
import { writeList } from '@/contract/underscore-list'
import { GoodsItems } from '../books/tables/goods'
import { Suppliers } from '../books/tables/parties'
import type { Sample } from '../core/sample'
import { Accounts, Companies } from '../core/session'
import { openCompany } from '../sign-in/companies'
import { ShopConfigs } from '../storefront/tables'
import { DirectApplications, DirectOrders } from './tables'

export const needs = ['goods/offers', 'suppliers', 'purchasing', 'sales-orders']

type Said = '1' | '-1' | ''

const REACHED: Record<string, { contact: string; address: string }> = {
  湾区调味品总汇: { contact: '陈伟雄', address: '深圳市罗湖区笋岗东路1002号' },
  鹏城冻品商行: { contact: '卢海生', address: '深圳市龙岗区平湖冷链市场C区8号' },
}

/** The buyer applies and the seller answers; gives the buyer's record of the seller. */
function apply(buyer: Sample, seller: Sample, days: number, status: Said) {
  const { shared } = buyer.records
  const suppliers_name = shared.need(Companies, seller.company).supplier_name
  const phone = seller.one(Accounts).mobile_phone
  return buyer.daysAgo(days, 10, () => {
    const { suppliers_id } =
      buyer.records.first(Suppliers, { suppliers_name }) ??
      buyer.ask('/api/suppliers/add_edit', { suppliers_name, phone, ...REACHED[suppliers_name] })
    buyer.ask('/api/suppliers/add_scm', { suppliers_id, to_supplier_id: seller.company })
    if (status) seller.ask('/api/custom/confirm_scm', { id: shared.first(DirectApplications)!.id, status })
    return suppliers_id
  })
}

/** How far an order has come. */
const STEPS = ['waits', 'refused', 'agreed', 'billed', 'shipped', 'received'] as const
type Order = [days: number, step: (typeof STEPS)[number], goods: Record<string, number>, note?: string]

const BOUGHT: Order[] = [
  [21, 'received', { 泰国茉莉香米: 20, 玉米胚芽油: 12 }, '月初补货'],
  [14, 'refused', { 五常稻花香米: 400 }, '食堂大单，能否本周到货'],
  [5, 'shipped', { 金穗长粒糯米: 15 }, '新品试销'],
  [3, 'shipped', { 龙须挂面: 30, 饺子粉: 10 }],
  [1, 'agreed', { 丝苗米: 25 }, '上午十点前送到'],
  [0, 'waits', { 五常稻花香米: 30, 玉米胚芽油: 24, 龙须挂面: 40 }, '周二随车带来'],
]
const SOLD: Order[] = [
  [12, 'shipped', { 抽取式面巾纸: 2 }],
  [8, 'refused', { 纯牛奶: 300 }, '要最新日期的'],
  [2, 'agreed', { 洗洁精: 6, 加厚垃圾袋: 10 }, '自提'],
  [0, 'waits', { 柠檬红茶: 10, 椰子汁: 6, 速溶咖啡: 4 }, '员工福利，周五前要'],
]

const stockRow = ({ ask }: Sample, goods_name: string) =>
  ask('/api/order/search_swg_goods', { goods_name, page: 1 }).find((row) => row.goods_name === goods_name)!

function trade(buyer: Sample, seller: Sample, suppliers_id: number, [, step, goods, purchase_note]: Order) {
  const reached = (wanted: Order[1]) => STEPS.indexOf(step) >= STEPS.indexOf(wanted)
  const lines = Object.entries(goods).map(([name, number]) => {
    const row = stockRow(seller, name)
    return { ...row, number, goods_attr_value: row.attr_value }
  })
  const { id } = buyer.ask('/api/suppliers/insert_scm_order', { suppliers_id, purchase_note, goods_list: writeScmLines(lines) })
  if (reached('refused')) seller.ask('/api/custom/confirm_scm_order', { id, status: reached('agreed') ? '1' : '-1' })
  if (!reached('billed')) return

  const sale = seller.ask('/api/order/add', {
    goods_list: writeList(lines.map((line) => [line.gid, line.number, 100, line.goods_attr, '', '', line.id, line.shop_price, 0, 0])),
    customerid: buyer.records.shared.need(DirectOrders, id).customer_id,
    cash_type: CASH_TYPE.owed,
    no_audit: 1,
  })
  if (reached('shipped')) seller.ask('/api/order/send_order', { id: sale.id })
  if (!reached('received')) return

  const bought = lines.map(({ goods_name, number, shop_price }) => {
    const { gid, goods_attr, wid, unit } = stockRow(buyer, goods_name)
    return [gid, goods_attr, number, 100, '', '', wid, '', shop_price, 0, unit, 1, '', shop_price]
  })
  buyer.ask('/api/supplier_purchase/add_edit', { suppliers_id, goods_list: writeList(bought), is_add: '1', order_type: ARRIVES.whenSaved })
}

export function make(sample: Sample) {
  sample.daysAgo(120, 10, () => openCompany(sample.service.store, '鹏城冻品商行', { user_name: '鹏城冻品', mobile_phone: '13600136003' }))
  const [grain, spices, frozen] = [sample.as('金穗粮油'), sample.as('湾区调味品'), sample.as('鹏城冻品')]
  frozen.records.change(ShopConfigs, frozen.one(ShopConfigs).id, { service_phone: '13600136089' })
  // Goods that the company's own catalogue does not know.
  grain.records.change(GoodsItems, grain.one(GoodsItems, { goods_name: '糯米' }).goods_id, { goods_name: '金穗长粒糯米' })

  const fromGrain = apply(sample, grain, 60, '1')
  apply(sample, frozen, 40, '-1')
  apply(sample, spices, 2, '')
  apply(grain, sample, 45, '-1')
  const fromUs = apply(spices, sample, 30, '1')
  apply(frozen, sample, 1, '')

  for (const order of BOUGHT) sample.daysAgo(order[0], 9, () => trade(sample, grain, fromGrain, order))
  for (const order of SOLD) sample.daysAgo(order[0], 11, () => trade(spices, sample, fromUs, order))
}
