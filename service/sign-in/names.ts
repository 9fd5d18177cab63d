import { type Account, Accounts } from '../core/session'
import type { Store, Where } from '../core/store'

/** Trying one takes as long as fifty lists. */
const limit = 5

/**
 * The accounts that a typed name or number may mean. Anybody can give any of them to an account of their own. So the accounts
 * for which a code proved the number come first, then those that have been called so for longest: one that a stranger names so
 * later stands behind them and is not tried. What was used last, or given a password with a code, then opens first. Only where
 * nobody in use is called so are they stopped accounts: these open nothing, but whoever knows the password is told.
 */
export function accountsNamed(store: Store, name: string) {
  const accounts = store.everywhere()
  const theirs = accounts.find(Accounts, {
    where: { mobile_phone: name, phone_proved: { above: '' }, is_enabled: 1 },
    order: ['-phone_proved'],
    limit,
  })
  const called = accounts.find(Accounts, { where: calledSo(store, name), order: ['named_at', 'id'], limit })
  const others = called.filter(({ user_id }) => !theirs.some((each) => each.user_id === user_id))
  const lastUsed = ({ last_login = '', phone_proved = '' }: Account) => (last_login > phone_proved ? last_login : phone_proved)
  const byUse = (one: Account, other: Account) => lastUsed(other).localeCompare(lastUsed(one))
  const inUse = [...theirs.sort(byUse), ...others.slice(0, limit - theirs.length).sort(byUse)]
  return inUse.length ? inUse : accounts.find(Accounts, { where: calledSo(store, name, 0), limit })
}

/** A phone's keyboard begins a name with a capital, and nobody remembers which it was. Where names differ by that alone, it counts. */
function calledSo(store: Store, name: string, is_enabled = 1): Where<typeof Accounts> {
  const exactly = { any: [{ mobile_phone: name }, { user_name: name }] }
  return { ...(store.everywhere().first(Accounts, exactly) ? exactly : { user_name: { called: name } }), is_enabled }
}

/** Whether there are more of them than are tried: some people with the right password are not found by it. */
export const isCrowded = (store: Store, name: string) => store.everywhere().count(Accounts, calledSo(store, name)) > limit
