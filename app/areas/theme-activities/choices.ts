import type { States } from '@/contract/states'

/** The two states of a table as a form offers them, yes first. */
export const yesAndNo = (states: States) => ['1', '0'].map((value) => ({ value, name: states[value]!.name }))
