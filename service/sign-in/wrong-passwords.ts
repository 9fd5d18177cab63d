import type { Caller } from '../core/endpoints'
import { limit } from '../core/recent'
import { isFamiliar } from './familiar'

const MINUTE = 60_000
/** Tries at one account: of each caller, so that whoever guesses keeps nobody else out, and of all who have never worked under it. */
const ofCaller = limit(5, MINUTE)
const ofStrangers = limit(100, MINUTE)
/** Those of a caller at whatever accounts. */
const everywhere = limit(50, MINUTE)

/** The id of the account that a password was tried on, or the typed name where nobody has it: both pause alike. */
type Target = number | string
const keyOf = (target: Target) => `${typeof target} ${target}`

export function isPaused(caller: Caller, target: Target) {
  const { service, ip } = caller
  if (ofCaller.isReached(service, `${keyOf(target)} ${ip}`) || everywhere.isReached(service, ip)) return true
  return ofStrangers.isReached(service, keyOf(target)) && !(typeof target === 'number' && isFamiliar(caller, [target]))
}

export function countWrong({ service, ip }: Caller, target: Target) {
  ofCaller.count(service, `${keyOf(target)} ${ip}`)
  ofStrangers.count(service, keyOf(target))
  everywhere.count(service, ip)
}

export function forgetWrong({ service, ip }: Caller, target: Target) {
  ofCaller.forget(service, `${keyOf(target)} ${ip}`)
  ofStrangers.forget(service, keyOf(target))
}
