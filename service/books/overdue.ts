// What customers should have paid by now.
import { termDays } from '@/contract/credit'
import { clock } from '../core/clock'
import type { Records, Sql } from '../core/store'
import { dueDays } from './due-days'
import { type DocumentKey, settledKinds } from './settlement'
import { Customers } from './tables/parties'

interface Debt {
  id: number
  add_time: string
  party_id: number
  open: number
  pay_period: string
}

/**
 * A page of the debts whose last day has passed, the longest overdue first; with id 0 those of everybody. Debts on the same credit
 * term fall due in the order in which they were written, so of each term the oldest do.
 */
export function overdueDebts(records: Records, customer_id: number, types: readonly number[], page: { offset: number; limit: number }) {
  const [most, today, dueDay] = [page.offset + page.limit, clock.today(), dueDays(records, 'customer')]
  const terms = records
    .totals(Customers, { by: ['facility_time'] })
    .filter(({ facility_time }) => termDays(facility_time ?? '') !== undefined)

  const late = settledKinds('customer').flatMap(({ table, type }): (DocumentKey & Debt)[] => {
    if (!types.includes(type)) return []
    const agreed = 'pay_period' in table.columns ? `COALESCE(pay_period, '')` : `''`
    const first = (...where: Sql[]) =>
      records.select<Debt>({
        columns: `id, add_time, open, customer_id AS party_id, ${agreed} AS pay_period`,
        from: table.name,
        where: [['open > 0'], customer_id ? ['customer_id = ?', customer_id] : ['customer_id > 0'], ...where],
        order: `${agreed}, add_time, id`,
        limit: most,
      })
    // The "+" keeps SQLite from asking for the orders of each customer in turn: few of them are open.
    const onTerm = `+customer_id IN (SELECT id FROM ${Customers.name} WHERE company = ? AND facility_time = ?)`
    const debts = [
      first([`${agreed} > ''`]),
      ...terms.map(({ facility_time }) => first([`${agreed} = ''`], [onTerm, records.company!, facility_time])),
    ]
    return debts.flat().map((debt) => ({ ...debt, type, pay_period: dueDay(debt) }))
  })
  const when = ({ pay_period, add_time }: Debt) => `${pay_period} ${add_time}`
  return late
    .filter(({ pay_period }) => pay_period < today)
    .sort((one, other) => when(one).localeCompare(when(other)))
    .slice(page.offset, most)
}
