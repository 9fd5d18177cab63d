import { isDeepStrictEqual } from 'node:util'
import Database from 'libsql'
import { refuse } from './fields'
import { type ColumnType, type Kind, kinds } from './kinds'
import { makePrivate } from './private-files'
import {
  type anyHas,
  type Comparison,
  type Conditions,
  type Grouping,
  type Joined,
  PERIODS,
  type Query,
  type Sorting,
  type Total,
  type Value,
  type Where,
} from './queries'
import { held, nearest, type Sql, wordsOf } from './search'

// Areas take all that they need of the store from this file.
export { kind, type Kind } from './kinds'
export { aboveSum, among, anyHas, type Joined, notAmong, type Order, type Where } from './queries'
export { areHeld, held, type Sql, together, wordsHeld, wordsOf } from './search'

const TYPES = { whole: 'INTEGER', real: 'REAL', text: 'TEXT' }

/** A field may bear a name that SQL has taken, such as `group` or `from`. */
const quoted = (column: string) => `[${column}]`

const computed = ([column, type]: [string, ColumnType]) =>
  `${quoted(column)} ${TYPES[type]} GENERATED ALWAYS AS (CAST(json_extract(data, '$.${column}') AS ${TYPES[type]})) VIRTUAL`

const sorted = (order: readonly string[], sqlOf: (name: string) => string) =>
  order.map((name) => (name.startsWith('-') ? `${sqlOf(name.slice(1))} DESC` : sqlOf(name))).join(', ')

/**
 * Raise this with every change of what is stored that an earlier version would spoil, and with each new step in
 * `older-data/furnishing.ts`. A file of a later version is not opened: whoever goes back restores the backup that was taken before the
 * upgrade.
 */
export const DATA_VERSION = 4
export const LATER_VERSION = 'LATER_VERSION'

/** Each of them takes some 60 KB. */
const MOST_STATEMENTS = 400

/** Only values that a statement names itself lead SQLite to the index of their column. Lists of about one length share a statement. */
const LONGEST_NAMED = 16
function isOneOf(column: string, list: readonly Value[]): Sql {
  if (!list.length || list.length > LONGEST_NAMED) return [`${column} IN (SELECT value FROM json_each(?))`, JSON.stringify(list)]
  const named = [...list]
  while (named.length & (named.length - 1)) named.push(list[0]!)
  return [`${column} IN (${named.map(() => '?').join(', ')})`, ...named]
}

/** What a list reads of a record: one that is full of long texts would hold everybody up. */
function listed({ long }: Kind): string {
  if (!long.length) return 'data'
  const beginnings = long.map((field) => `'$.${field}', substr(data ->> '$.${field}', 1, 1000)`)
  return `CASE WHEN octet_length(data) < 10000 THEN data ELSE json_replace(data, ${beginnings.join(', ')}) END AS data`
}

export class Store {
  private readonly db: Database.Database
  private readonly statements = new Map<string, Database.Statement>()
  private readonly watchers = new Set<(data: string) => void>()
  private readonly afterRollback: (() => void)[] = []
  /** the records with a name that the present transaction has written, for the log */
  readonly written: { label: string; id: number; name: string }[] = []

  constructor(file = ':memory:', patience = 5000) {
    this.db = new Database(file)
    if (file !== ':memory:') for (const part of [file, `${file}-wal`]) makePrivate(part)
    this.db.exec(`PRAGMA busy_timeout = ${patience}`)
    // A second service on the same file would fail half of its saves: it is refused at its start.
    this.db.exec('PRAGMA locking_mode = EXCLUSIVE')
    const { user_version } = this.db.prepare('PRAGMA user_version').get() as { user_version: number }
    if (user_version > DATA_VERSION) {
      this.db.close()
      throw Object.assign(new Error(`${file} is of a later version`), { code: LATER_VERSION })
    }
    this.db.exec('PRAGMA journal_mode = WAL')
    this.db.exec('PRAGMA synchronous = FULL')
    this.db.exec('PRAGMA temp_store = MEMORY')
    this.prepareTables()
    this.db.exec(`PRAGMA user_version = ${DATA_VERSION}`)
    this.measure()
  }

