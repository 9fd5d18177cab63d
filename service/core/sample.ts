import { randomBytes } from 'node:crypto'
import type { Data, Path, Sent } from './asking'
import { clock } from './clock'
import { collectedFiles } from './collected'
import type { Call } from './endpoints'
import { furnish, type Furnishing } from './furnishing'
import { hashPassword } from './passwords'
import type { Service } from './service'
import { type Account, Accounts, Companies } from './session'
import type { Kind, Records, Where } from './store'

const HOUR = 3_600_000

/** So many days ago the sample company moved in. Its people, partners and goods follow within two weeks, before any document. */
export const MOVED_IN = 480

/**
 * A person of the sample companies, through whom sample data is made. Whatever has rules goes through the service's own
 * endpoints. It is also a `Call`, so it can be handed to what books, and to the functions of an area's `outside.ts`.
 */
export class Sample implements Call {
  readonly records: Records
  readonly company: number
  readonly origin = ''
  readonly ip = '127.0.0.1'

  constructor(
    readonly service: Service,
    private readonly user_id: number,
    /** of all who have asked so far, by account */
    private readonly tokens = new Map<number, string>(),
  ) {
    this.company = service.store.everywhere().need(Accounts, user_id).company
    this.records = service.store.company(this.company)
  }

  get account(): Account {
    return this.records.need(Accounts, this.user_id)
  }

  /**
   * Somebody else, with that person's rights: a colleague such as "刘芳", or the owner of another company. "admin城东" has the
   * second shop (needs `sign-in`); "金穗粮油" is a linked supplier and "湾区调味品" a neighbour (both need `goods/offers`).
   */
  as(user_name: string): Sample {
    const account = this.records.first(Accounts, { user_name }) ?? this.service.store.everywhere().first(Accounts, { user_name })
    if (!account) throw new Error(`the sample companies have no account ${user_name}`)
    return new Sample(this.service, account.user_id, this.tokens)
  }

  /** The data of an endpoint's reply; a refusal throws. */
  readonly ask = <P extends Path>(path: P, fields?: Sent<P>): Data<P> => {
    if (!this.tokens.has(this.user_id)) this.tokens.set(this.user_id, this.service.sessions.open(this.user_id))
    const { status, msg, data } = this.service.handle(path, { app_token: this.tokens.get(this.user_id), ...fields }, { ip: this.ip })
    if (status < 0) throw new Error(`${this.account.user_name} cannot use ${path}: ${msg}`)
    return data as Data<P>
  }

  /** The oldest record that fits, which must be there: `sample.one(Customers, { name: '福满园酒楼' })`. */
  one<T extends object, C extends string>(kind: Kind<T, string, C>, where?: NoInfer<Where<Kind<T, string, C>>>): T {
    const record = this.records.first(kind as Kind<T>, where as Where, ['id'])
    if (!record) throw new Error(`no record of ${kind.name} fits ${JSON.stringify(where)}: does the sample name all that it needs?`)
    return record
  }

  /** An area's first-day records follow its sample, which may bring better ones. A sample that builds on them calls this. */
  furnish(furnishing: Furnishing) {
    const { store } = this.service
    furnish(store, store.company(0).need(Companies, this.company), [furnishing])
  }

  /** Runs `work` as if it were that many days ago, at that hour. */
  daysAgo<R>(days: number, hour: number, work: () => R): R {
    const midnight = Date.parse(`${clock.today()}T00:00:00+08:00`)
    return clock.at(Math.min(midnight - days * 24 * HOUR + hour * HOUR, clock.time()), work)
  }

  finish() {
    for (const token of this.tokens.values()) this.service.sessions.close(token)
  }
}

/**
 * What a `sample.ts` exports. It is called by its folder, as "goods" or "goods/offers"; where two areas need each other, a
 * part moves into a file of its own: `members/browsing-sample.ts` is "members/browsing".
 */
interface AreaSample {
  /** the samples that must be there before this one */
  needs?: string[]
  make?(sample: Sample): void
  /** runs when all samples are made */
  finish?(sample: Sample): void
}

const byName = <Exports>(file: string) =>
  new Map(collectedFiles<Exports>(file).map(([path, exports]) => [path.slice(0, -file.length - 1), exports]))

function makeSamples(sample: Sample) {
  const samples = byName<AreaSample>('sample.ts')
  const furnishings = byName<{ default: Furnishing }>('furnishing.ts')
  const made = new Set<string>()
  function make(name: string, waiting: string[]) {
    if (made.has(name)) return
    const [area, furnishing] = [samples.get(name), furnishings.get(name)]
    const way = [...waiting, name]
    if (waiting.includes(name)) throw new Error(`samples need each other: ${way.join(' → ')}`)
    if (!area && !furnishing) throw new Error(`a sample needs one that does not exist: ${way.join(' → ')}`)
    for (const needed of area?.needs ?? []) make(needed, way)
    area?.make?.(sample)
    if (furnishing) sample.furnish(furnishing.default)
    made.add(name)
  }
  // Everybody needs colleagues.
  for (const name of ['staff', ...furnishings.keys(), ...samples.keys()]) make(name, [])
  for (const area of samples.values()) area.finish?.(sample)
}

/** Makes the sample company at the very first start; returns the password of its account `admin`, else undefined. */
export function firstStart(service: Service, password?: string): string | undefined {
  const { store } = service
  if (store.company(0).count(Companies)) return
  // Passwords are read without the blanks around them.
  const chosen = password?.trim() || randomBytes(6).toString('base64url')
  store.transaction(() => {
    const company = store.company(0).add(Companies, { supplier_name: '永顺食品批发', logo: '', balance: 0 })
    const admin = store.company(company.supplier_id).add(Accounts, {
      user_name: 'admin',
      mobile_phone: '13800138000',
      phone_proved: clock.now(),
      email: 'admin@yongshun.example',
      password: hashPassword(chosen),
      is_enabled: 1,
      depart_id: 0,
      role_id: 0,
      headimg: '',
      add_time: `${clock.inDays(-MOVED_IN)} 08:30:00`,
    })
    const sample = new Sample(service, admin.user_id)
    makeSamples(sample)
    sample.finish()
  })
  store.measure()
  return chosen
}
