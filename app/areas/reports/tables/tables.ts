// The reports that are one table: what each asks for, and its columns.
import type { Facts } from '@/app/controls/card/facts'
import type { Column } from '@/app/controls/report/ReportTable.vue'
import type { Query } from '@/app/platform/page-stack'
import type { PathTo, RowOf } from '@/app/shell/request'
import { money } from '@/contract/money'
import type {
  CustomerTotalRow,
  GoodsRankRow,
  MonthCashRow,
  MonthExpenseRow,
  MonthSalesRow,
  MonthStockRow,
  SalesmanRankRow,
} from '@/contract/reports'

/**
 * The settings of one table report, with `T` as the row that the service answers. `from` and
 * `columns` both depend on `T`, so a path and columns that do not belong together are caught when
 * the table is written down.
 */
export interface Table<T> {
  title: string
  /** several are tabs, by their names */
  from: PathTo<T[]> | Record<string, PathTo<T[]>>
  /**
   * Their order is the order on screen, and `marks` refers to them by index from 0, so inserting
   * or moving a column can mean changing `marks` as well.
   */
  columns: Column<T>[]
  /** comes in pages of 20, and what it says while one is on its way */
  paged?: string
  /** the columns that `month_isShow` and `month_purchase_isShow` of the query shade, in the first tab */
  marks?: [number, number]
  /** under the table of the first tab: what the page that opened it has handed over */
  handed?: (query: Query) => Facts
  /** under the rows: what the figures are */
  about?: string
}
/**
 * Checks the settings against their own row type, then widens them to one common type, so that a
 * single component can take any of the tables. The checking happens only at this call; afterwards
 * the row type is no longer known.
 */
const table = <T>(settings: Table<T>) => settings as unknown as Table<Record<string, unknown>>

/**
 * Works in two steps: the first call fixes the format, the second names heading and field. `Field`
 * keeps the literal name instead of a plain string, which lets `table` compare it with the fields
 * of the row. So `amount('月销售额', 'month_money')` gives that heading and value with `as` set to
 * 'money'.
 */
const column =
  (as?: 'money' | 'number') =>
  <Field extends string>(heading: string, value: Field) => ({ heading, value, as })
/**
 * The array is filled in the order of the names; `text` leaves `as` undefined.
 */
const [text, amount, number] = [column(), column('money'), column('number')]

const month = text('月份', 'month')
/**
 * Shared by the year tables, whose `marks` [1, 2] mean sales and purchases here. A column put in
 * front of them would shift both.
 */
const monthSales = [month, amount('月销售额', 'month_money'), amount('月采购额', 'month_purchase_money')]
/**
 * Left out of `monthSales` and `customers`, because `lastYear` and `classicCustomers` show no
 * margin. The expenses table reads the same field `gross` under a different heading, so it does
 * not use this column.
 */
const margin = number('毛利率', 'gross')
// The debts that a list is opened for stand before names and phones: a small phone has no room for all.
const owed = (ahead: string) => [amount('欠款余额', 'arrears_price'), amount(ahead, 'ahead_price'), amount('本月新增', 'add_arrears_price')]
const customers = [text('客户名称', 'contacts'), number('总订单数', 'total_num'), amount('总金额', 'money')]
/**
 * The best and the worst goods show the same columns and differ in path, title and explanation.
 */
const goods = [
  text('商品名称', 'goods_name'),
  text('规格名称', 'goods_attr'),
  number('总数量', 'total_num'),
  amount('总金额', 'money'),
  margin,
]
const salesmen = [text('业务员', 'user_name'), amount('本年销售', 'money'), amount('本年回款', 'cash_price_all'), margin]

/**
 * The keys are the names that `pages.ts` hands to the table page. Where `from` has several paths,
 * their order matters, since `marks` and `handed` concern the first tab. For the arrears, `owed`
 * spreads into three columns after the name: index 1 is the balance in both lists, while the phone
 * is at 5 for customers and at 4 for suppliers, who have no contact column.
 */
