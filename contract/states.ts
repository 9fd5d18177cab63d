// How the states of a kind of document read and look. Each kind has one table, beside its codes:
//
//   export const LOAN_TAGS: States = { 0: { name: '待审核', tone: 'wait' }, 1: { name: '已通过', tone: 'good' } }

/** Waiting is amber, done green, refused red, void grey; without a tone a state is blue. */
export type Tone = 'wait' | 'good' | 'bad' | 'off'

export interface State {
  name: string
  tone?: Tone
}

export type States = Record<string | number, State>

/** The table for states that have their names already. */
export const withTones = (names: Record<string | number, string>, tones: Record<string | number, Tone>): States =>
  Object.fromEntries(Object.entries(names).map(([code, name]) => [code, { name, tone: tones[code] }]))
