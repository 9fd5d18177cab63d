import { expect, test } from 'vitest'
import { REQUEST_KIND, REQUEST_STEP } from '@/contract/approvals'
import { colleague, owner } from '../testing/people'
import { sampleService } from '../testing/sample-company'

test('a plate stands once, however it is written', () => {
  const { ask, user_id } = owner(sampleService())
  const save = (fields: object) => ask('/api/notice/car_add', { car_number: '桂A88888', user_id, ...fields })
  const { id } = save({}).data
  for (const wrong of [{ car_number: '桂a·88888' }, { car_number: ' ' }, { car_number: '桂A11111', user_id: 99_999 }])
    expect(save(wrong).status).toBe(-1)
  expect(save({ car_id: id, end_mileage: '约两万' }).status).toBe(1)
  expect(ask('/api/notice/car_info', { id }).data).toMatchObject({ user_name: 'admin', end_mileage: '约两万' })
})

test('a use of a car is listed once it is approved', () => {
  const service = sampleService()
  const [{ ask, user_id }, driver] = [owner(service), colleague(service)]
  const { id: car_id, car_number } = ask('/api/notice/car_list').data[0]!
  const extend_info = { car_id, star_mileage: 100, end_mileage: 180, bx_money: '55.5', invoicing_type: '0' }
  const { id } = driver.ask('/api/notice/apply_add', {
    general_type: REQUEST_KIND.vehicle,
    reson: '送货',
    audit_id: [user_id],
    extend_info,
  }).data
  const uses = (fields = {}) => ask('/api/notice/use_car_list', { page: 1, user_id: driver.user_id, ...fields }).data
  expect(uses()).toEqual([])
  ask('/api/notice/apply_edit', { id, ...REQUEST_STEP.pass })
  expect(uses()).toMatchObject([
    { log_list: [{ car_number, end_mileage: '180', bx_money: '55.50', invoicing_type: '不开票', pay_name: '' }] },
  ])
  expect(uses({ end_time: '2020-01-01' })).toEqual([])
})
