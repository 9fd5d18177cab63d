import { type Right, Roles } from '../core/rights'
import type { Records } from '../core/store'
import { roleFor } from '../staff/roles'

/** What drivers had before there was a right of their own: it lets them manage drivers, pickup points and cars too. */
const FORMER: Right[] = ['delivery.write', 'sales.read']

export function renewDrivers(records: Records) {
  for (const { role_id, actions = [] } of records.find(Roles, { where: { role_name: '司机' } }))
    if ([...actions].sort().join() === FORMER.join()) records.change(Roles, role_id, roleFor('司机'))
}
