import { expect, test } from 'vitest'
import { colleague, owner } from '../testing/people'
import { sampleService } from '../testing/sample-company'

const POINT = { lng: 113.93, lat: 22.53, address: '总仓', distance_use: 200, name: '总仓' }

test('work begins within reach of a point; a visit lies anywhere', () => {
  const { ask } = owner(sampleService())
  for (const wrong of [{ name: '' }, { distance_use: '' }, { distance_use: '远' }, { lng: 0, lat: 0 }, { lat: 91 }])
    expect(ask('/api/admin/clock_set', { ...POINT, ...wrong }).status).toBe(-1)
  const here = { lng: 113.93, lat: 22.535, clock_id: ask('/api/admin/clock_set', POINT).data.id, type: 1 }
  expect(ask('/api/admin/clock_check', { ...here, lat: 22.531 }).status).toBe(1)
  expect(ask('/api/admin/clock_check', here)).toMatchObject({ status: -1, msg: expect.stringContaining('556米') })

  for (const wrong of [{}, { lat: 22.53, clock_id: '' }, { type: 2, lng: '', lat: '' }])
    expect(ask('/api/admin/add_clock', { ...here, ...wrong }).status).toBe(-1)
  expect(ask('/api/admin/add_clock', { ...here, type: 2 }).status).toBe(1)
  expect(ask('/api/admin/clock_list', { page: 1, type: 2 }).data[0]).toMatchObject({ user_name: 'admin', lat: 22.535, image: [] })
})

test('everybody reads their own records, the office those of all', () => {
  const service = sampleService()
  const [worker, office] = [colleague(service), colleague(service, 'office.read')]
  const visit = { lng: 113.93, lat: 22.53, type: 2, purpose: '送样品' }
  for (const { ask } of [worker, worker, office]) ask('/api/admin/add_clock', visit)
  expect(worker.ask('/api/admin/clock_list').data).toMatchObject([{ admin_id: worker.user_id }])
  expect(worker.ask('/api/admin/clock_list', { admin_id: office.user_id }).status).toBe(-1)
  expect(office.ask('/api/admin/clock_list', { keyword: '送样品' }).data).toHaveLength(2)
  expect(office.ask('/api/admin/clock_list', { admin_id: worker.user_id }).data).toHaveLength(1)
  expect([worker.ask('/api/admin/clock_set_list').status, office.ask('/api/admin/clock_set', POINT).status]).toEqual([1, -1])
})
