// For tests of whatever follows a purchase: `const { buy, suppliers_id } = buying(service)`. End them with `checkBooks(service)`.
import { ARRIVES } from '@/contract/purchasing'
import { dateText } from '@/contract/time'
import { Suppliers } from '../books/tables/parties'
import { Warehouses } from '../books/tables/stock'
import type { Service } from '../core/service'
import { owner } from '../testing/people'
import { linesOf } from './lines'

/** New goods "账本甲" without stock (a piece is "个", twelve are a "箱"), a supplier of the sample, and the owner who buys from it. */
export function buying(service: Service) {
  const { ask, records } = owner(service)
  const goods_name = '账本甲'
  const { goods_id } = ask<{ goods_id: number }>('/api/goods/add_edit_goods', {
    goods_name,
    unit: '个',
    shop_price: '20',
    in_price: '10',
    is_on_sale: 1,
  }).data
  ask('/api/goods/set_ratio', { goods_id, ratio: '箱_12_240' })
  const stockRows = () => ask('/api/order/search_swg_goods', { goods_name, page: 1 }).data
  const { id: stock_id, goods_attr, wid } = stockRows()[0]!
  const { suppliers_id } = records.find(Suppliers, { order: ['id'] }).find(({ is_scm }) => !is_scm)!
  const branch = records.first(Warehouses, { ismain: 0 }, ['id'])!.w_id

  /** So many pieces at that price, for the main warehouse. */
  const line = (number: number | string = 20, price: number | string = 10) =>
    `${goods_id}_${goods_attr}_${number}_100___${wid}_P1_${price}_0_个_1__10`

  /** Sends an order as the form does, on credit. The same request twice in a row is one order. */
  const purchase = (goods_list: string, more: object = {}) =>
    ask('/api/supplier_purchase/add_edit', {
      suppliers_id,
      goods_list,
      shipping_fee: '0',
      purchase_note: '',
      arrears_price: '',
      is_add: '1',
      purchase_id: '',
      order_type: ARRIVES.later,
      tax_rate: 0,
      add_time: '',
      print_title: '',
      lot_number: '',
      contract: '',
      pay_period: dateText(),
      bill_marke: '',
      pay_type: 2,
      pay_way: '',
      pay_account: '',
      is_plan: '0',
      scm_order_id: '',
      buyer_id: '',
      invoice_type: 3,
      contract_sn: '',
      ...more,
    })

  let bought = 0
  /** An order that has arrived: by default 20 pieces in stock, and 200 yuan more owed. Each call buys anew. */
  function buy(goods_list = line(), more: object = {}) {
    const { status, msg, data } = purchase(goods_list, { order_type: ARRIVES.whenSaved, print_title: `第${++bought}批`, ...more })
    if (status < 0) throw new Error(msg)
    const line_ids = linesOf(records, data.id).map(({ id }) => id)
    return { ...data, line_ids, line_id: line_ids[0]! }
  }

  /** The goods' row in a warehouse as the stock search shows it, and the yuan owed to the supplier. */
  const stock = (warehouse = wid) => stockRows().find((row) => row.wid === warehouse)
  const payable = () => records.need(Suppliers, suppliers_id).arrears / 100

  return { ask, records, goods_name, goods_id, goods_attr, stock_id, wid, branch, suppliers_id, line, purchase, buy, stock, payable }
}
