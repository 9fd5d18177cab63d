import { type Account, Accounts } from '../core/session'
import type { Store } from '../core/store'

/** Trying one takes as long as fifty lists. */
const MOST_TRIED = 5

/**
 * The accounts that a typed name or number may mean. Anybody can give any of them to an account of their own. So an account
 * whose number was proved comes first, then those that have been called so for longest: an account that a stranger names so
 * later stands behind them and is not tried. One person may have several shops: of those that are left, the one last used
 * comes first.
 */
export function accountsNamed(store: Store, name: string): Account[] {
  const named = (where: { mobile_phone: string } | { user_name: string }, proved: boolean) =>
    store.everywhere().find(Accounts, {
      where: { ...where, phone_proved: proved ? { above: '' } : undefined, is_enabled: 1 },
      order: proved ? ['-phone_proved'] : ['named_at', 'id'],
      limit: MOST_TRIED,
    })
  const others = [...named({ mobile_phone: name }, false), ...named({ user_name: name }, false)].sort(
    (a, b) => (a.named_at ?? 0) - (b.named_at ?? 0) || a.user_id - b.user_id,
  )
  const each = new Map([...named({ mobile_phone: name }, true), ...others].map((account) => [account.user_id, account]))
  return [...each.values()].slice(0, MOST_TRIED).sort((one, other) => (other.last_login ?? '').localeCompare(one.last_login ?? ''))
}

/** Whether there are more of them than are tried: some people with the right password are not found by it. */
export const isCrowded = (store: Store, name: string) =>
  store.everywhere().count(Accounts, { any: [{ mobile_phone: name }, { user_name: name }], is_enabled: 1 }) > MOST_TRIED
