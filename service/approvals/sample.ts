// Requests of the last weeks, of every kind and in every state. `admin` has some in each list.
import { DRAFT, paidFromText, REQUEST_KIND, REQUEST_PAY, REQUEST_STEP, VEHICLE_COSTS } from '@/contract/approvals'
import { ACCOUNT_TYPE } from '@/contract/finance'
import { ORDER_STATE } from '@/contract/sales-orders'
import { writeList } from '@/contract/underscore-list'
import { PayAccounts } from '../books/tables/money'
import { CompanyCars } from '../cars/tables'
import { clock } from '../core/clock'
import type { Sample } from '../core/sample'
import { goodsPicture } from '../core/static-pictures'
import { Agents, ExpenseCategories } from '../finance/tables'
import { PurchaseOrders } from '../purchasing/tables'
import { SalesOrders } from '../sales-orders/tables'
import { DutyLogs } from '../staff/tables'
import furnishing from './furnishing'
import { purchasesToPay } from './orders'
import { attachFile } from './outside'

// Payments and returns come first: a request asks for what is still open after them.
export const needs = ['cars', 'finance', 'payments', 'purchase-returns', 'sales-orders', 'staff/duties', 'suppliers']

const inDays = (days: number, time = '') => `${clock.inDays(days)} ${time}`.trim()

