import type { EditedSince, Question, RefusedRow } from '@/contract/envelope'
import { readNumber, toFen } from '@/contract/money'
import { readList } from '@/contract/underscore-list'

/** A request that is answered with status -1 and this message; nothing of it is stored. */
export class Refusal extends Error {
  constructor(
    message: string,
    /** by what the app knows the refusal, whatever its words */
    readonly known: Partial<Pick<RefusedRow, 'row'> & Pick<EditedSince, 'editedSince'> & Pick<Question, 'yes' | 'data'>> = {},
  ) {
    super(message)
  }
}

/** Where a step is refused, people also read what they can do about it. */
export function orTell<T>(step: () => T, wayOut: string): T {
  try {
    return step()
  } catch (error) {
    throw error instanceof Refusal ? new Refusal(`${error.message}${wayOut}`, error.known) : error
  }
}

export const refuse = (message: string): never => {
  throw new Refusal(message)
}

/**
 * Asks the user before anything is stored. After a yes the app sends the request again, with `agreed` over its fields: they say what was read,
 * so that the user is asked anew where it has changed meanwhile.
 */
export const askFirst = (question: string, agreed: object, yes = '确定'): never => {
  throw new Refusal(question, { yes, data: agreed })
}

const wrong = (row: string, what: string): never => {
  throw new Refusal(row + what, { row })
}

/** Reads one field of a request. It gets what was sent (undefined where nothing was) and the field's name. */
export type Field<T> = (value: unknown, name: string, request?: Record<string, unknown>) => T
/** What a field tells of itself, so that the test of every endpoint can make requests that it accepts. */
export interface Shape {
  choices?: readonly string[]
  /** the fields of the record that it holds, or of each record of its list */
  inner?: Fields
  isList?: boolean
}
const shaped = <T>(shape: Shape | Field<unknown>, field: Field<T>): Field<T> => Object.assign(field, shape)

export type Fields = Record<string, Field<unknown>>
export type Values<F extends Fields> = { [K in keyof F]: ReturnType<F[K]> }

/** What was sent as a trimmed text. Readers start from this: `String(value)` lets a request make it throw. */
function plain(value: unknown, label: string): string {
  if (value !== null && typeof value === 'object') wrong(label, '格式不对')
  return typeof value === 'string' ? value.trim() : typeof value === 'number' ? String(value) : ''
}

/** One request holds up all others while it is answered, so no list in it is longer. */
export const MAX_LIST = 2000

const limited = <T>(list: T[], label: string) => (list.length > MAX_LIST ? wrong(label, `一次不能超过${MAX_LIST}项`) : list)

/** The label is the field's name in messages to the user. */
export const text =
  (label?: string, { max = 500 } = {}): Field<string> =>
  (value, name) => {
    const read = plain(value, label ?? name)
    return read.length > max ? wrong(label ?? name, `不能超过${max}个字`) : read
  }

/** Text of several pages, such as stored rich text. */
export const longText = (label?: string) => text(label, { max: 200_000 })

/** A name as people see it: one that differs only in what nobody sees would pass for another one. */
export const visible = (name: string) =>
  name
    .replace(/\s+/g, ' ')
    .replace(/[\p{Default_Ignorable_Code_Point}\p{Cc}\u2800]/gu, '')
    .trim()

export const nameText = (label: string, { max = 50 } = {}): Field<string> => {
  const read = text(label, { max })
  return (value, name) => visible(read(value, name))
}

/** A number with its fractions; undefined where the field is empty. */
export const number =
  (label?: string): Field<number | undefined> =>
  (value, name) => {
    const typed = plain(value, label ?? name)
    if (!typed) return
    return (typed.length < 40 ? readNumber(typed) : undefined) ?? wrong(label ?? name, '必须是数字')
  }

/** A whole number; 0 where the field is empty. */
export const whole =
  (label?: string): Field<number> =>
  (value, name) => {
    const read = number(label)(value, name) ?? 0
    return Number.isSafeInteger(read) ? read : wrong(label ?? name, '必须是整数')
  }

/** The id of another record, 0 for none. */
export const id = whole

/** An amount in yuan, read into fen; 0 where the field is empty. */
export const money =
  (label?: string): Field<number> =>
  (value, name) =>
    toFen(number(label)(value, name))

