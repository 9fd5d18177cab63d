import type { Sample } from '../core/sample'
import { Accounts, Companies } from '../core/session'
import { openCompany } from './companies'

/** A second shop of the same owner, so that there is one to switch to. */
export function make({ records, service }: Sample) {
  const { person, mobile_phone } = records.first(Accounts, { user_name: 'admin' })!
  const company = openCompany(service.store, '永顺食品城东店', { user_name: 'admin城东', mobile_phone, person })
  service.store.company(0).change(Companies, company, { balance: 268_000 })
}
