// @vitest-environment node
import { expect, test } from 'vitest'
import { furnishCompanies } from '../core/furnishing'
import { type Right, Roles } from '../core/rights'
import { Companies } from '../core/session'
import { owner } from '../testing/people'
import { sampleService } from '../testing/sample-company'

test('drivers of older companies get the rights of their job, in whichever order the former ones were ticked; given back, those stay', () => {
  const service = sampleService()
  const { records } = owner(service)
  const actions: Right[] = ['sales.read', 'delivery.write']
  const { role_id } = records.add(Roles, { role_name: '司机', actions })
  const afterStart = () => {
    furnishCompanies(service.store)
    return records.get(Roles, role_id)!.actions
  }
  records.shared.change(Companies, 1, { carried_over: 3 })
  expect(afterStart()).toEqual(['delivery.deliver', 'sales.read'])
  records.change(Roles, role_id, { actions })
  expect(afterStart()).toEqual(actions)
})