/** A number that is not below `least`; an empty one counts as 0. */
export const atLeast =
  (least: number, read: (label: string) => Field<number | undefined>, label: string): Field<number> =>
  (value, name) => {
    const sent = read(label)(value, name) ?? 0
    return sent < least ? wrong(label, `不能小于${least}`) : sent
  }

/** An amount that cannot be below 0, such as a price. */
export const price = (label: string) => atLeast(0, money, label)

/** A day as "2026-02-27", or empty. It may come as "2026-2-27" or "2026/2/27", and with a time after it. */
export const day =
  (label?: string): Field<string> =>
  (value, name) => {
    const typed = plain(value, label ?? name)
    if (!typed) return ''
    const [, year, month = '', date = ''] = /^(\d{4})[-/](\d\d?)[-/](\d\d?)(?:$|[ T])/.exec(typed) ?? []
    const read = `${year}-${month.padStart(2, '0')}-${date.padStart(2, '0')}`
    // 31 February would be read as a day in March.
    const isDay = year && !Number.isNaN(Date.parse(read)) && new Date(read).toISOString().startsWith(read)
    return isDay ? read : wrong(label ?? name, '不是有效日期')
  }

/** A day with its time where one is sent, as "2026-02-27 09:05:00"; the time may come as "9:5". */
export const dayAndTime =
  (label?: string): Field<string> =>
  (value, name) => {
    const date = day(label)(value, name)
    const time = plain(value, label ?? name).split(/[ T]+/)[1]
    if (!time) return date
    const [, ...parts] = /^([01]?\d|2[0-3]):([0-5]?\d)(?::([0-5]?\d))?$/.exec(time) ?? wrong(label ?? name, '不是有效时间')
    return `${date} ${parts.map((part = '') => part.padStart(2, '0')).join(':')}`
  }

/** One of the given texts; what is empty counts as the first of them when that is "". */
export const oneOf = <const T extends string>(choices: readonly T[], label?: string): Field<T> =>
  shaped({ choices }, (value, name) => choices.find((choice) => choice === plain(value, label ?? name)) ?? wrong(label ?? name, '不正确'))

/** What a table holds under the sent key; undefined where the field is empty. Any text as a key would also find "constructor". */
export function entryOf<T>(table: Record<string, T>, label?: string): Field<T | undefined> {
  const key = oneOf(['', ...Object.keys(table)], label)
  return shaped(key, (value, name) => table[key(value, name)])
}

/** One of these codes, as a number. With "" among them the field may be empty, and is then 0. */
export function code(codes: readonly (number | string)[], label: string): Field<number> {
  const read = oneOf(codes.map(String), label)
  return shaped(read, (value, name) => Number(read(value, name)))
}

/** The same for the codes of a table. */
export const numberIn = (table: object, label: string) => code(['', ...Object.keys(table)], label)

/** The `value` of one of the choices that a form offers, or the empty text. */
export const choiceOf = (choices: readonly { value: string }[], label: string) =>
  oneOf([...new Set(['', ...choices.map(({ value }) => value)])], label)

/** A mark that is on or off: "1" or "0". */
export const flag: Field<number> = (value, name) => Number(oneOf(['0', '1'])(value, name))

/** A comma list of ids in which one may come again, such as the stops of a route. */
export const orderedIds =
  (label?: string): Field<number[]> =>
  (value, name) =>
    limited(Array.isArray(value) ? value : plain(value, label ?? name).split(','), label ?? name)
      .filter((each) => plain(each, label ?? name))
      .map((each) => whole(label)(each, name))

/** A comma list of ids. One that is there twice counts once. */
export const ids =
  (label?: string): Field<number[]> =>
  (value, name) => [...new Set(orderedIds(label)(value, name))]

/** A list text such as "1_2_3,4_5_6" as records with the given fields. */
export const records =
  <const K extends string>(fields: readonly K[], label?: string): Field<Record<K, string>[]> =>
  (value, name) => {
    const sent = plain(value, label ?? name)
    limited(sent.split(',', MAX_LIST + 1), label ?? name)
    return (readList(sent, fields.length) ?? wrong(label ?? name, '格式不对')).map(
      (parts) =>
        Object.fromEntries(fields.map((field, at) => [field, text(label && `${label}备注`)(parts[at], field)])) as Record<K, string>,
    )
  }

