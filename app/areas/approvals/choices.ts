import type { Choice } from '@/app/controls/form/choices'

/** A table of codes as what a form or a filter offers. */
export const choicesOf = (table: Record<string, string>): Choice<string>[] =>
  Object.entries(table).map(([value, name]) => ({ value, name }))