export function make(sample: Sample) {
  sample.furnish(furnishing)
  const idOf = (name: string) => sample.as(name).account.user_id
  const category = (cate_name: string) => sample.one(ExpenseCategories, { cate_name }).id
  const costs = (lines: [string, number][]) => writeList(lines.map(([name, money]) => [category(name), money]))

  /** `people` is the applicant, then the approvers: "+" has passed it, "-" has refused it with the words after it, "@" gets a copy. */
  function file(days: number, people: string, general_type: number, reson: string, fields: object) {
    const [applicant, ...others] = people.split(' ')
    const named = others.map((each) => /^(@?)([^+-]+)([+-]?)(.*)$/.exec(each)!)
    const ids = (copy: string) => named.filter((each) => each[1] === copy).map((each) => idOf(each[2]!))
    const sent = { general_type, reson, audit_id: ids(''), read_id: ids('@'), ...fields }
    const { id } = sample.daysAgo(days, 8.2 + general_type / 7, () => sample.as(applicant!).ask('/api/notice/apply_add', sent))
    named.forEach(([, , name, decision, audit_ps], at) => {
      const step = decision === '+' ? REQUEST_STEP.pass : REQUEST_STEP.refuse
      if (decision) sample.daysAgo(days, 11 + at * 1.3, () => sample.as(name!).ask('/api/notice/apply_edit', { id, ...step, audit_ps }))
    })
    return id
  }

  function pay(days: number, id: number) {
    const { ask } = sample.as('黄丽娟')
    const { pay_money } = ask('/api/notice/apply_info', { id }).extend_info.pay_log[0]!
    const pay_name = paidFromText(sample.one(PayAccounts, { pay_type: ACCOUNT_TYPE.bank }))
    const agent = sample.one(Agents, { agent_name: '黄丽娟' }).agent_id
    sample.daysAgo(days, 16, () =>
      ask('/api/notice/confirm_pay_save', { id, pay_time: clock.now(), pay_type: REQUEST_PAY.bank, pay_name, agent, pay_money }),
    )
  }

  const leave = (qj_type: string, from: number, day: number) => ({
    qj_type,
    day,
    start_time: inDays(from, '08:30:00'),
    end_time: inDays(from + Math.ceil(day) - 1, day % 1 ? '12:00:00' : '18:00:00'),
  })
  const spent = (days: number, ...lines: [string, number][]) => ({ bx_type: costs(lines), apply_time: inDays(-days, '12:30:00') })
  const trip = (star_mileage: number, end_mileage: number, refueling: number, amounts: number[]) => ({
    extend_info: {
      car_id: sample.one(CompanyCars).id,
      star_mileage,
      end_mileage,
      refueling,
      invoicing_type: '1',
      maintenance_time: amounts[2] ? inDays(-9) : '',
      bx_type: costs(VEHICLE_COSTS.map((name, at) => [name, amounts[at] ?? 0])),
    },
  })
  const purchase = () => {
    const owed = sample.records.find(PurchaseOrders, { where: { open: { above: 0 } }, order: ['id'] })
    const { id, suppliers_id } = owed.find((order) => purchasesToPay(sample.records, order.suppliers_id).some(({ id }) => id === order.id))!
    const account = sample.ask('/api/suppliers/account_list', { suppliers_id })[0]?.account_number
    return { suppliers_id, account, qk_type: { reason: goodsMoney, orders: [id] } }
  }
  const goodsMoney = sample.ask('/api/finance/expenses_cate_add', { cate_name: '货款' })
  const sale = sample.records.first(SalesOrders, { order_status: ORDER_STATE.done }, ['order_amount'])!
  const kinds = REQUEST_KIND

  const fares = { ...spent(14, ['差旅费', 386.5], ['招待费', 260]), image: [...'票餐'].map(goodsPicture) }
  pay(11, file(12, '李想 陈晓安+ admin+同意 @刘芳', kinds.expenses, '去东莞拜访两家连锁便利店', fares))
  pay(8, file(9, '郑大勇 孙建国+ admin+', kinds.vehicle, '本周送货加油，五万公里保养', trip(47650, 48210, 62, [468, 0, 680])))
  file(8, '王海燕 陈晓安-年底走不开，改到元旦后', kinds.leave, '回老家', leave('nj', -3, 5))
  file(7, 'admin 刘芳+', kinds.general, '与第三中学食堂续签供货合同', { ty_type: '用章' })
  const withdrawn = file(6, 'admin 刘芳', kinds.expenses, '打印纸和送货单', spent(6, ['办公用品', 158]))
  sample.ask('/api/notice/apply_edit', { id: withdrawn, ...REQUEST_STEP.withdraw })
  const cancelled = file(5, '赵志强 admin+', kinds.expenses, '客户自提，叫车的单重复报了', spent(5, ['运费', 90]))
  sample.ask('/api/notice/apply_edit', { id: cancelled, ...REQUEST_STEP.cancel })
  file(4, '吴磊 孙建国+ @admin', kinds.overtime, '到货两车大米，卸货入库', {
    extend_info: { work_time: inDays(-5), work_type: 3, work_start_time: '18:30', work_end_time: '21:00', work_time_total: 2.5 },
  })
  file(3, '何文斌 刘芳+已对账 admin+', kinds.purchasePayment, '账期已到，厂家催款', purchase())
  file(2, '赵志强 陈晓安+ admin+回来凭票冲账', kinds.advance, '下周去成都参加糖酒会', {
    bx_type: costs([['差旅费', 3000]]),
    apply_time: inDays(-2),
    extend_info: { borrowinger: idOf('赵志强') },
  })
  file(2, '陈晓安 刘芳 admin', kinds.salesPayment, '客户周年庆，这一单由我们赞助', {
    customer_id: sale.customer_id,
    account: '6217007200031458826',
    invoice_type: '1',
    qk_type: { reason: category('招待费'), orders: [sale.id] },
  })
  file(1, '李想 陈晓安 @admin', kinds.report, '元旦前把城东的欠款收齐', {
    extend_info: {
      report_type: 2,
      now_report: '拜访客户26家，新开2家便利店',
      future_report: '跟进学校食堂下学期的粮油招标',
      duty_id: sample.one(DutyLogs, { user_id: idOf('李想') }).id,
    },
  })
  const quote = file(1, '孙建国 admin @刘芳', kinds.general, '冷库货架不够用，报价见附件', { ty_type: '设备采购' })
  attachFile(sample, quote, { name: '货架报价.txt', content: Buffer.from('重型货架 6 组，每组 860 元，含安装，合计 5160 元。\n') })
  file(1, '何文斌 刘芳+ admin', kinds.purchasePayment, '付清这一单，厂家才发下一批', purchase())
  file(1, 'admin 刘芳', kinds.expenses, '请金穗粮油的业务经理吃饭', spent(2, ['招待费', 420]))
  file(0, 'admin 陈晓安', kinds.leave, '体检', { ...leave('tx', 9, 0.5), status: DRAFT })
  file(0, '周敏 陈晓安+ admin', kinds.leave, '孩子发烧，带去医院', leave('sj', 1, 1))
  file(0, '郑大勇 admin', kinds.vehicle, '送宝安、龙华两条线', trip(48210, 48620, 45, [342]))
}
