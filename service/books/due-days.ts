import type { Side } from '@/contract/books'
import { termDays } from '@/contract/credit'
import { dateText } from '@/contract/time'
import { readOnce } from '../core/read-once'
import type { Records } from '../core/store'
import { Customers, Suppliers } from './tables/parties'

interface Owed {
  party_id: number
  add_time: string
  /** the day that was agreed on */
  pay_period?: string | null
  /** what was paid at once never falls due */
  open: number
}

/** Tells by which day a debt is to be paid: the one that was agreed on, else the end of the party's credit term; empty without either. */
export function dueDays(records: Records, side: Side) {
  const termOf = readOnce((id: number) => {
    const party = side === 'customer' ? records.get(Customers, id) : records.get(Suppliers, id)
    return termDays(party?.facility_time ?? '')
  })
  // Reading a date takes longer than remembering it, and many debts share a day.
  const dayAfter = readOnce((days: number) => readOnce((day: string) => dateText(Date.parse(`${day}T12:00`) + days * 86_400_000)))
  return ({ party_id, add_time, pay_period, open }: Owed): string => {
    const days = pay_period || open <= 0 ? undefined : termOf(party_id)
    return days === undefined ? (pay_period ?? '') : dayAfter(days)(add_time.slice(0, 10))
  }
}
