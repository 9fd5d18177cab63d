import { randomBytes } from 'node:crypto'
import type { ReplyEnvelope } from '@/contract/envelope'
import { clock } from './clock'
import { collectedFiles } from './collected'
import type { Service } from './service'
import { Accounts, Companies, hashPassword } from './session'
import type { Records } from './store'

const HOUR = 3_600_000

/** What the sample data of an area is made with. Whatever has rules goes through the service's own endpoints. */
export class Sample {
  readonly records: Records
  private readonly token: string

  constructor(
    readonly service: Service,
    readonly company: number,
    user_id: number,
  ) {
    this.records = service.store.company(company)
    this.token = service.sessions.open(user_id)
  }

  /** Asks an endpoint as the sample company's admin and returns the reply's data. */
  ask<T = unknown>(path: string, fields: Record<string, unknown> = {}): T {
    const reply: ReplyEnvelope = this.service.handle(path, { app_token: this.token, ...fields })
    if (reply.status < 0) throw new Error(`the sample company cannot use ${path}: ${reply.msg}`)
    return reply.data as T
  }

  /** Runs `work` as if it were that many days ago, at that hour. */
  daysAgo<R>(days: number, hour: number, work: () => R): R {
    const midnight = Date.parse(`${clock.today()}T00:00:00+08:00`)
    return clock.at(Math.min(midnight - days * 24 * HOUR + hour * HOUR, clock.time()), work)
  }

  finish() {
    this.service.sessions.close(this.token)
  }
}

/** An area's `sample.ts` exports `order`, its place among the others, and `make`. */
interface AreaSample {
  order: number
  make(sample: Sample): void
}

/** Makes the sample company at the very first start; returns the password of its account `admin`, else undefined. */
export function firstStart(service: Service, password?: string): string | undefined {
  const { store } = service
  if (store.company(0).count(Companies)) return
  // Passwords are read without the blanks around them.
  const chosen = password?.trim() || randomBytes(6).toString('base64url')
  store.transaction(() => {
    const company = store.company(0).add(Companies, { supplier_name: '永顺食品批发', logo: '', balance: 3_862_050 })
    const admin = store.company(company.supplier_id).add(Accounts, {
      user_name: 'admin',
      mobile_phone: '13800138000',
      password: hashPassword(chosen),
      is_enabled: 1,
      depart_id: 0,
      role_id: 0,
      headimg: '',
      person: 1,
      add_time: clock.now(),
    })
    const sample = new Sample(service, company.supplier_id, admin.user_id)
    for (const area of collectedFiles<AreaSample>('sample.ts')
      .map(([, area]) => area)
      .sort((one, other) => one.order - other.order))
      area.make(sample)
    sample.finish()
  })
  store.measure()
  return chosen
}
