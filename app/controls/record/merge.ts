// Two people have changed the same record: what each of them changed goes together, field by field and line by line.
type Fields = Record<string, unknown>

const isFields = (value: unknown): value is Fields => !!value && typeof value === 'object' && !Array.isArray(value)
const isLines = (value: unknown): value is Fields[] => Array.isArray(value) && value.every(isFields)

/**
 * What makes up a place is one value, in however many fields. The address of the shop is its district. So are the amounts of a
 * payment, of which each makes the others.
 */
const isOneValue = (name: string) => /^region$|(^|_)(province|city|district)(_|$)|^shop_address$|^amounts$/.test(name)

const areChosen = (versions: Versions<unknown>): versions is Versions<unknown[]> =>
  Object.values(versions).every((value) => Array.isArray(value) && !value.some((each) => Object(each) === each))

/** A field may hold as text what came as a number. */
export const same = (one: unknown, other: unknown) =>
  Object(one) === one || Object(other) === other ? JSON.stringify(one) === JSON.stringify(other) : String(one ?? '') === String(other ?? '')

export interface Versions<T> {
  /** as it was when this person began */
  read: T
  /** as a colleague has left it */
  now: T
  /** as it stands in the form */
  typed: T
}

/**
 * The record as it is now, with what was typed on top. `wins` decides where both have changed the same. A line that one has removed and
 * the other has changed is there or not as the record has it now, and `unsure` hears of it.
 */
export function merge<T>({ read, now, typed }: Versions<T>, wins: 'now' | 'typed', unsure?: (line: Fields) => void): T {
  if (same(typed, read)) return now
  if (same(now, read) || same(now, typed)) return typed
  if (isFields(now) && isFields(typed)) {
    const before = (isFields(read) ? read : {}) as Fields
    const names = Object.keys({ ...now, ...typed })
    const merged = names.map((name) => {
      const versions = { read: before[name], now: now[name], typed: typed[name] }
      return [name, areChosen(versions) ? mergeChosen(versions) : merge(versions, wins, unsure)]
    })
    const valueIn = (fields: Fields) => Object.fromEntries(names.filter(isOneValue).map((name) => [name, fields[name]]))
    const [was, is, wanted] = [before, now, typed].map(valueIn)
    const value = same(wanted, was) || (wins === 'now' && !same(is, was)) ? is : wanted
    return { ...Object.fromEntries(merged), ...value } as T
  }
  if (isLines(read) && isLines(now) && isLines(typed)) {
    const key = keyOf({ read, now, typed })
    if (key) return mergeLines({ read, now, typed }, key, wins, unsure) as T
  }
  return { now, typed }[wins]
}

/** Pictures, rights: what either has added or taken away. */
const mergeChosen = ({ read, now, typed }: Versions<unknown[]>) => [
  ...typed.filter((each) => now.includes(each) || !read.includes(each)),
  ...now.filter((each) => !typed.includes(each) && !read.includes(each)),
]

/** What the lines of a stored record are told apart by: an id that no two of them share, else their goods, name or place. */
function keyOf({ read, now, typed }: Versions<Fields[]>) {
  const stored = [...read, ...now]
  const all = (name: string) => stored.every((line) => line[name])
  const ids = Object.keys(stored[0] ?? {}).filter((name) => /(^|_)id$|^order_sn$/.test(name) && name !== 'goods_id' && all(name))
  const own = ids.find((name) => [read, now].every((lines) => new Set(lines.map((line) => line[name])).size === lines.length))
  if (own) return (line: Fields) => String(line[own])
  if (all('goods_id')) return (line: Fields) => [line.goods_id, line.goods_attr].join()
  const named = ['name', 'date'].find(all)
  if (named) return byName(named, { read, now, typed })
  return read.length === now.length && read.length === typed.length && (() => '')
}

/** A line that only got another name is still the one that it was. */
function byName(name: string, { read, now, typed }: Versions<Fields[]>) {
  const former = new Map<Fields, Fields>()
  const without = (lines: Fields[], others: Fields[]) => lines.filter((line) => !others.some((other) => other[name] === line[name]))
  for (const lines of [now, typed])
    for (const line of without(lines, read)) {
      const was = without(read, lines).find((each) => same({ ...each, [name]: line[name] }, line))
      if (was) former.set(line, was)
    }
  return (line: Fields) => String((former.get(line) ?? line)[name])
}

type Lines = Map<string, Fields>

/** The same goods once more are a line of their own. */
function byKey(lines: Fields[], key: (line: Fields) => string): Lines {
  const named: Lines = new Map()
  for (const line of lines) {
    let times = 0
    while (named.has(`${key(line)} ${times}`)) times++
    named.set(`${key(line)} ${times}`, line)
  }
  return named
}

function mergeLines(
  versions: Versions<Fields[]>,
  key: (line: Fields) => string,
  ...how: [wins: 'now' | 'typed', unsure?: (line: Fields) => void]
) {
  const [, unsure] = how
  const [read, now, typed] = [versions.read, versions.now, versions.typed].map((lines) => byKey(lines, key)) as [Lines, Lines, Lines]
  const kept = [...typed].flatMap(([name, line]) => {
    const [before, theirs] = [read.get(name), now.get(name)]
    if (theirs) return [merge({ read: before, now: theirs, typed: line }, ...how) as Fields]
    if (before && !same(before, line)) unsure?.(line)
    return before ? [] : [line]
  })
  const further = [...now].flatMap(([name, line]) => {
    const before = read.get(name)
    if (typed.has(name) || same(before, line)) return []
    if (before) unsure?.(line)
    return [line]
  })
  return [...kept, ...further]
}
