import type { Caller } from '../core/endpoints'
import { limit } from '../core/recent'

const MINUTE = 60_000
/** By address, so that whoever guesses keeps nobody else out. */
const ofCaller = limit(5, MINUTE)
const ofAll = limit(100, MINUTE)

/** The id of the account that a password was tried on, or the typed name where nobody has it: both pause alike. */
type Target = number | string
const keyOf = (target: Target) => `${typeof target} ${target}`

export const isPaused = ({ service, ip }: Caller, target: Target) =>
  ofCaller.isReached(service, `${keyOf(target)} ${ip}`) || ofAll.isReached(service, keyOf(target))

export function countWrong({ service, ip }: Caller, target: Target) {
  ofCaller.count(service, `${keyOf(target)} ${ip}`)
  ofAll.count(service, keyOf(target))
}

export function forgetWrong({ service, ip }: Caller, target: Target) {
  ofCaller.forget(service, `${keyOf(target)} ${ip}`)
  ofAll.forget(service, keyOf(target))
}