export const TABLES = {
  year: table<MonthSalesRow>({
    title: '经营年报',
    from: { 今年: '/api/report/years_report', 去年: '/api/report/last_years_report' },
    columns: [...monthSales, margin],
    marks: [1, 2],
    about: '销售额和采购额已扣除退货',
  }),
  lastYear: table<MonthSalesRow>({ title: '去年经营年报', from: '/api/report/last_years_report', columns: monthSales, marks: [1, 2] }),
  stock: table<MonthStockRow>({
    title: '库存统计',
    from: '/api/report/years_in_out_report',
    columns: [
      month,
      number('入库总数', 'in_total'),
      number('出库总数', 'out_total'),
      number('库存增减', 'd_total'),
      amount('入库总金额', 'in_total_price'),
      amount('出库总金额', 'out_total_price'),
      amount('增减金额', 'd_total_price'),
    ],
    about: '金额按成本计算，不含仓库间调拨',
  }),
  receipts: table<MonthCashRow>({
    title: '回款年报',
    from: { 今年: '/api/report/years_cash_report', 去年: '/api/report/last_years_cash_report' },
    columns: [month, amount('回款额', 'month_money'), amount('新增应收额', 'cash_money_all'), number('回款率', 'cash_ratio')],
    // The total is not part of the rows but comes from the query of the page: 7654321.09 is shown
    // as ¥7,654,321.09.
    handed: ({ customer_arrears_money }) => ({ 总应收: money(customer_arrears_money) }),
    about: '回款率 = 回款额 ÷（回款额 + 月末应收）',
  }),
  payments: table<MonthCashRow>({
    title: '付款年报',
    from: { 今年: '/api/report/years_pay_report', 去年: '/api/report/last_years_pay_report' },
    columns: [month, amount('月额', 'month_money'), amount('应付总额', 'cash_money_all'), number('付款率', 'cash_ratio')],
    about: '付款率 = 当月付款 ÷（当月付款 + 月末应付）',
  }),
  expenses: table<MonthExpenseRow>({
    title: '费用年报',
    from: { 今年: '/api/report/years_expenses_report', 去年: '/api/report/last_years_expenses_report' },
    columns: [month, amount('月额', 'month_money'), number('费用比率', 'gross'), amount('月毛利额', 'gross_total')],
    about: '费用比率 = 当月费用 ÷ 当月销售额',
  }),

  customerArrears: table<RowOf<'/api/report/customer_arrears_list'>>({
    title: '客户欠款',
    from: '/api/report/customer_arrears_list',
    columns: [text('客户名称', 'name'), ...owed('已收未抵'), text('联系人', 'contacts'), text('手机号', 'mobile_phone')],
    paged: '正在加载中...',
    marks: [5, 1],
  }),
  supplierArrears: table<RowOf<'/api/report/suppliers_arrears_list'>>({
    title: '供货商欠款',
    from: '/api/report/suppliers_arrears_list',
    columns: [
      text('供商商名称', 'suppliers_name'),
      ...owed('预付'),
      text('手机号', 'phone'),
      amount('库存金额', 'stock_price'),
      amount('今年购额', 'add_arrears_price_y'),
    ],
    paged: '正在加载中...',
    marks: [4, 1],
  }),

  monthCustomers: table<CustomerTotalRow>({
    title: '本月往来客户',
    from: { 线上: '/api/report/customer_month_total_online', 线下: '/api/report/customer_month_total_offline' },
    columns: [...customers, margin],
    paged: '加载中...',
  }),
  yearCustomers: table<CustomerTotalRow>({
    title: '本年明星客户',
    from: { 线上: '/api/report/customer_years_total_online', 线下: '/api/report/customer_years_total_offline' },
    columns: [...customers, margin],
    paged: '加载中...',
  }),
  classicCustomers: table<CustomerTotalRow>({
    title: '当月客户销售汇总',
    from: {
      当月客户线上销售汇总: '/api/report/customer_month_total_online',
      当月客户线下销售汇总: '/api/report/customer_month_total_offline',
    },
    columns: customers,
    paged: '正在加载中...',
  }),

  bestGoods: table<GoodsRankRow>({ title: '明星商品', from: '/api/report/star_goods', columns: goods, about: '本年销售额最高的十种' }),
  worstGoods: table<GoodsRankRow>({
    title: '落后商品',
    from: '/api/report/low_goods',
    columns: goods,
    about: '本年卖过的商品中销售额最低的十种',
  }),
  bestSalesmen: table<SalesmanRankRow>({
    title: '明星业务',
    from: { 线下: '/api/report/star_saleman', 线上: '/api/report/star_saleman_line' },
    columns: salesmen,
    about: '线上订单计入客户的业务员',
  }),
  worstSalesmen: table<SalesmanRankRow>({
    title: '落后业务',
    from: '/api/report/low_saleman',
    columns: salesmen,
    about: '按本年线下销售额从低到高',
  }),
}
/**
 * Derived from the object, so a new table needs no second entry here, but it still needs a path in
 * `pages.ts` to be reachable.
 */
export type TableName = keyof typeof TABLES