  /**
   * Lets SQLite learn how selective each index is. Without that it reads whole tables in the order of their ids, and a part of a
   * table tells it too little. So each is read whole, but only once it has grown by half: the file keeps what was learnt.
   */
  measure() {
    this.transaction(() => {
      this.db.exec('ANALYZE sqlite_schema')
      const learnt = `SELECT tbl_name, MIN(COALESCE(CAST(stat AS INTEGER), 0)) FROM sqlite_schema LEFT JOIN sqlite_stat1 ON idx = name
        WHERE type = 'index' GROUP BY tbl_name`
      const known = new Map(this.db.prepare(learnt).raw().all() as [table: string, rows: number][])
      for (const name of kinds.keys()) {
        const { count } = this.db.prepare(`SELECT COUNT(*) AS count FROM ${name}`).get() as { count: number }
        if (count > 1.5 * (known.get(name) ?? 0)) this.db.exec(`ANALYZE ${name}`)
      }
      // Where several indexes serve, SQLite takes the narrowest, and does not see that one holds all the computed columns which are
      // asked for. So the more columns an index has, the narrower it says to be: that spares opening the records.
      this.db.exec(`UPDATE sqlite_stat1 SET stat = stat || ' sz=' || (100 / (length(stat) - length(replace(stat, ' ', ''))))
        WHERE stat NOT LIKE '%sz=%'`)
      // Where one company has all records, SQLite takes the index of companies for useless, and would go through all of them for another.
      this.db.exec(`UPDATE sqlite_stat1 SET stat = CAST(stat AS INTEGER) || ' ' || (CAST(stat AS INTEGER) / 2 + 1) || ' sz=100'
        WHERE idx = tbl || '_index' AND stat LIKE CAST(stat AS INTEGER) || ' ' || CAST(stat AS INTEGER) || ' %'`)
      // SQLite reads the changed figures with the schema.
      this.db.exec('PRAGMA writable_schema = RESET')
    })
  }

  /** Makes the tables, columns and indexes that the file lacks, and drops the indexes that are no longer declared. */
  private prepareTables() {
    const names = (sql: string) => new Set(this.db.prepare(sql).pluck().all() as string[])
    const present = names('SELECT name FROM sqlite_master')
    const steps: string[] = []
    for (const { name, columns, indexes, firstId } of kinds.values()) {
      if (present.has(name)) {
        const known = names(`SELECT name FROM pragma_table_xinfo('${name}')`)
        const lacking = Object.entries(columns).filter(([column]) => !known.has(column))
        steps.push(...lacking.map((column) => `ALTER TABLE ${name} ADD COLUMN ${computed(column)}`))
      } else {
        // All columns at once: after every ALTER, SQLite reads the whole schema again.
        const all = [
          'id INTEGER PRIMARY KEY AUTOINCREMENT, company INTEGER NOT NULL, data TEXT NOT NULL',
          ...Object.entries(columns).map(computed),
        ]
        steps.push(`CREATE TABLE ${name} (${all.join(', ')})`)
        if (firstId > 1) steps.push(`INSERT INTO sqlite_sequence (name, seq) VALUES ('${name}', ${firstId - 1})`)
      }
      const former = names(`SELECT name FROM sqlite_master WHERE tbl_name = '${name}' AND name GLOB '*_index'`)
      for (const index of [[], ...indexes]) {
        const called = [name, ...index, 'index'].join('_')
        if (!former.delete(called)) steps.push(`CREATE INDEX ${called} ON ${name} (${['company', ...index].map(quoted).join(', ')})`)
      }
      for (const called of former) steps.push(`DROP INDEX ${called}`)
    }
    this.transaction(() => steps.forEach((step) => this.db.exec(step)))
  }

  statement(sql: string): Database.Statement {
    const statement = this.statements.get(sql) ?? this.db.prepare(sql)
    // What has not been asked for the longest time goes first: searches have no end of forms.
    this.statements.delete(sql)
    this.statements.set(sql, statement)
    if (this.statements.size > MOST_STATEMENTS) this.statements.delete(this.statements.keys().next().value!)
    return statement
  }

