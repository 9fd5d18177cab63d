import { randomBytes } from 'node:crypto'
import { clock } from '../core/clock'
import { Accounts, Companies, hashPassword } from '../core/session'
import type { Store } from '../core/store'
import { PayAccounts } from '../finance/tables'
import { Warehouses } from '../warehouses/tables'

interface Founder {
  user_name: string
  mobile_phone: string
  /** the person's number, where the person has accounts in other companies already */
  person?: number
}

/** A new company with what its first order needs: an account, a warehouse and a till. */
export function openCompany(store: Store, supplier_name: string, { person, ...founder }: Founder) {
  const { supplier_id } = store.company(0).add(Companies, { supplier_name, logo: '', balance: 0 })
  const records = store.company(supplier_id)
  const { user_id } = records.add(Accounts, {
    ...founder,
    // Nobody knows this password: the founder sets one with a texted code.
    password: hashPassword(randomBytes(18).toString('base64')),
    is_enabled: 1,
    depart_id: 0,
    role_id: 0,
    headimg: '',
    person: 0,
    add_time: clock.now(),
  })
  records.change(Accounts, user_id, { person: person ?? user_id })
  records.add(Warehouses, {
    w_name: '总仓',
    ismain: 1,
    region: '',
    region_name: '',
    region_address: '',
    contact: founder.user_name,
    phone: founder.mobile_phone,
  })
  const blank = { payment_name: '', account: '', payment_account: '', account_number: '', bname: '', bname2: '', pay_config: '' }
  records.add(PayAccounts, { ...blank, pay_type: 1, pay_name: '现金', is_open: 1, balance: 0 })
  return supplier_id
}
