// People who ask a test's service: the owner of the sample company, and colleagues with just the rights that a test names.
import type { Ask } from '../core/asking'
import { clock } from '../core/clock'
import { type Right, Roles } from '../core/rights'
import type { Service } from '../core/service'
import { Accounts } from '../core/session'

/** Somebody who is signed in. It is also a `Call`, for what books and for the functions of an area's `outside.ts`. */
export function person(service: Service, user_id: number) {
  const app_token = service.sessions.open(user_id)
  const { account, records } = service.sessions.find(app_token)!
  const ask = ((path: string, fields?: object) => service.handle(path, { app_token, ...fields })) as Ask
  return { user_id, user_name: account.user_name, role_id: account.role_id, app_token, ask, account, records, service, origin: '', ip: '' }
}

export const owner = (service: Service) => person(service, service.store.everywhere().first(Accounts, {}, ['id'])!.user_id)

/** Somebody of the sample companies, such as "刘芳", or "admin城东" of the second shop. */
export const named = (service: Service, user_name: string) =>
  person(service, service.store.everywhere().first(Accounts, { user_name }, ['id'])!.user_id)

/** A new colleague of the owner in a role of their own: `colleague(service, 'sales.write').ask('/api/order/add', …)`. */
export function colleague(service: Service, ...actions: Right[]) {
  const { records } = owner(service)
  const user_name = `同事${records.count(Accounts)}`
  const { role_id } = records.add(Roles, { role_name: user_name, actions })
  const blank = { mobile_phone: '', password: '', depart_id: 0, headimg: '' }
  const { user_id } = records.add(Accounts, { ...blank, user_name, role_id, is_enabled: 1, add_time: clock.now() })
  return person(service, user_id)
}
