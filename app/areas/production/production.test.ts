/*
 * Checks on the running app that passing an order takes it off the review screen.
 */
import { expect, test } from 'vitest'
import { openApp, seen, tap } from '@/app/testing/app'
import { paths } from './paths'

test('a passed order leaves the queue', async () => {
  const { ask } = await openApp(paths.review)
  // Remembers the list's last order before anything is tapped.
  const { order_sn } = ask('/api/produce/audit_list').data.at(-1)!
  expect(seen()).toContain(order_sn)
  await tap('通过')
  await tap('确定')
  expect(seen()).not.toContain(order_sn)
})
