import Database from 'libsql'

/**
 * A record kind is one table: the record as JSON, and a computed column for each field that lists filter or sort by.
 * The JSON is the only truth, so a new column or index is there for old records as well.
 */
export interface Kind<T> {
  name: string
  /** the record's own name for its id, such as `goods_id` */
  id: string
  columns: Record<string, 'whole' | 'real' | 'text'>
  indexes: string[][]
  /** where ids begin, for kinds whose ids must never meet those of another */
  firstId: number
  record?: T
}

const kinds = new Map<string, Kind<unknown>>()

/** Declares a record kind. Each entry of `indexes` names the columns that a list filters by, then the one it sorts by. */
export function kind<T extends object>(
  name: string,
  { id = 'id', columns = {}, indexes = [], firstId = 1 }: Partial<Omit<Kind<T>, 'name' | 'record'>> = {},
): Kind<T> {
  if (kinds.has(name)) throw new Error(`two record kinds are called ${name}`)
  const made: Kind<T> = { name, id, columns, indexes, firstId }
  kinds.set(name, made as Kind<unknown>)
  return made
}

type Value = string | number | null
type Test = Value | Value[] | { not?: Value; from?: Value; to?: Value; above?: Value; below?: Value; has?: string; among?: Found }
/** What a column of other records holds. */
export interface Found {
  kind: Kind<object>
  column: string
  where: Where
}
/** Conditions by column, all of which must hold; `any` lists alternatives. Undefined and empty `has` ask for nothing. */
export type Where = { [column: string]: Test | undefined | Where[] }

export interface Query {
  where?: Where
  /** column names, "-" before one sorts downwards; the newest first if not given */
  order?: string[]
  limit?: number
  offset?: number
}

/** SQL for a column that holds a text, whatever its case. */
export const holds = (column: string) => `instr(lower(${column}), lower(?)) > 0`

const TYPES = { whole: 'INTEGER', real: 'REAL', text: 'TEXT' }

export class Store {
  private readonly db: Database.Database
  private readonly statements = new Map<string, Database.Statement>()

  constructor(file = ':memory:') {
    this.db = new Database(file)
    this.db.exec('PRAGMA busy_timeout = 5000')
    this.db.exec('PRAGMA journal_mode = WAL')
    this.db.exec('PRAGMA synchronous = FULL')
    this.db.exec('PRAGMA temp_store = MEMORY')
    for (const each of kinds.values()) this.prepareTable(each)
    this.measure()
  }

  /** Lets SQLite learn how selective each index is. Without that it reads whole tables in the order of their ids. */
  measure() {
    this.db.exec('PRAGMA analysis_limit = 1000')
    this.db.exec('ANALYZE')
  }

  private prepareTable({ name, columns, indexes, firstId }: Kind<unknown>) {
    const known = new Set(this.db.prepare(`SELECT name FROM pragma_table_xinfo('${name}')`).pluck().all() as string[])
    if (!known.size) {
      this.db.exec(`CREATE TABLE ${name} (id INTEGER PRIMARY KEY AUTOINCREMENT, company INTEGER NOT NULL, data TEXT NOT NULL)`)
      if (firstId > 1) this.db.exec(`INSERT INTO sqlite_sequence (name, seq) VALUES ('${name}', ${firstId - 1})`)
    }
    for (const [column, type] of Object.entries(columns)) {
      if (!known.has(column))
        this.db.exec(
          `ALTER TABLE ${name} ADD COLUMN ${column} ${TYPES[type]} GENERATED ALWAYS AS (CAST(json_extract(data, '$.${column}') AS ${TYPES[type]})) VIRTUAL`,
        )
    }
    for (const index of [[], ...indexes]) {
      this.db.exec(`CREATE INDEX IF NOT EXISTS ${[name, ...index, 'index'].join('_')} ON ${name} (${['company', ...index].join(', ')})`)
    }
  }

