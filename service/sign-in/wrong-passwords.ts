import type { Caller } from '../core/endpoints'
import { limit } from '../core/recent'
import { isFamiliar } from './familiar'

const MINUTE = 60_000
const DAY = 24 * 60 * MINUTE
/** Tries at one account: of each caller, so that whoever guesses keeps nobody else out, and of all who have never worked under it. */
const ofCaller = limit(5, MINUTE)
const ofStrangers = limit(100, MINUTE)
/** The same by the day, for those who guess slowly. Whoever has worked under it from there does not meet these. */
const ofStranger = limit(50, DAY)
const ofStrangersInADay = limit(500, DAY)
const ofOne = [ofCaller, ofStranger]
const ofAll = [ofStrangers, ofStrangersInADay]
/** Those of a caller at whatever accounts. */
const everywhere = limit(50, MINUTE)

/** The id of the account that a password was tried on, or the typed name where nobody has it: both pause alike. */
type Target = number | string
const keyOf = (target: Target) => `${typeof target} ${target}`

export function isPaused(caller: Caller, target: Target) {
  const { service, ip } = caller
  if (ofCaller.isReached(service, `${keyOf(target)} ${ip}`) || everywhere.isReached(service, ip)) return true
  const toStrangers =
    ofStranger.isReached(service, `${keyOf(target)} ${ip}`) || ofAll.some((each) => each.isReached(service, keyOf(target)))
  return toStrangers && !(typeof target === 'number' && isFamiliar(caller, [target]))
}

export function countWrong({ service, ip }: Caller, target: Target) {
  for (const each of ofOne) each.count(service, `${keyOf(target)} ${ip}`)
  for (const each of ofAll) each.count(service, keyOf(target))
  everywhere.count(service, ip)
}

export function forgetWrong({ service, ip }: Caller, target: Target) {
  for (const each of ofOne) each.forget(service, `${keyOf(target)} ${ip}`)
  for (const each of ofAll) each.forget(service, keyOf(target))
}