  /** All that `work` changes is stored together, or nothing of it. */
  transaction<R>(work: () => R): R {
    if (this.db.inTransaction) return work()
    this.db.exec('BEGIN')
    try {
      const result = work()
      this.db.exec('COMMIT')
      return result
    } catch (error) {
      if (this.db.inTransaction) this.db.exec('ROLLBACK')
      for (const forget of this.afterRollback) forget()
      throw error
    } finally {
      this.afterRollback.length = this.written.length = 0
    }
  }

  /** Refuses what `work` would refuse, and stores nothing of it. */
  rehearse(work: () => unknown) {
    const named = this.written.length
    this.db.exec('SAVEPOINT rehearsal')
    work()
    this.db.exec('ROLLBACK TO rehearsal')
    for (const forget of this.afterRollback) forget()
    this.written.length = named
  }

  /** For what is kept in memory of records that the present transaction may yet take back. */
  onRollback(forget: () => void) {
    if (this.db.inTransaction) this.afterRollback.push(forget)
  }

  /** The records of one company; 0 holds what belongs to none. */
  company(company: number): Records {
    return new Records(this, company)
  }

  /** Reads across companies, for the moments before the company is known. Each record names its own. */
  everywhere(): Records<{ company: number }> {
    return new Records(this, undefined)
  }

  /** The texts of all records of all companies, some at a time. */
  *pieces(): Generator<string[]> {
    for (const { name } of kinds.values()) {
      const next = this.statement(`SELECT id, data FROM ${name} WHERE id > ? ORDER BY id LIMIT 50`)
      for (let last = 0, rows; (rows = next.all(last) as Row[]).length; last = rows.at(-1)!.id) yield rows.map(({ data }) => data)
    }
  }

  /** Hears the text of each record that is stored from now on, until the returned function is called. */
  watch(watcher: (data: string) => void): () => void {
    this.watchers.add(watcher)
    return () => this.watchers.delete(watcher)
  }

  textOf(data: object): string {
    const text = JSON.stringify(data)
    for (const watcher of this.watchers) watcher(text)
    return text
  }

  /** Leaves one whole file: what lay in the log beside it goes into it, and the log away. */
  close() {
    try {
      this.db.exec('PRAGMA journal_mode = DELETE')
      this.db.exec('PRAGMA locking_mode = NORMAL')
      this.db.exec('SELECT 1 FROM sqlite_master LIMIT 1')
    } catch {
      // On a full disk the log stays, and the next start reads it.
    }
    this.db.close()
  }
}

type Row = { id: number; company: number; data: string }

/** Reads and writes the records of one company. */
export class Records<Also = unknown> {
  constructor(
    private readonly store: Store,
    readonly company: number | undefined,
  ) {}

  /** The records that belong to no single company. The store adds no condition of the caller's to these. */
  get shared(): Records {
    return this.of(0)
  }

  /** The records of a company that this one deals with. */
  of(company: number): Records {
    return this.store.company(company)
  }

  /** Refuses what `work` would refuse, and stores nothing of it. */
  rehearse(work: () => unknown) {
    this.store.rehearse(work)
  }

  add<T extends object, Id extends string>(kind: Kind<T, Id>, record: NoInfer<Omit<T, Id>>): T {
    const { [kind.id]: _, ...data } = record as Record<string, unknown>
    const { lastInsertRowid } = this.store
      .statement(`INSERT INTO ${kind.name} (company, data) VALUES (?, ?)`)
      .run(this.company, this.store.textOf(data))
    return this.noted(kind, Number(lastInsertRowid), { ...data, [kind.id]: Number(lastInsertRowid) } as T)
  }

  private noted<T extends object>({ named, label }: Kind, id: number, record: T): T {
    if (named) this.store.written.push({ label, id, name: String(record[named as keyof T] ?? '') })
    return record
  }

  get<T extends object>(kind: Kind<T>, id: number): (T & Also) | undefined {
    // A condition that is undefined would let any record through.
    return id ? this.first(kind, { id }) : undefined
  }

  /** The record, or the request is refused. */
  need<T extends object>(kind: Kind<T>, id: number, refusal = `没有找到${kind.label}，可能已被同事删除`): T & Also {
    return this.get(kind, id) ?? refuse(refusal)
  }

