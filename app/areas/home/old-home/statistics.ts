import type { WorkbenchFigure, WorkbenchRecord } from '@/contract/home'

type Figure = string | number | undefined

/** A tile with two figures, each with a one-character label and a page of its own. */
export interface StatisticTile {
  name: string
  icon_up: string
  number_up: Figure
  up_url: string
  icon_down: string
  number_down: Figure
  down_url: string
}

const ONLINE = '/pages7-business/business_management/online_order/online_order'
const OFFLINE = '/pages7-business/business_management/offline_order/offline_order'
const BROWSED = '/pages7-business/business_management/browse_records/browse_records'
const CUSTOMERS = '/pages7-business/business_management/customer_management/customer_management'
const YEARS = '/pages17-years-report'
const RANKS = '/pages20-report-customer'

/** The tiles of the old home; before the first record has come they show 0 or nothing. */
export function statistics(record?: WorkbenchRecord): StatisticTile[] {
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
  const of = (figure: WorkbenchFigure): Figure => (record ? (record[figure] ?? '***') : 0)
  const link = (name: string, url: string) => tile(name, ['', '***'], ['', '***'], url)
  const cash = `${YEARS}/years-cash-report/years-cash-report`
  const bought = `${YEARS}/years-report/years-report`

  return [
    tile('线上订单', ['额', of('money')], ['单', of('total_num')], ONLINE),
    tile('今日浏览', ['览', of('scan_num')], ['转', of('p_customer_num')], BROWSED),
    tile('线下订单', ['额', of('offline_money')], ['单', of('offline_total_num')], OFFLINE),
    tile(
      '月单客数',
      ['客', of('customer_active_total')],
      ['单', of('y_order_num')],
      `${RANKS}/customer-month-total-online/customer-month-total-online`,
    ),
    tile('客户总数', ['客', of('customer_total')], ['', ''], CUSTOMERS, ''),
    tile(
      '本月售购',
      ['售', of('y_money')],
      ['购', of('y_purchase_money')],
      `${bought}?month_isShow=true`,
      `${bought}?month_purchase_isShow=true`,
    ),
    tile(
      '本月回款',
      ['数', record && of('y_cash_money')],
      ['率', ''],
      record?.customer_arrears_money ? `${cash}?customer_arrears_money=${record.customer_arrears_money}` : cash,
    ),
    tile('本月费用', ['数', record && of('y_expenses_money')], ['率', ''], `${YEARS}/years-expenses-report/years-expenses-report`),
    tile(
      '应收款',
      ['总', of('customer_arrears_money')],
      ['增', of('customer_arrears_money_add')],
      `${YEARS}/customer-arrears-list/customer-arrears-list`,
    ),
    tile(
      '应付款',
      ['总', of('suppliers_arrears_money')],
      ['增', of('suppliers_arrears_money_add')],
      `${YEARS}/suppliers-arrears-list/suppliers-arrears-list`,
    ),
    tile('现有库存', ['数', of('goods_w_total')], ['额', of('goods_total_price')], `${YEARS}/years_in_out_report/years_in_out_report`),
    link('明星商品', `${RANKS}/star-goods/star-goods`),
    link('落后商品', `${RANKS}/low-goods/low-goods`),
    link('明星业务', `${RANKS}/star-saleman/star-saleman`),
    link('落后业务', `${RANKS}/low-saleman/low-saleman`),
  ]
}
