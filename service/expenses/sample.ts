// The costs of the last days, as the cashier entered them.
import { BEARER } from '@/contract/expenses'
import { writeList } from '@/contract/underscore-list'
import { PayAccounts } from '../books/tables/money'
import { Customers, Suppliers } from '../books/tables/parties'
import { clock } from '../core/clock'
import type { Sample } from '../core/sample'
import { Agents, ExpenseCategories } from '../finance/tables'
import { Departments } from '../staff/tables'

export const needs = ['finance', 'sales-orders', 'suppliers']

type Line = [category: string, amount: number, note: string]

export function make(sample: Sample) {
  const cashier = sample.as('黄丽娟')
  function spend(days: number, depart_name: string, agent_name: string, marke: string, lines: Line[], more: object) {
    sample.daysAgo(days, 16, () =>
      cashier.ask('/api/finance/expenses_add', {
        add_time: clock.today(),
        depart_id: sample.one(Departments, { depart_name }).id,
        agent: sample.one(Agents, { agent_name }).agent_id,
        marke,
        info_list: writeList(lines.map((line) => [sample.one(ExpenseCategories, { cate_name: line[0] }).id, ...line])),
        undertaker_type: BEARER.own,
        ...more,
      }),
    )
  }
  const [petty, bank] = [{ pay_type: '4' }, { pay_type: '3', pay_id: sample.one(PayAccounts, { pay_name: '工商银行 尾号8801' }).id }]
  const customer = { undertaker_type: BEARER.customer, undertaker_id: sample.one(Customers, { name: '福满园酒楼' }).customer_id }
  const supplier = { undertaker_type: BEARER.supplier, undertaker_id: sample.one(Suppliers).suppliers_id }

  sample.daysAgo(7, 9, () => cashier.ask('/api/finance/petty_cash_add', { price: 3000 }))
  spend(6, '仓储部', '刘芳', '冷库上月电费', [['水电费', 1286.4, '']], bank)
  spend(4, '财务部', '黄丽娟', '', [['办公用品', 158, '三联单打印纸']], petty)
  spend(3, '采购部', '何文斌', '代供货商垫付卸货费', [['装卸费', 120, '大米 6 吨']], { ...petty, ...supplier })
  spend(2, '销售部', '陈晓安', '加急送货，客户承担', [['运费', 85, '']], { pay_type: '0', ...customer })
  const trip: Line[] = [
    ['油费', 420, '厢货加油'],
    ['差旅费', 63.5, '过路费'],
  ]
  spend(1, '仓储部', '陈晓安', '东莞送货', trip, petty)
}
