import type { Component } from 'vue'
import type { Edge } from '@/app/controls/date/moments'
import type { Choice } from '@/app/controls/form/choices'
import type { States } from '@/contract/states'

interface Captioned {
  caption: string
  /** what else has to be chosen, or which tab in front, for this filter to be there; without it the filter is empty */
  when?: (values: Record<string, string | number>, tab: number) => boolean
}

interface Named extends Captioned {
  /** the request field */
  field: string
}

export interface ChoiceFilter extends Named {
  kind: 'choice'
  /** the empty text stands for all */
  choices: readonly Choice[]
  /** several at once, sent as their values joined by "," */
  many?: boolean
}

/** A choice from a list that the service holds; it is fetched when the filters are first opened. */
export interface ListedFilter extends Named {
  kind: 'listed'
  load: () => Promise<readonly Choice[]>
}

interface TextFilter extends Named {
  kind: 'text'
  placeholder: string
  /** the scanner stands beside it */
  scans?: boolean
}

export interface DatesFilter extends Captioned {
  kind: 'dates'
  /** said when the start would lie after the end; the former date stays. Each end may have its own words */
  disorder?: string | [start: string, end: string]
  ends: [start: string, end: string]
  /** the range that a panel with a button opens with; the first load knows nothing of it */
  usual?: [start: string, end: string]
}

/** The start or the end of a period, with its hour, on a line of its own. */
interface MomentFilter extends Named {
  kind: 'moment'
  edge: Edge
}

export type Row = Record<string, unknown>

/** How a record picker is spoken to. */
export interface PickerFace {
  /** fetches the component when it is first wanted */
  load: () => Promise<{ default: Component }>
  /** the property that takes the row chosen before */
  chosen: string
  /** its events */
  confirm: string
  close: string
  /** the fields of a row that hold its id and its name */
  id: string
  name: string
}

export interface RecordFilter extends Named {
  kind: 'record'
  picker: PickerFace
  /** stands in the field while nothing is chosen */
  placeholder?: string
  /** nothing loads without it; a text replaces the message */
  required?: boolean | string
  /** narrows what the picker offers, such as `{ is_enabled: '1' }` */
  only?: Row
  /** what stands behind the name of the chosen row, and how to read that row again once something was stored */
  more?: (row: Row) => string
  again?: (id: string | number) => Promise<Row | undefined>
}

export type Filter = ChoiceFilter | ListedFilter | TextFilter | DatesFilter | MomentFilter | RecordFilter

export const byChoice = (field: string, caption: string, choices: readonly Choice[], more?: Pick<ChoiceFilter, 'many'>): ChoiceFilter => ({
  kind: 'choice',
  field,
  caption,
  choices,
  ...more,
})

/** All states of a kind's table, or those with these codes. */
export const byState = (field: string, caption: string, states: States, codes: (string | number)[] = Object.keys(states)) =>
  byChoice(
    field,
    caption,
    codes.map((code) => ({ value: String(code), name: states[code]!.name })),
  )

export const byListed = (field: string, caption: string, load: ListedFilter['load']): ListedFilter => ({
  kind: 'listed',
  field,
  caption,
  load,
})

export const byText = (field: string, caption: string, placeholder = `请输入${caption}`): TextFilter => ({
  kind: 'text',
  field,
  caption,
  placeholder,
})

export const byDates = (start = 'start_time', end = 'end_time', caption = '起止日期'): DatesFilter => ({
  kind: 'dates',
  caption,
  ends: [start, end],
})

/** From one moment to another. */
export const byMoments = (): MomentFilter[] => [
  { kind: 'moment', field: 'start_time', caption: '开始时间', edge: 'start' },
  { kind: 'moment', field: 'end_time', caption: '结束时间', edge: 'end' },
]

export const fieldsOf = (filter: Filter) => (filter.kind === 'dates' ? filter.ends : [filter.field])

export const isRequired = (filter: Filter): filter is RecordFilter => filter.kind === 'record' && !!filter.required
