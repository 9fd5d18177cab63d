import type { Caller } from '../core/endpoints'
import { limit } from '../core/recent'

const MINUTE = 60_000
/** Tries at one account: of each caller, so that whoever guesses keeps nobody else out, and in all. */
const ofCaller = limit(5, MINUTE)
const ofAll = limit(100, MINUTE)
/** Those of a caller at whatever accounts. */
const everywhere = limit(50, MINUTE)

/** The id of the account that a password was tried on, or the typed name where nobody has it: both pause alike. */
type Target = number | string
const keyOf = (target: Target) => `${typeof target} ${target}`

export const isPaused = ({ service, ip }: Caller, target: Target) =>
  ofCaller.isReached(service, `${keyOf(target)} ${ip}`) || ofAll.isReached(service, keyOf(target)) || everywhere.isReached(service, ip)

export function countWrong({ service, ip }: Caller, target: Target) {
  ofCaller.count(service, `${keyOf(target)} ${ip}`)
  ofAll.count(service, keyOf(target))
  everywhere.count(service, ip)
}

export function forgetWrong({ service, ip }: Caller, target: Target) {
  ofCaller.forget(service, `${keyOf(target)} ${ip}`)
  ofAll.forget(service, keyOf(target))
}
