/*
 * Turns the workbench record into the tiles of the old home, in the order they are listed. Each
 * tile is built by `tile`, which takes its figures from `of`, or by `link` when it just leads to a
 * page. Nothing is kept between calls, so a new record needs a new call.
 */
import { paths as customersPaths } from '@/app/areas/customers/paths'
import { paths as onlineOrdersPaths } from '@/app/areas/online-orders/paths'
import { paths as reportsPaths } from '@/app/areas/reports/paths'
import { paths as salesOrdersPaths } from '@/app/areas/sales-orders/paths'
import type { WorkbenchFigure, WorkbenchRecord } from '@/contract/home'

type Figure = string | number | undefined

/** A tile with two figures, each with a one-character label and a page of its own. */
export interface StatisticTile {
  name: string
  /**
   * A label in spite of its name; empty for tiles that are mere links.
   */
  icon_up: string
  number_up: Figure
  up_url: string
  icon_down: string
  number_down: Figure
  /**
   * Empty when the lower half has no page, as for 客户总数.
   */
  down_url: string
}

/** The tiles of the old home; before the first record has come they show no figure. */
export function statistics(record?: WorkbenchRecord): StatisticTile[] {
  // Without `down_url` both halves lead to the same page. An empty string is kept, since the
  // default replaces undefined alone.
  const tile = (
    name: string,
    up: [label: string, figure: Figure],
    down: [label: string, figure: Figure],
    up_url: string,
    down_url = up_url,
  ) => ({
    name,
    icon_up: up[0],
    number_up: up[1],
    up_url,
    icon_down: down[0],
    number_down: down[1],
    down_url,
  })
  // Undefined without a record, '***' for a field that is null or lacking; 0 and empty text pass
  // unchanged.
  const of = (figure: WorkbenchFigure): Figure => record && (record[figure] ?? '***')
  const link = (name: string, url: string) => tile(name, ['', '***'], ['', '***'], url)
  const cash = reportsPaths.receipts
  const bought = reportsPaths.year

  // 本月回款 hands the arrears on to its page: '37.5' gives `?customer_arrears_money=37.5`. Without a
  // record, or with the number 0 or empty text, the plain path is used.
  return [
    tile('线上订单', ['额', of('money')], ['单', of('total_num')], onlineOrdersPaths.list),
    tile('今日浏览', ['览', of('scan_num')], ['转', of('p_customer_num')], customersPaths.browsed),
    tile('线下订单', ['额', of('offline_money')], ['单', of('offline_total_num')], salesOrdersPaths.list),
    tile('月单客数', ['客', of('customer_active_total')], ['单', of('y_order_num')], reportsPaths.onlineCustomers),
    tile('客户总数', ['客', of('customer_total')], ['', ''], customersPaths.list, ''),
    tile(
      '本月售购',
      ['售', of('y_money')],
      ['购', of('y_purchase_money')],
      `${bought}?month_isShow=true`,
      `${bought}?month_purchase_isShow=true`,
    ),
    tile(
      '本月回款',
      ['数', of('y_cash_money')],
      ['率', ''],
      record?.customer_arrears_money ? `${cash}?customer_arrears_money=${record.customer_arrears_money}` : cash,
    ),
    tile('本月费用', ['数', of('y_expenses_money')], ['率', ''], reportsPaths.expenses),
    tile('应收款', ['总', of('customer_arrears_money')], ['增', of('customer_arrears_money_add')], reportsPaths.customerArrears),
    tile('应付款', ['总', of('suppliers_arrears_money')], ['增', of('suppliers_arrears_money_add')], reportsPaths.supplierArrears),
    tile('现有库存', ['数', of('goods_w_total')], ['额', of('goods_total_price')], reportsPaths.stock),
    link('明星商品', reportsPaths.bestGoods),
    link('落后商品', reportsPaths.worstGoods),
    link('明星业务', reportsPaths.bestSalesmen),
    link('落后业务', reportsPaths.worstSalesmen),
  ]
}
