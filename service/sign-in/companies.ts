import { clock } from '../core/clock'
import { furnish } from '../core/furnishing'
import { Accounts, Companies } from '../core/session'
import type { Store } from '../core/store'

interface Founder {
  user_name: string
  /** a number that the founder has proved with a code, or none */
  mobile_phone: string
  /** the hash; without one nobody signs in until the founder has set one with a texted code */
  password?: string
}

/** Companies know one another by their names: nobody takes that of another one. */
export const isTaken = (store: Store, supplier_name: string, own?: number) =>
  store.company(0).count(Companies, { supplier_name, supplier_id: { not: own } }) > 0

/** A new company with its first account. */
export function openCompany(store: Store, supplier_name: string, { password = '', ...founder }: Founder) {
  const company = store.company(0).add(Companies, { supplier_name, logo: '', balance: 0 })
  store.company(company.supplier_id).add(Accounts, {
    ...founder,
    phone_proved: founder.mobile_phone && clock.now(),
    named_at: clock.time(),
    password,
    is_enabled: 1,
    depart_id: 0,
    role_id: 0,
    headimg: '',
    add_time: clock.now(),
  })
  furnish(store, company)
  return company.supplier_id
}
