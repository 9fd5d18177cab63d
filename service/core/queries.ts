// What can be asked of the store: conditions, sorting and grouping, checked against a kind's columns.
import type { Kind } from './kinds'

export type Value = string | number | null
type Test = Value | readonly Value[] | Comparison
export interface Comparison {
  not?: Value
  from?: Value
  to?: Value
  above?: Value
  below?: Value
  has?: string
  among?: { kind: Kind; column: string; where: Where; absent?: true }
  aboveSum?: { kind: Kind; column: string; by: string; where: Where }
}

export type Conditions<Column extends string> = {
  [Name in Column | 'any']?: Name extends 'any' ? Conditions<Column>[] : string extends Name ? Test | Conditions<string>[] : Test
}
type ColumnOf<K extends Kind> = NonNullable<K['types']>['column']

/**
 * Conditions by column, all of which must hold; `any` lists alternatives. Undefined and empty `has` ask for nothing.
 * Conditions that are put together outside the query say whose they are: `Where<typeof Customers>`.
 */
export type Where<K extends Kind = Kind> = Conditions<ColumnOf<K>>

/** Column names; "-" before one sorts downwards. */
export type Sorting<Name extends string> = readonly (Name | `-${Name}`)[]
export type Order<K extends Kind> = Sorting<ColumnOf<K>>

/** The condition that a column holds what a column of other records holds; `notAmong` is its opposite. */
export const among = <C extends string>(kind: Kind<object, string, C>, column: NoInfer<C>, where: Conditions<NoInfer<C>>): Comparison => ({
  among: { kind, column, where: where as Where },
})

export const notAmong: typeof among = (...others) => ({ among: { ...among(...others).among!, absent: true } })

/**
 * The condition that a column exceeds the sum of a column over the other records that name this one in `by`, such as what
 * was paid on it.
 */
export const aboveSum = <C extends string>(
  kind: Kind<object, string, C>,
  column: NoInfer<C>,
  by: NoInfer<C>,
  where: Conditions<NoInfer<C>>,
): Comparison => ({
  aboveSum: { kind, column, by, where: where as Where },
})

/** The condition that one of these columns holds the text. */
export const anyHas = <C extends string>(key: string, ...columns: C[]) =>
  key ? columns.map((column) => ({ [column]: { has: key } }) as Record<C, { has: string }>) : undefined

export interface Query<Column extends string> {
  where?: Conditions<Column>
  /** the newest first if not given */
  order?: Sorting<Column>
  limit?: number
  offset?: number
}

/**
 * A SELECT of the caller's own SQL, for what joins tables. The company's condition is on the first table of `from`; the others are
 * joined on it.
 */
export interface Joined {
  columns: string
  from: string
  where: [condition: string, ...values: Value[]][]
  order: string
  limit?: number
  offset?: number
}

/** How much of a time, written as "2026-12-26 09:30:00", names the period. */
export const PERIODS = { year: 4, month: 7, day: 10 }

export interface Grouping<Column extends string, By extends string, Sum extends string> extends Omit<Query<Column>, 'order'> {
  /** a row for each value of these columns */
  by?: readonly By[]
  /** a row for each period of a time column, such as `['month', 'add_time']`; with `by`, for each of both */
  per?: readonly [keyof typeof PERIODS, Column]
  /** under names of your choice: the sum of a column, or of the product of two */
  sums?: Record<Sum, Column | readonly [Column, Column]>
  /** what the rows are grouped by, rising, if not given */
  order?: Sorting<NoInfer<By | Sum> | 'count' | 'period'>
}
export type Total<T, By extends string, Sum extends string> = Pick<T, By & keyof T> & Record<Sum | 'count', number> & { period: string }