/** The past of the goods is looked up for each line. So a document has few lines of the same goods, and these fields say which. */
const MOST_ALIKE = 50
export const fewAlike = <Told extends string, Line extends { [Name in Told]?: unknown }>(
  read: Field<Line[]>,
  ...told: Told[]
): Field<Line[]> =>
  shaped(read, (value, name, sent) => {
    const lines = read(value, name, sent)
    const times = new Map<string, number>()
    lines.forEach((line, at) => {
      // As they are read: "007" names the goods that "7" does.
      const goods = told.map((field) => Number(line[field]) || 0).join()
      times.set(goods, (times.get(goods) ?? 0) + 1)
      if (times.get(goods)! > MOST_ALIKE) refuse(`第${at + 1}行：同一种商品一次最多写${MOST_ALIKE}行，请合并数量`)
    })
    return lines
  })

/** Several texts, such as the addresses of pictures; one alone counts as a list of one. */
export const texts =
  (label?: string): Field<string[]> =>
  (value, name) =>
    limited(Array.isArray(value) ? value : value ? [value] : [], label ?? name).map((each) => text(label)(each, name))

export const readFields = <F extends Fields>(fields: F, sent: Record<string, unknown>) =>
  Object.fromEntries(Object.entries(fields).map(([name, read]) => [name, read(sent[name], name, sent)])) as Values<F>

/** Records and lists of them come as they are or, as in a multipart request, as a JSON text. */
function unpacked(value: unknown, label: string): unknown {
  if (typeof value !== 'string') return value
  try {
    return value.trim() ? JSON.parse(value) : undefined
  } catch {
    return refuse(`${label}数据格式不对`)
  }
}

/** A record with fields of its own. Where none is sent, each of them is read as empty. */
export const nested = <F extends Fields>(fields: F, label: string): Field<Values<F>> =>
  shaped({ inner: fields }, (value) => {
    const sent = unpacked(value, label) ?? {}
    if (typeof sent !== 'object' || (Array.isArray(sent) && sent.length)) refuse(`${label}数据格式不对`)
    return readFields(fields, sent as Record<string, unknown>)
  })

/** A list of such records; a refusal says which one is meant. No list is refused: it must not pass for one that was emptied. */
export const jsonRecords = <F extends Fields>(fields: F, label: string): Field<Values<F>[]> =>
  shaped({ inner: fields, isList: true }, (value, name) => {
    const list = unpacked(value, label)
    if (!Array.isArray(list)) return refuse(`${label}数据格式不对`)
    return limited(list, label).map((row, at) => {
      try {
        return nested(fields, label)(row, name)
      } catch (error) {
        throw error instanceof Refusal ? new Refusal(`第${at + 1}个${label}：${error.message}`) : error
      }
    })
  })

/** A field that the app sends, since other services read it, and that means nothing here. */
export const ignored: Field<undefined> = () => undefined

/** The field may not be empty. */
export const required = <T>(field: Field<T>, label: string): Field<NonNullable<T>> =>
  shaped(field, (value, name, request) => {
    const read = field(value, name, request)
    const empty = read === undefined || read === null || read === '' || read === 0 || (Array.isArray(read) && !read.length)
    return empty ? wrong(label, '不能为空') : (read as NonNullable<T>)
  })

/** Undefined where the request does not name the field: the stored value stays. */
export const optional = <T>(field: Field<T>): Field<T | undefined> =>
  shaped(field, (value, name, request) => (value === undefined ? undefined : field(value, name, request)))

/** What somebody has agreed to when `askFirst` asked: empty until then, and undefined from whoever cannot be asked, such as samples. */
export const agreedTo = <T>(field: Field<T>) => Object.assign(optional(field), { isAnswer: true })

/** The fields that a request names, without those that `optional` left undefined. */
export const given = <T extends object>(fields: T) =>
  Object.fromEntries(Object.entries(fields).filter(([, value]) => value !== undefined)) as Partial<{ [K in keyof T]: NonNullable<T[K]> }>

/** What a new record has where nothing is typed. */
export const noTexts = <T extends object>(fields: T) =>
  Object.fromEntries(Object.keys(fields).map((name) => [name, ''])) as Record<keyof T, string>

export interface SentFile {
  name: string
  content: Buffer
}

export const isFile = (value: unknown): value is SentFile =>
  value !== null && typeof value === 'object' && 'content' in value && Buffer.isBuffer(value.content)

/** A file that came with a multipart request. */
export const file: Field<SentFile | undefined> = (value) => (isFile(value) ? value : undefined)
