import { clock } from '../core/clock'
import type { Call } from '../core/endpoints'
import { openCompany } from '../sign-in/companies'
import { BranchShops } from './tables'

/** A branch is a company of its own. Its administrator owns it and cannot switch to any other account. */
export function openBranch({ records, service }: Call, supplier_name: string, user_name: string, passwordHash?: string) {
  const supplier_id = openCompany(service.store, supplier_name, { user_name, mobile_phone: '', password: passwordHash })
  return records.add(BranchShops, { supplier_id, supplier_name, user_name, add_time: clock.now() })
}
