/** What a picker asks its face for. */
export interface Wanted {
  page: number
  /** the search text */
  text: string
  /** the id that the list is narrowed to; empty for all */
  group: string
}
