import { expect, test } from 'vitest'
import { openApp } from '@/app/testing/app'
import { ApiTable, paths } from './api-table'

test('every endpoint has its name, and a call posts the record as it is', async () => {
  expect(Object.keys(paths)).toHaveLength(250)
  expect(new Set(Object.values(paths)).size).toBe(249)

  const { requests, stubs } = await openApp()
  const refused = { status: -1, msg: '不行', data: '' }
  stubs['/api/shop/bill_list'] = () => refused
  expect(await ApiTable.billList({ app_token: 't', bill_type_id: 3 })).toMatchObject(refused)
  expect(requests.at(-1)).toEqual({ path: '/api/shop/bill_list', body: { app_token: 't', bill_type_id: 3 } })
})
