// What can be asked of the store: conditions, sorting and grouping, checked against a kind's columns.
import type { Kind } from './kinds'
import type { Sql } from './search'

export type Value = string | number | null
type Test = Value | readonly Value[] | Comparison
export interface Comparison {
  not?: Value
  from?: Value
  to?: Value
  above?: Value
  below?: Value
  has?: string
  /** the same text, without regard to capitals */
  called?: string
  among?: { kind: Kind; column: string; where: Where; absent?: true }
  aboveSum?: { kind: Kind; column: string; by: string; where: Where; less?: string }
}

/** What somebody typed, and the columns in which to look for each word of it. */
interface Typed<Column extends string> {
  text: string
  columns: Column[]
}

export type Conditions<Column extends string> = {
  [Name in Column | 'any']?: Name extends 'any'
    ? Conditions<Column>[] | Typed<Column>
    : string extends Name
      ? Test | Conditions<string>[] | Typed<string>
      : Test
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
 * was paid on it. `less` is a column of its own that lowers it, such as what came back.
 */
export const aboveSum = <C extends string>(
  kind: Kind<object, string, C>,
  column: NoInfer<C>,
  by: NoInfer<C>,
  where: Conditions<NoInfer<C>>,
  less?: string,
): Comparison => ({
  aboveSum: { kind, column, by, where: where as Where, less },
})

/** The condition that these columns hold each word of the text, whichever of them: `any: anyHas(key, 'name', 'phone')`. */
export const anyHas = <C extends string>(text: string, ...columns: C[]): Typed<C> => ({ text, columns })

/** What was typed, and the columns of names and codes: a record that is called so comes before all others, whatever the order. */
export type CalledFirst<Column extends string> = [text: string, ...columns: Column[]]

export interface Query<Column extends string> {
  where?: Conditions<Column>
  /** the newest first if not given */
  order?: Sorting<Column>
  calledFirst?: CalledFirst<Column>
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
  where: Sql[]
  order: string
  /** adds one of the columns up, with a row for each value of the others */
  sum?: { of: string; by: string }
  calledFirst?: CalledFirst<string>
  limit?: number
  offset?: number
}

/** How much of a time, written as "2026-12-26 09:30:00", names the period. */
export const PERIODS = { year: 4, month: 7, day: 10 }

export interface Grouping<Column extends string, By extends string, Sum extends string> extends Omit<
  Query<Column>,
  'order' | 'calledFirst'
> {
  /** a row for each value of these columns */
  by?: readonly By[]
  /** a row for each period of a time column, such as `['month', 'add_time']`; with `by`, for each of both */
  per?: readonly [keyof typeof PERIODS, Column]
  /** under names of your choice: the sum of a column, or of the product of two, or how many different values it holds */
  sums?: Record<Sum, Column | readonly [Column, Column] | { variety: Column }>
  /** what the rows are grouped by, rising, if not given */
  order?: Sorting<NoInfer<By | Sum> | 'count' | 'period'>
}
export type Total<T, By extends string, Sum extends string> = Pick<T, By & keyof T> & Record<Sum | 'count', number> & { period: string }
