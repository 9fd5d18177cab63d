import { expect, test, vi } from 'vitest'
import { clock } from '../core/clock'
import { Accounts } from '../core/session'
import { ProjectManuals } from '../storefront/tables'
import { named, owner } from '../testing/people'
import { sampleService } from '../testing/sample-company'

const NOON = Date.parse('2030-01-01T12:00:00+08:00')
const DAY = 86_400_000

const picture = (size = 9) => {
  const content = Buffer.alloc(size)
  content.write('GIF89a')
  return { name: 'a.gif', content }
}

test('whoever is not signed in uploads some licences a day, and uses up nobody else’s', () => {
  const service = sampleService()
  const upload = (hour: number, ip = 'guest', fields = {}) =>
    clock.at(NOON + hour * 3_600_000, () => service.handle('/api/upload/upload', { img: picture(9_000_000), ...fields }, { ip })).status
  expect([1, 2, 3, 4, 5, 6].map((hour) => upload(hour))).toEqual([1, 1, 1, 1, 1, -1])
  const { app_token } = owner(service)
  expect([upload(6, 'another'), upload(6, 'guest', { app_token }), upload(24)]).toEqual([1, 1, 1])
})

test('a company uploads so much a day, and uses up nothing of another one', () => {
  const service = sampleService()
  vi.spyOn(service.pictures, 'keep').mockReturnValue('')
  const img = { name: 'a.gif', content: Object.defineProperty(Buffer.alloc(0), 'length', { value: 1024 ** 3 }) }
  const upload = (hour: number, { app_token } = owner(service)) =>
    clock.at(NOON + hour * 3_600_000, () => service.handle('/api/upload/upload', { app_token, img })).status
  expect([1, 2, 3].map((hour) => upload(hour))).toEqual([1, 1, -1])
  expect([upload(3, named(service, '金穗粮油')), upload(24)]).toEqual([1, 1])
})

test('an upload that no record names goes after a week, whoever sent it', async () => {
  const service = sampleService()
  const { ask, records } = owner(service)
  const [spare, shared, moving, late, manual] = [0, 0, 0, 5, 0].map((day, at) =>
    clock.at(NOON + day * DAY, () => (at < 4 ? service.pictures.keep(picture()) : service.documents.keep(picture()))),
  )
  const neighbour = named(service, '金穗粮油')
  neighbour.records.change(Accounts, neighbour.user_id, { headimg: `http://shop${shared}` })
  const { id } = records.add(ProjectManuals, { name: '手册', is_show: 1, file_url: manual!, add_time: '' })
  const driver = records.add(Accounts, { ...neighbour.account, headimg: moving! })

  const keepUp = (day: number) => clock.at(NOON + day * DAY, () => service.keepUp())
  await keepUp(3)
  expect(service.pictures.kept.size).toBe(4)
  const sweep = keepUp(8)
  // It moves while the records are read.
  records.remove(Accounts, driver.user_id)
  records.change(Accounts, records.first(Accounts)!.user_id, { headimg: moving! })
  await sweep
  const kept = () => [...service.pictures.kept.keys()].map((name) => `/uploads/${name}`)
  expect([kept(), service.documents.kept.size]).toEqual([[shared, moving, late], 1])
  expect(kept()).not.toContain(spare)
  ask('/api/Manual/manual_remove', { id })
  expect(service.documents.kept.size).toBe(0)
})