  statement(sql: string): Database.Statement {
    let statement = this.statements.get(sql)
    if (!statement) this.statements.set(sql, (statement = this.db.prepare(sql)))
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
      throw error
    }
  }

  /** The records of one company; 0 holds what belongs to none. */
  company(company: number): Records {
    return new Records(this, company)
  }

  /** Reads across companies, for the moments before the company is known. Each record names its own. */
  everywhere(): Records<{ company: number }> {
    return new Records(this, undefined)
  }

  close() {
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

  add<T extends object>(kind: Kind<T>, record: Omit<T, never> | Partial<T>): T {
    const { [kind.id]: _, ...data } = record as Record<string, unknown>
    const { lastInsertRowid } = this.store
      .statement(`INSERT INTO ${kind.name} (company, data) VALUES (?, ?)`)
      .run(this.company, JSON.stringify(data))
    return { ...data, [kind.id]: Number(lastInsertRowid) } as T
  }

  get<T extends object>(kind: Kind<T>, id: number): (T & Also) | undefined {
    return this.first(kind, { id })
  }

  /** Changes the given fields and returns the whole record; undefined where this company has no such record. */
  change<T extends object>(kind: Kind<T>, id: number, fields: Partial<T>): T | undefined {
    const before = this.get(kind, id)
    if (!before) return
    const { [kind.id]: _, ...data } = { ...before, ...fields } as Record<string, unknown>
    this.store.statement(`UPDATE ${kind.name} SET data = ? WHERE id = ?`).run(JSON.stringify(data), id)
    return { ...data, [kind.id]: id } as T
  }

  remove<T extends object>(kind: Kind<T>, id: number): boolean {
    const [condition, values] = this.condition(kind, { id })
    return this.store.statement(`DELETE FROM ${kind.name} WHERE ${condition}`).run(...values).changes > 0
  }

  first<T extends object>(kind: Kind<T>, where: Where = {}, order?: string[]): (T & Also) | undefined {
    return this.find(kind, { where, order, limit: 1 })[0]
  }

  find<T extends object>(kind: Kind<T>, { where = {}, order = ['-id'], limit = -1, offset = 0 }: Query = {}): (T & Also)[] {
    const [condition, values] = this.condition(kind, where)
    const sorted = order.map((name) => (name.startsWith('-') ? `${this.column(kind, name.slice(1))} DESC` : this.column(kind, name)))
    const rows = this.store
      .statement(`SELECT id, company, data FROM ${kind.name} WHERE ${condition} ORDER BY ${sorted.join(', ')} LIMIT ? OFFSET ?`)
      .all(...values, limit, offset) as Row[]
    return rows.map((row) => ({ ...JSON.parse(row.data), [kind.id]: row.id, ...(this.company === undefined && { company: row.company }) }))
  }

  count<T extends object>(kind: Kind<T>, where: Where = {}): number {
    return this.total(kind, 'COUNT(*)', where)
  }

  /** How many different values the column holds. */
  variety<T extends object>(kind: Kind<T>, column: string, where: Where = {}): number {
    return this.total(kind, `COUNT(DISTINCT ${this.column(kind, column)})`, where)
  }

  /** The sum of a column; with `times`, of its product with another one. */
  sum<T extends object>(kind: Kind<T>, column: string, where: Where = {}, times?: string): number {
    const factor = times ? ` * ${this.column(kind, times)}` : ''
    return this.total(kind, `COALESCE(SUM(${this.column(kind, column)}${factor}), 0)`, where)
  }

  private total<T extends object>(kind: Kind<T>, what: string, where: Where): number {
    const [condition, values] = this.condition(kind, where)
    const statement = this.store.statement(`SELECT ${what} AS total FROM ${kind.name} WHERE ${condition}`)
    return (statement.get(...values) as { total: number }).total
  }

  private column(kind: Kind<never> | Kind<object>, name: string): string {
    if (name === 'id' || name === kind.id) return 'id'
    if (!Object.hasOwn(kind.columns, name)) throw new Error(`${kind.name} has no column ${name}`)
    return name
  }

  private condition<T extends object>(kind: Kind<T>, where: Where): [string, Value[]] {
    const parts = this.company === undefined ? [] : ['company = ?']
    const values: Value[] = this.company === undefined ? [] : [this.company]
    const add = (sql: string, ...given: Value[]) => {
      parts.push(sql)
      values.push(...given)
    }
    const inner = new Records(this.store, undefined)
    for (const [name, test] of Object.entries(where)) {
      if (test === undefined) continue
      if (name === 'any') {
        const choices = (test as Where[]).map((choice) => inner.condition(kind, choice))
        add(`(${choices.map(([sql]) => sql).join(' OR ')})`, ...choices.flatMap(([, given]) => given))
        continue
      }
      const column = this.column(kind, name)
      if (Array.isArray(test)) add(`${column} IN (SELECT value FROM json_each(?))`, JSON.stringify(test))
      else if (test === null) add(`${column} IS NULL`)
      else if (typeof test !== 'object') add(`${column} = ?`, test)
      else {
        const { not, from, to, above, below, has, among } = test as Exclude<Test, Value | Value[]>
        if (not !== undefined) add(`${column} IS NOT ?`, not)
        if (from !== undefined && from !== '') add(`${column} >= ?`, from)
        if (to !== undefined && to !== '') add(`${column} <= ?`, to)
        if (above !== undefined) add(`${column} > ?`, above)
        if (below !== undefined) add(`${column} < ?`, below)
        if (among) {
          const [condition, given] = this.condition(among.kind, among.where)
          add(`${column} IN (SELECT ${this.column(among.kind, among.column)} FROM ${among.kind.name} WHERE ${condition})`, ...given)
        }
        if (has) add(holds(column), has)
      }
    }
    return [parts.join(' AND ') || '1', values]
  }
}
