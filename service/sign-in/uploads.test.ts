/*
 * Follows guest uploads for a little over a day on a set clock, through the daily allowance, an
 * upload by a signed-in owner and the clean-up.
 */
import { expect, test } from 'vitest'
import { clock } from '../core/clock'
import { owner } from '../testing/people'
import { sampleService } from '../testing/sample-company'
import { Applications } from './tables'

const NOON = Date.parse('2030-01-01T12:00:00+08:00')

test('guests upload some licences a day, which go after a day unless somebody signed up with them', () => {
  const service = sampleService()
  const content = Buffer.alloc(9_000_000)
  content.write('GIF89a')
  const upload = (hour: number, fields = {}) =>
    clock.at(NOON + hour * 3_600_000, () => service.handle('/api/upload/upload', { img: { name: 'a.gif', content }, ...fields }))
  const kept = () => [...service.pictures.kept.keys()].map((name) => `/uploads/${name}`)

  const replies = Array.from({ length: 8 }, (_, hour) => upload(hour))
  // Five files make 45,000,000 bytes; a sixth would make 54,000,000, above the 52,428,800 allowed.
  expect(replies.map(({ status }) => status)).toEqual([1, 1, 1, 1, 1, -1, -1, -1])
  const colleagues = upload(8, { app_token: owner(service).app_token }).data as string
  const [named, , , , last] = replies.map(({ data }) => data as string)
  const application = { supplier_id: 1, company_name: '', tel: '', contacts_name: '', contacts_phone: '', add_time: '' }
  service.store.company(0).add(Applications, { ...application, zhizhao: named! })

  // The clean-up at 15:30 the next day takes what came before 15:30: hours 0 to 3, of which the
  // application saves the first. Hour 4 stays.
  clock.at(NOON + 27.5 * 3_600_000, () => service.keepUp())
  expect(kept()).toEqual([named, last, colleagues])
  expect(upload(24).status).toBe(1)
})
