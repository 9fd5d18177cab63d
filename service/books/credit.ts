import { creditLimit, termDays } from '@/contract/credit'
import type { Customer } from './tables/parties'
import { Refusal } from '../core/fields'

type Credit = Partial<Pick<Customer, 'facility' | 'facility_time'>>

/** Credit that nobody can read would count as none, and the debt would never fall due. What a form leaves as it was may stay. */
export function refuseUnclearCredit({ facility, facility_time }: Credit, stored: Credit = {}) {
  const check = (row: string, typed = '', before: string | undefined, value: number | undefined, examples: string) => {
    if (typed && typed !== before && value === undefined) throw new Refusal(`${row}请填${examples}`, { row })
  }
  check('授信额度', facility, stored.facility, creditLimit(facility ?? ''), '金额，如：50000')
  check('授信期限', facility_time, stored.facility_time, termDays(facility_time ?? ''), '天数或月数，如：30天、2个月')
}
