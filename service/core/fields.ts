import { readNumber, toFen } from '@/contract/money'
import { readList } from '@/contract/underscore-list'

/** A request that is answered with status -1 and this message; nothing of it is stored. */
export class Refusal extends Error {}

export const refuse = (message: string): never => {
  throw new Refusal(message)
}

/** Reads one field of a request. It gets what was sent (undefined where nothing was) and the field's name. */
export type Field<T> = (value: unknown, name: string, request?: Record<string, unknown>) => T
export type Fields = Record<string, Field<unknown>>
export type Values<F extends Fields> = { [K in keyof F]: ReturnType<F[K]> }

const plain = (value: unknown): string => (typeof value === 'string' ? value.trim() : typeof value === 'number' ? String(value) : '')

/** The label is the field's name in messages to the user. */
export const text =
  (label?: string, { max = 500 } = {}): Field<string> =>
  (value, name) => {
    if (value !== null && typeof value === 'object') refuse(`${label ?? name}格式不对`)
    const read = plain(value)
    return read.length > max ? refuse(`${label ?? name}不能超过${max}个字`) : read
  }

/** Text of several pages, such as stored rich text. */
export const longText = (label?: string) => text(label, { max: 200_000 })

/** A number with its fractions; undefined where the field is empty. */
export const number =
  (label?: string): Field<number | undefined> =>
  (value, name) => {
    if (!plain(value)) return
    return readNumber(plain(value)) ?? refuse(`${label ?? name}必须是数字`)
  }

/** A whole number; 0 where the field is empty. */
export const whole =
  (label?: string): Field<number> =>
  (value, name) => {
    const read = number(label)(value, name) ?? 0
    return Number.isSafeInteger(read) ? read : refuse(`${label ?? name}必须是整数`)
  }

/** The id of another record, 0 for none. */
export const id = whole

/** An amount in yuan, read into fen; 0 where the field is empty. */
export const money =
  (label?: string): Field<number> =>
  (value, name) =>
    toFen(number(label)(value, name))

/** The same for an amount that cannot be below 0, such as a price. */
export const price =
  (label: string): Field<number> =>
  (value, name) => {
    const fen = money(label)(value, name)
    return fen < 0 ? refuse(`${label}不能小于0`) : fen
  }

/** A day as "2026-12-26", or empty. */
export const day =
  (label?: string): Field<string> =>
  (value, name) => {
    const read = plain(value).slice(0, 10)
    // 31 February would be read as a day in March.
    const isDay = /^\d{4}-\d\d-\d\d$/.test(read) && !Number.isNaN(Date.parse(read)) && new Date(read).toISOString().startsWith(read)
    return !read || isDay ? read : refuse(`${label ?? name}不是有效日期`)
  }

/** One of the given texts; what is empty counts as the first of them when that is "". */
export const oneOf =
  <const T extends string>(choices: readonly T[], label?: string): Field<T> =>
  (value, name) =>
    choices.find((choice) => choice === plain(value)) ?? refuse(`${label ?? name}不正确`)

/** A mark that is on or off: "1" or "0". */
export const flag: Field<number> = (value, name) => Number(oneOf(['0', '1'])(value, name))

/** A comma list of ids. */
export const ids =
  (label?: string): Field<number[]> =>
  (value, name) =>
    (Array.isArray(value) ? value : plain(value).split(',')).filter((each) => plain(each)).map((each) => whole(label)(each, name))

/** A list text such as "1_2_3,4_5_6" as records with the given fields. */
export const records =
  <const K extends string>(fields: readonly K[], label?: string): Field<Record<K, string>[]> =>
  (value, name) =>
    (readList(plain(value), fields.length) ?? refuse(`${label ?? name}格式不对`)).map(
      (record) => Object.fromEntries(fields.map((field, at) => [field, text(label)(record[at], field)])) as Record<K, string>,
    )

/** Several texts, such as the addresses of pictures; one alone counts as a list of one. */
export const texts =
  (label?: string): Field<string[]> =>
  (value, name) =>
    (Array.isArray(value) ? value : value ? [value] : []).map((each) => text(label)(each, name))

/** Records that travel as one JSON text. Each is read by the given fields; a refusal says which one is meant. */
export const jsonRecords =
  <F extends Fields>(fields: F, label: string): Field<Values<F>[]> =>
  (value) => {
    let list: unknown
    try {
      list = JSON.parse(String(value))
    } catch {
      // answered below
    }
    if (!Array.isArray(list)) return refuse(`${label}数据格式不对`)
    return list.map((row: Record<string, unknown> | null, at) => {
      try {
        return Object.fromEntries(Object.entries(fields).map(([name, read]) => [name, read(row?.[name], name)])) as Values<F>
      } catch (error) {
        throw error instanceof Refusal ? new Refusal(`第${at + 1}个${label}：${error.message}`) : error
      }
    })
  }

/** A field that the app sends, since other services read it, and that means nothing here. */
export const ignored: Field<undefined> = () => undefined

/** The field may not be empty. */
export const required =
  <T>(field: Field<T>, label: string): Field<NonNullable<T>> =>
  (value, name) => {
    const read = field(value, name)
    const empty = read === undefined || read === null || read === '' || read === 0 || (Array.isArray(read) && !read.length)
    return empty ? refuse(`${label}不能为空`) : (read as NonNullable<T>)
  }

/** Undefined where the request does not name the field: the stored value stays. */
export const optional =
  <T>(field: Field<T>): Field<T | undefined> =>
  (value, name) =>
    value === undefined ? undefined : field(value, name)

/** The fields that a request names, without those that `optional` left undefined. */
export const given = <T extends object>(fields: T) =>
  Object.fromEntries(Object.entries(fields).filter(([, value]) => value !== undefined)) as Partial<{ [K in keyof T]: NonNullable<T[K]> }>

export interface SentFile {
  name: string
  content: Buffer
}

/** A file that came with a multipart request. */
export const file: Field<SentFile | undefined> = (value) =>
  value !== null && typeof value === 'object' && 'content' in value && Buffer.isBuffer(value.content) ? (value as SentFile) : undefined
