// Two people have changed the same record: what each of them changed goes together, field by field and line by line.
type Fields = Record<string, unknown>

const isFields = (value: unknown): value is Fields => !!value && typeof value === 'object' && !Array.isArray(value)
const isLines = (value: unknown): value is Fields[] => Array.isArray(value) && value.every(isFields)

const areChosen = (versions: Versions<unknown>): versions is Versions<unknown[]> =>
  Object.values(versions).every((value) => Array.isArray(value) && !value.some((each) => Object(each) === each))

/** A field may hold as text what came as a number. */
export const same = (one: unknown, other: unknown) =>
  Object(one) === one || Object(other) === other ? JSON.stringify(one) === JSON.stringify(other) : String(one ?? '') === String(other ?? '')

/**
 * Fields that mean something only together, such as a quantity and its unit: one value, which is either person's as a whole. A field
 * may be part of several. The names count in the lines of a form too.
 */
export type Together = readonly (readonly string[])[]

interface How {
  /** whose it is where both have changed the same */
  wins: 'now' | 'typed'
  together?: Together
  /** hears of a line that one has removed and the other has changed: it is there or not as the record has it now */
  unsure?: (line: Fields) => void
}

export interface Versions<T> {
  /** as it was when this person began */
  read: T
  /** as a colleague has left it */
  now: T
  /** as it stands in the form */
  typed: T
}

/** The record as it is now, with what was typed on top. */
export function merge<T>({ read, now, typed }: Versions<T>, how: How): T {
  if (same(typed, read)) return now
  if (same(now, read) || same(now, typed)) return typed
  const versions = { read, now, typed }
  if (isFields(now) && isFields(typed)) return mergeFields({ read: isFields(read) ? read : {}, now, typed }, how) as T
  if (areChosen(versions)) return mergeChosen(versions) as T
  if (isLines(read) && isLines(now) && isLines(typed)) {
    const key = keyOf({ read, now, typed })
    if (key) return mergeLines({ read, now, typed }, key, how) as T
  }
  return versions[how.wins]
}

function mergeFields(versions: Versions<Fields>, how: How): Fields {
  const { read, now, typed } = versions
  const winner = versions[how.wins]
  const decided = decidedBy(winner, winner === now ? typed : now, read, how.together)
  const merged = Object.keys({ ...now, ...typed }).map((name) => [
    name,
    decided.has(name) ? winner[name] : merge({ read: read[name], now: now[name], typed: typed[name] }, how),
  ])
  return Object.fromEntries(merged) as Fields
}

/** The fields that are the winner's alone: each value that both have changed, and what the other one has changed to go with it. */
function decidedBy(winner: Fields, other: Fields, read: Fields, together: Together = []): Set<string> {
  const differ = (one: Fields, two: Fields) => (name: string) => !same(one[name], two[name])
  const changed = together.filter((value) => value.some(differ(other, read)))
  const contested = (name: string) => decided.has(name) && differ(other, winner)(name)
  const decided = new Set(changed.filter((value) => value.some(differ(winner, read))).flat())
  for (let before = -1; before !== decided.size;) {
    before = decided.size
    for (const name of changed.filter((value) => value.some(contested)).flat()) decided.add(name)
  }
  return decided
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

function mergeLines(versions: Versions<Fields[]>, key: (line: Fields) => string, how: How) {
  const { unsure } = how
  const [read, now, typed] = [versions.read, versions.now, versions.typed].map((lines) => byKey(lines, key)) as [Lines, Lines, Lines]
  const kept = [...typed].flatMap(([name, line]) => {
    const [before, theirs] = [read.get(name), now.get(name)]
    if (theirs) return [merge({ read: before, now: theirs, typed: line }, how) as Fields]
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
