// The kinds of records, as the areas declare them in their `tables.ts`.

export type ColumnType = 'whole' | 'real' | 'text'

/**
 * A record kind is one table: the record as JSON, and a computed column for each field that lists filter or sort by.
 * The JSON is the only truth, so a new column or index is there for old records as well.
 */
export interface Kind<T = object, Id extends string = string, Column extends string = string> {
  name: string
  /** the record's own name for its id, such as `goods_id` */
  id: Id
  /** what users call such a record, as in "没有找到客户" */
  label: string
  /** the field with the name that people know such a record by; the log speaks of it so */
  named?: string
  columns: Record<string, ColumnType>
  indexes: string[][]
  /** columns with the id of another record, and the columns with its name as it was then: searches know its present name too */
  called: Partial<Record<string, [kind: Kind, name: string]>>
  /** texts of several pages: a list has the beginning of each, the record alone has it whole */
  long: string[]
  /** columns with names as they were, each with the condition that a word is in what those things are called by now */
  present: Partial<Record<string, (word: string) => object>>
  /** people decide about such records: their edits are counted (`revisions.ts`) */
  reviewed: boolean
  /** lines of documents: the specification that one names by its `goods_attr` is never deleted */
  namesGoods: boolean
  /** where ids begin, for kinds whose ids must never meet those of another */
  firstId: number
  /** only for the type checker */
  types?: { record: T; column: Column }
}

interface Layout<Id, Column extends string> {
  id?: Id
  label?: string
  columns?: Record<Column, ColumnType>
  /** each names the columns that a list filters by, then the one it sorts by */
  indexes?: NoInfer<Column | 'id'>[][]
  called?: { [Id in Column]?: [kind: Kind, name: NoInfer<Column>] }
  present?: { [Name in Column]?: (word: string) => object }
  firstId?: number
  reviewed?: boolean
  namesGoods?: boolean
}

export const kinds = new Map<string, Kind>()

/**
 * Declares a record kind: `kind<Car>('cars')({ id: 'car_id', label: '车辆', columns: { plate: 'text' }, indexes: [['plate']] })`.
 * It takes two calls, since the record's type is given and the names of its id and columns are inferred.
 */
export const kind =
  <T extends object>(name: string) =>
  <Id extends (keyof T & string) | 'id' = 'id', Column extends keyof T & string = never>(
    layout: Layout<Id, Column> & { named?: keyof T & string; long?: (keyof T & string)[] } = {},
  ) => {
    if (kinds.has(name)) throw new Error(`two record kinds are called ${name}`)
    kinds.set(name, {
      name,
      id: 'id',
      label: '记录',
      columns: {},
      indexes: [],
      called: {},
      long: [],
      present: {},
      reviewed: false,
      namesGoods: false,
      firstId: 1,
      ...layout,
    })
    return kinds.get(name) as Kind<T, Id, Column | Id | 'id'>
  }