  /**
   * Saves a form: id 0 adds a record, any other changes that record or is refused. `atFirst` holds what else a new record
   * needs, such as `add_time`.
   */
  save<T extends object, Id extends string, Given extends keyof T>(
    kind: Kind<T, Id>,
    id: number,
    fields: { [Name in Given]: NoInfer<T>[Name] },
    ...[atFirst]: NoInfer<object extends Omit<T, Id | Given> ? [atFirst?: Partial<T>] : [atFirst: Omit<T, Id | Given>]>
  ): T {
    if (!id) return this.add(kind, { ...atFirst, ...fields } as unknown as T)
    return this.edit(kind, id, fields as Partial<T>) ?? refuse(`没有找到${kind.label}，可能已被同事删除`)
  }

  /**
   * A `change` of what people read in the record, as its form makes it. Whoever has read it must look again before deciding
   * about it (`revisions.ts`), unless it was saved untouched. Lines that are records of their own are given as they were and
   * as they are. The steps of a document and what is booked on it are plain changes.
   */
  edit<T extends object>(
    kind: Kind<T>,
    id: number,
    fields: NoInfer<Partial<T>>,
    linesBefore: object[] = [],
    lines: object[] = [],
  ): T | undefined {
    if (!kind.reviewed) return this.change(kind, id, fields)
    const before = this.get(kind, id) as { edits?: number } | undefined
    const untouched = isDeepStrictEqual(JSON.parse(JSON.stringify([{ ...before, ...fields }, lines])), [before, linesBefore])
    return this.change(kind, id, untouched ? fields : ({ ...fields, edits: (before?.edits ?? 0) + 1 } as Partial<T>))
  }

  /** Changes the given fields and returns the whole record; undefined where this company has no such record. */
  change<T extends object>(kind: Kind<T>, id: number, fields: NoInfer<Partial<T>>): T | undefined {
    const before = this.get(kind, id)
    if (!before) return
    const { [kind.id]: _, ...data } = { ...before, ...fields } as Record<string, unknown>
    this.store.statement(`UPDATE ${kind.name} SET data = ? WHERE id = ?`).run(this.store.textOf(data), id)
    return this.noted(kind, id, { ...data, [kind.id]: id } as T)
  }

  remove<T extends object>(kind: Kind<T>, id: number): boolean {
    const before = kind.named && this.get(kind, id)
    if (before) this.noted(kind, id, before)
    return this.removeAll(kind, { id }) > 0
  }

  /** Returns how many there were. */
  removeAll<C extends string>(kind: Kind<object, string, C>, where: Conditions<NoInfer<C>>): number {
    const [condition, values] = this.condition(kind, where)
    return this.store.statement(`DELETE FROM ${kind.name} WHERE ${condition}`).run(...values).changes
  }

  first<T extends object, C extends string>(
    kind: Kind<T, string, C>,
    where?: Conditions<NoInfer<C>>,
    order?: Sorting<NoInfer<C>>,
  ): (T & Also) | undefined {
    return this.find(kind, { where, order, limit: 1 })[0]
  }

  find<T extends object, C extends string>(
    kind: Kind<T, string, C>,
    { where, order, calledFirst: [text, ...names] = [''], limit = -1, offset = 0 }: Query<NoInfer<C>> = {},
  ): (T & Also)[] {
    const [condition, values] = this.condition(kind, where)
    const column = (name: string) => this.column(kind, name)
    // The plus keeps SQLite from reading all records in the order of their ids, to find the few that wait in one of several states.
    // Where all are wanted, that order is the quickest.
    const areChosen = limit < 0 && values.length > 1
    const place = (name: string) => (areChosen && column(name) === 'id' ? '+id' : column(name))
    const [sorting, ...wanted] = nearest([text, ...names.map(column)], sorted(order ?? ['-id'], place))
    const all = `FROM ${kind.name} WHERE ${condition} ORDER BY ${sorting} LIMIT ? OFFSET ?`
    const given = [...values, ...wanted, limit, offset]
    // An index often holds all that a page is chosen by: then only its own records are opened.
    const rows = (
      limit > 1
        ? this.store
            .statement(`SELECT id, company, ${listed(kind)} FROM ${kind.name} WHERE id IN (SELECT id ${all}) ORDER BY ${sorting}`)
            .all(...given, ...wanted)
        : this.store.statement(`SELECT id, company, ${limit === 1 ? 'data' : listed(kind)} ${all}`).all(...given)
    ) as Row[]
    return rows.map(({ data, id, company }) =>
      Object.assign(JSON.parse(data), { [kind.id]: id }, this.company === undefined && { company }),
    )
  }

