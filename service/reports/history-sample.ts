// The months before the last weeks, back into last year. What each of them bought it sold, and all is paid: stock and debts stay.
import { BEARER } from '@/contract/expenses'
import { yuan } from '@/contract/money'
import { ARRIVES, PURCHASE_PAY } from '@/contract/purchasing'
import { writeList } from '@/contract/underscore-list'
import { GoodsItems, Variants } from '../books/tables/goods'
import { PayAccounts } from '../books/tables/money'
import { Customers } from '../books/tables/parties'
import { StockRows, Warehouses } from '../books/tables/stock'
import { clock } from '../core/clock'
import type { Sample } from '../core/sample'
import { ShippingPoints } from '../delivery/tables'
import { Agents, ExpenseCategories } from '../finance/tables'
import { passOrder, receiveOrder, shipOrder } from '../sales-orders/road'
import { Departments } from '../staff/tables'

export const needs = ['customers', 'delivery', 'finance', 'goods', 'suppliers', 'warehouses']

const MONTHS = 14
const BANK = '农业银行 尾号6620'
const BASKETS = [
  ['丝苗米', '糯米', '高筋面粉'],
  ['一级大豆油', '玉米胚芽油'],
  ['柠檬红茶', '椰子汁'],
]
const CUSTOMERS = ['家家乐生活超市', '川香阁火锅', '布吉鲜生超市', '湾区物流园食堂', '新一佳平价超市']
const SALESMEN = ['陈晓安', '李想', '王海燕', '赵志强']

export function make(sample: Sample) {
  const { records } = sample
  const [finance, keeper] = [sample.as('刘芳'), sample.as('孙建国')]
  const wid = sample.one(Warehouses, { ismain: 1 }).w_id
  const { shipping_id } = sample.one(ShippingPoints)
  const rent = sample.one(ExpenseCategories, { cate_name: '房租' }).id
  const [year = 0, month = 0] = clock.today().split('-').map(Number)

  for (let ago = MONTHS; ago > 0; ago--) {
    const on = <R>(day: number, work: () => R) => clock.at(Date.UTC(year, month - 1 - ago, day, 2, ago * 3), work)
    const basket = BASKETS[ago % BASKETS.length]!.map((goods_name, at, all) => {
      const goods = sample.one(GoodsItems, { goods_name })
      const { goods_attr_id, attr_value, in_price, shop_price } = sample.one(Variants, { goods_id: goods.goods_id })
      const [cost, price] = [in_price || goods.in_price, shop_price || goods.shop_price]
      const fen = 2_600_000 - ago * 60_000 + ((ago * 7 + at) % 5) * 150_000
      return { ...goods, goods_attr_id, attr_value, cost: yuan(cost), price: yuan(price), number: Math.round(fen / all.length / price) }
    })

    const bought = basket.map((each) => [
      each.goods_id,
      each.goods_attr_id,
      each.number,
      100,
      each.attr_value,
      '',
      wid,
      '',
      each.cost,
      0,
      each.unit,
      1,
      '',
      '',
    ])
    const purchase = on(3, () =>
      sample.ask('/api/supplier_purchase/add_edit', {
        suppliers_id: basket[0]!.suppliers_id,
        goods_list: writeList(bought),
        order_type: ARRIVES.whenSaved,
        invoice_type: 3,
        pay_type: PURCHASE_PAY.atArrival,
        pay_way: '3',
        pay_account: BANK,
      }),
    )
    on(4, () => finance.ask('/api/finance/instorage_audit', { id: purchase.id, status: '1' }))

    const seller = sample.as(SALESMEN[ago % SALESMEN.length]!)
    const { customer_id, contacts, mobile_phone, address } = sample.one(Customers, { name: CUSTOMERS[ago % CUSTOMERS.length] })
    const sold = basket.map(({ goods_id, goods_attr_id, attr_value, number, price }) => {
      const row = sample.one(StockRows, { goods_attr: goods_attr_id, wid })
      return [goods_id, number, ago % 2 ? 100 : 98, goods_attr_id, attr_value, '', row.id, price, 0, 0]
    })
    on(10 + ago, () => {
      const { id } = seller.ask('/api/order/add', {
        goods_list: writeList(sold),
        customerid: customer_id,
        contacts,
        mobile_phone,
        address,
        shipping_id,
        cash_type: 1,
        cash_way: '3',
        pay_account: BANK,
        print_title: '永顺食品批发销售单',
        salesman_id: String(seller.account.user_id),
      })
      passOrder(finance, id)
      shipOrder(keeper, id, { invoice_no: '' })
      receiveOrder(seller, id)
    })

    on(26, () =>
      finance.ask('/api/finance/expenses_add', {
        add_time: clock.today(),
        depart_id: sample.one(Departments, { depart_name: '仓储部' }).id,
        agent: sample.one(Agents, { agent_name: '刘芳' }).agent_id,
        marke: '仓库租金',
        info_list: writeList([[rent, '房租', 1800, '']]),
        undertaker_type: BEARER.own,
        pay_type: '3',
        pay_id: records.first(PayAccounts, { pay_name: BANK })!.id,
      }),
    )
  }
}
