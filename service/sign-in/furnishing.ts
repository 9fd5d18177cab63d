import type { Furnishing } from '../core/furnishing'
import { isOwner } from '../core/rights'
import { type Account, Accounts, Tokens } from '../core/session'
import { Applications } from './tables'

// For accounts from before a proved number alone said whose they are: they hung together by a number of their own, `person`.
// What they have proved goes on only for owners: anybody else's password may have been set by a manager since. Whoever had
// switched signs in again, since it may have been into the company of somebody else.
export default (({ records, company }) => {
  const former = records.find(Accounts).filter((account) => 'person' in account)
  if (former.length) records.shared.removeAll(Tokens, { former: { above: '' }, user_id: former.map(({ user_id }) => user_id) })
  for (const account of former) {
    const { mobile_phone, phone_proved, named_at, user_id } = account
    const signUps = named_at ? [] : records.shared.find(Applications, { where: { contacts_phone: mobile_phone } })
    const proof = phone_proved || signUps.find(({ supplier_id }) => supplier_id === company.supplier_id)?.add_time
    const now: Partial<Account> & { person: undefined } = { person: undefined, phone_proved: isOwner(account) ? proof : undefined }
    records.change(Accounts, user_id, now)
  }
}) satisfies Furnishing