  select<Row>({ columns, from, where, order, sum, calledFirst = [''], limit = -1, offset = 0 }: Joined): Row[] {
    const own: Sql[] = this.company === undefined ? [] : [[`${from.split(' ')[0]}.company = ?`, this.company]]
    const all = [...own, ...where]
    const [sorting, ...wanted] = nearest(calledFirst, order)
    const rows = `SELECT ${columns} FROM ${from} WHERE ${all.map(([sql]) => sql).join(' AND ')} ORDER BY ${sorting} LIMIT ? OFFSET ?`
    return this.store
      .statement(sum ? `SELECT ${sum.by}, SUM(${sum.of}) AS ${sum.of} FROM (${rows}) GROUP BY ${sum.by}` : rows)
      .all(...all.flatMap(([, ...values]) => values), ...wanted, limit, offset) as Row[]
  }

  count<C extends string>(kind: Kind<object, string, C>, where?: Conditions<NoInfer<C>>): number {
    return this.total(kind, 'COUNT(*)', where)
  }

  /** How many different values the column holds. */
  variety<C extends string>(kind: Kind<object, string, C>, column: NoInfer<C>, where?: Conditions<NoInfer<C>>): number {
    return this.total(kind, this.varietyOf(kind, column), where)
  }

  /** The sum of a column; with `times`, of its product with another one. */
  sum<C extends string>(kind: Kind<object, string, C>, column: NoInfer<C>, where?: Conditions<NoInfer<C>>, times?: NoInfer<C>): number {
    return this.total(kind, this.sumOf(kind, times ? [column, times] : [column]), where)
  }

  /**
   * Counts and sums by group, for rankings and reports. The ten best customers, as `{ customer_id, amount, count }`:
   * `totals(SalesOrders, { by: ['customer_id'], sums: { amount: 'order_amount' }, order: ['-amount'], limit: 10 })`.
   * With `per`, each row also has its `period`, such as "2026-12".
   */
  totals<T extends object, C extends string, By extends C = never, Sum extends string = never>(
    kind: Kind<T, string, C>,
    { by = [], per, sums, where, order = [], limit = -1, offset = 0 }: Grouping<NoInfer<C>, By, Sum>,
  ): NoInfer<Total<T, By, Sum>>[] {
    const groups = new Map<string, string>(by.map((name) => [name, this.column(kind, name)]))
    if (per) groups.set('period', `substr(${this.column(kind, per[1])}, 1, ${PERIODS[per[0]]})`)
    const figures = new Map([...groups, ['count', 'COUNT(*)']])
    for (const [name, what] of Object.entries<string | readonly string[] | { variety: string }>(sums ?? {}))
      figures.set(
        name,
        typeof what === 'object' && 'variety' in what ? this.varietyOf(kind, what.variety) : this.sumOf(kind, [what].flat()),
      )

    // The groups settle ties, so that no row stands on two pages.
    const sorting = sorted([...order, ...groups.keys()], (name) => figures.get(name) ?? this.column(kind, name))
    const grouping = groups.size ? `GROUP BY ${[...groups.values()].join(', ')} ORDER BY ${sorting}` : ''
    const [condition, values] = this.condition(kind, where)
    const rows = this.store
      .statement(`SELECT ${[...figures.values()].join(', ')} FROM ${kind.name} WHERE ${condition} ${grouping} LIMIT ? OFFSET ?`)
      .raw()
      .all(...values, limit, offset) as Value[][]
    const names = [...figures.keys()]
    return rows.map((row) => Object.fromEntries(names.map((name, at) => [name, row[at]])) as Total<T, By, Sum>)
  }

  private varietyOf(kind: Kind, column: string): string {
    return `COUNT(DISTINCT ${this.column(kind, column)})`
  }

  private sumOf(kind: Kind, factors: string[]): string {
    return `COALESCE(SUM(${factors.map((name) => this.column(kind, name)).join(' * ')}), 0)`
  }

