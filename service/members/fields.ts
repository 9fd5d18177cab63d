// What the endpoints of this area read alike.
import { VERDICT, REVIEW } from '@/contract/members'
import { code, entryOf, type Field, number, refuse } from '../core/fields'

/** A filter of states; undefined for all. Where filters have codes of their own, the table says which state each stands for. */
export const stateFilter = (states: (number | { value: string; state: number })[]) =>
  entryOf<number>(Object.fromEntries(states.map((each) => (typeof each === 'number' ? [each, each] : [each.value, each.state]))), '状态')

export const reviewFilter = stateFilter(Object.values(REVIEW))
export const decision = code(Object.values(VERDICT), '审核结果')
export const decisionDeed = (decision: unknown, thing: string) => `${decision === VERDICT.pass ? '通过' : '拒绝'}${thing}`

/** The host's share in per cent. */
export const share: Field<string> = (value, name) => {
  const read = number('分成比例')(value, name) ?? 0
  return read >= 0 && read <= 100 ? String(read) : refuse('分成比例应在0到100之间')
}
