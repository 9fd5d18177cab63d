import { dialing } from '@/app/controls/permission/call-phone'
import { money, toFen } from '@/contract/money'
import type { Tone } from '@/contract/states'
import { withSpokenTimes } from '@/contract/time'

type Plain = string | number | null | undefined | false

/**
 * A value; in its long form it has a colour, leads somewhere, or is cut to one line. A phone number is dialled by a tap, and a time
 * reads as people say it.
 */
export type Fact = Plain | { text: Plain; tone?: Tone | false; tap?: () => unknown; cut?: boolean }

/** Values under their captions, in the order in which they show: `{ 客户: row.name, 运费: money(row.fee) }`. */
export type Facts = Record<string, Fact>

/** 0 is a value; `false` lets a fact stand under a condition. */
export const isKnown = (value: unknown) => !!value || value === 0

export const knownFacts = (facts: Facts) =>
  Object.entries(facts)
    .map(([caption, fact]) => ({ caption, ...(fact && typeof fact === 'object' ? fact : { text: fact }) }))
    .filter(({ text }) => isKnown(text))
    .map((fact) => ({ ...fact, text: withSpokenTimes(String(fact.text)), tap: fact.tap ?? dialing(fact.text) }))

/** An amount of nothing is not worth a line. */
export const some = (amount?: string) => !!toFen(amount) && money(amount)

/** Short things on one line, the empty ones left out. */
export const dotted = (...parts: Plain[]) => parts.filter(isKnown).join(' · ')