  private total(kind: Kind, what: string, where?: object): number {
    const [condition, values] = this.condition(kind, where)
    const statement = this.store.statement(`SELECT ${what} AS total FROM ${kind.name} WHERE ${condition}`)
    return (statement.get(...values) as { total: number }).total
  }

  private column(kind: Kind, name: string): string {
    if (name === 'id' || name === kind.id) return 'id'
    if (!Object.hasOwn(kind.columns, name)) throw new Error(`${kind.name} has no column ${name}`)
    return quoted(name)
  }

  /** For each word that one of the columns holds it, or that the record whose name stands there is called so by now. */
  private typed(kind: Kind, text: string, names: string[]): Sql[] {
    const columns = names.map((name) => this.column(kind, name))
    return wordsOf(text).map((word) => {
      const ways = [held(word, ...columns)]
      for (const [id, called] of Object.entries(kind.called)) {
        const [other, name] = called!
        if (!names.includes(name)) continue
        const [condition, values] = this.condition(other, { [other.named!]: { has: word } })
        ways.push([`${this.column(kind, id)} IN (SELECT id FROM ${other.name} WHERE ${condition})`, ...values])
      }
      for (const name of names) {
        const [condition, values] = this.condition(kind, kind.present[name]?.(word), true)
        if (kind.present[name]) ways.push([condition, ...values])
      }
      return [`(${ways.map(([sql]) => sql).join(' OR ')})`, ...ways.flatMap(([, ...values]) => values)]
    })
  }

  private condition(kind: Kind, where: object = {}, isChoice = false): [string, Value[]] {
    const values: Value[] = this.company === undefined || isChoice ? [] : [this.company]
    const parts = values.map(() => 'company = ?')
    const add = (sql: string, ...given: Value[]) => {
      parts.push(sql)
      values.push(...given)
    }
    for (const [name, test] of Object.entries(where)) {
      if (test === undefined) continue
      if (name === 'any' && !Array.isArray(test)) {
        const { text, columns } = test as ReturnType<typeof anyHas>
        for (const sql of this.typed(kind, text, columns)) add(...sql)
        continue
      }
      if (name === 'any') {
        const choices = (test as Where[]).map((choice) => this.condition(kind, choice, true))
        add(`(${choices.map(([sql]) => sql).join(' OR ')})`, ...choices.flatMap(([, given]) => given))
        continue
      }
      const column = this.column(kind, name)
      if (Array.isArray(test)) add(...isOneOf(column, test))
      else if (test === null) add(`${column} IS NULL`)
      else if (typeof test !== 'object') add(`${column} = ?`, test)
      else {
        const { not, called, from, to, above, below, has, among, aboveSum } = test as Comparison
        if (not !== undefined) add(`${column} IS NOT ?`, not)
        if (called !== undefined) add(`${column} = ? COLLATE NOCASE`, called)
        if (from !== undefined && from !== '') add(`${column} >= ?`, from)
        if (to !== undefined && to !== '') add(`${column} <= ?`, to)
        if (above !== undefined) add(`${column} > ?`, above)
        if (below !== undefined) add(`${column} < ?`, below)
        if (among) {
          const [condition, given] = this.condition(among.kind, among.where)
          const theirs = this.column(among.kind, among.column)
          // One NULL among them would make NOT IN true of nothing.
          const held = `SELECT ${theirs} FROM ${among.kind.name} WHERE ${condition} AND ${theirs} IS NOT NULL`
          add(`${column} ${among.absent ? 'NOT IN' : 'IN'} (${held})`, ...given)
        }
        if (aboveSum) {
          const [condition, given] = this.condition(aboveSum.kind, aboveSum.where)
          const mine = `${this.column(aboveSum.kind, aboveSum.by)} = ${kind.name}.id`
          const sum = this.sumOf(aboveSum.kind, [aboveSum.column])
          const less = aboveSum.less ? ` - ${this.column(kind, aboveSum.less)}` : ''
          add(`${column}${less} > (SELECT ${sum} FROM ${aboveSum.kind.name} WHERE ${condition} AND ${mine})`, ...given)
        }
        for (const sql of this.typed(kind, has ?? '', [name])) add(...sql)
      }
    }
    return [parts.join(' AND ') || '1', values]
  }
}
