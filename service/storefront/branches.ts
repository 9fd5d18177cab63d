import { clock } from '../core/clock'
import type { Call } from '../core/endpoints'
import { Accounts } from '../core/session'
import { openCompany } from '../sign-in/companies'
import { type BranchShop, BranchShops } from './tables'

/** A branch is a company of its own. Its administrator owns it and cannot switch to any other account. */
export function openBranch({ records, service }: Call, supplier_name: string, user_name: string, passwordHash?: string) {
  const supplier_id = openCompany(service.store, supplier_name, { user_name, mobile_phone: '', password: passwordHash })
  return records.add(BranchShops, { supplier_id, supplier_name, user_name, add_time: clock.now() })
}

/** The first account of a branch. */
export const ownerOf = ({ records }: Pick<Call, 'records'>, { supplier_id }: Pick<BranchShop, 'supplier_id'>) =>
  records.of(supplier_id).first(Accounts, { role_id: 0 }, ['id'])!
