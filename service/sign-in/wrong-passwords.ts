import { recent } from '../core/recent'
import type { Service } from '../core/service'

const TRIES = 5

/** The count ends a minute after the last wrong one. */
const wrong = recent<Set<unknown>>(60_000)

/** The id of the account that a password was tried on, or the typed name where nobody has it: both pause alike. */
type Target = number | string
const keyOf = (target: Target) => `${typeof target} ${target}`

export const isPaused = (service: Service, target: Target) => (wrong.get(service, keyOf(target))?.size ?? 0) >= TRIES

/**
 * `known` is the stored hash of somebody else of that name whom the password does fit. It counts once: people who share a name
 * would otherwise shut each other out by signing in.
 */
export function countWrong(service: Service, target: Target, known?: string) {
  const counted = wrong.get(service, keyOf(target)) ?? new Set()
  if (!known || !counted.has(known)) wrong.set(service, keyOf(target), counted.add(known ?? Symbol()))
}

export const forgetWrong = (service: Service, target: Target) => wrong.forget(service, keyOf(target))
