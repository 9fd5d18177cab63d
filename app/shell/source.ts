// A record that is shown remembers how it was read, and goes by that into the sheet that changes it.
export interface Source<T = unknown> {
  /** tells the service how it was read */
  asRead(): string
  /** the record as it is now, none where it is gone */
  again(): Promise<T | undefined>
}

/** It goes along into copies of the record, and into no request. */
const SOURCE = Symbol('source')

export const withSource = <T>(record: T, asRead: (() => string) | undefined, again: Source<T>['again']): T =>
  asRead && record && typeof record === 'object' ? Object.assign(record, { [SOURCE]: { asRead, again } }) : record

export const sourceOf = <T>(record: T | undefined): Source<T> | undefined => (Object(record) as { [SOURCE]?: Source<T> })[SOURCE]

/** For a question about one value of a record: what it is, and what colleagues have made of it by then. */
export const valueOf = <T>(record: T, text: (record: T) => string) => ({
  text: text(record),
  async now() {
    const present = await sourceOf(record)?.again()
    return present && text(present)
  },
})
