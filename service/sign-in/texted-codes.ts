// Codes that are texted to a number, to prove whose it is. A stranger must neither guess one nor use up that of somebody else.
import { randomInt } from 'node:crypto'
import type { Caller } from '../core/endpoints'
import { refuse } from '../core/fields'
import { limit, recent } from '../core/recent'
import { isFamiliar } from './familiar'
import { accountsToClaim } from './identity'

const MINUTE = 60_000
const DAY = 24 * 60 * MINUTE
const TRIES = 5

/** Whoever asked for the code has tries of their own, by address. All others share theirs. */
interface Sent {
  code: string
  tries: Map<string, number>
}
const codes = recent<Sent>(10 * MINUTE)

// Together they leave all strangers some 200 guesses a day among a million.
const waits = limit(1, MINUTE)
const perCaller = limit(10, MINUTE)
const perDay = limit(5, DAY)
const perDayOfStrangers = limit(20, DAY)

type Purpose = '注册' | '重置密码'
const keyOf = (mobile: string, purpose: Purpose) => `${purpose} ${mobile}`

/** Makes a code that serves once, for this number and purpose, and texts it unless there is no password to set anew. */
export function sendCode(caller: Caller, mobile: string, purpose: Purpose) {
  const { service, ip } = caller
  const accounts = accountsToClaim(service.store.everywhere(), mobile).map(({ user_id }) => user_id)
  const key = keyOf(mobile, purpose)
  const own = `${key} ${ip}`
  if (waits.isReached(service, own)) refuse('验证码刚刚生成过，一分钟后才能再取')
  if (perCaller.isReached(service, ip)) refuse('获取验证码太频繁，请一分钟后再试')
  const isUsedUp = perDayOfStrangers.isReached(service, key) && !isFamiliar(caller, accounts)
  if (perDay.isReached(service, own) || isUsedUp) refuse('今天获取验证码的次数已用完，请明天再试')
  waits.count(service, own)
  perCaller.count(service, ip)
  perDay.count(service, own)
  perDayOfStrangers.count(service, key)
  // One that is on its way stays good: nobody else may replace it.
  const { code, tries } = codes.get(service, key) ?? { code: String(randomInt(1_000_000)).padStart(6, '0'), tries: new Map() }
  codes.set(service, key, { code, tries: tries.set(ip, 0) })
  if (purpose === '注册' || accounts.length) service.sendText(mobile, `您的${purpose}验证码是${code}，10分钟内有效。`)
}

const triesOf = ({ tries }: Sent, ip: string) => (tries.has(ip) ? ip : 'others')

/** Whether this caller may still try a code. */
export function mayTry({ service, ip }: Caller, mobile: string, purpose: Purpose): boolean {
  const sent = codes.get(service, keyOf(mobile, purpose))
  return !!sent && (sent.tries.get(triesOf(sent, ip)) ?? 0) < TRIES
}

/** Every code that is sent in counts as a try, before anything else of the request is looked at. */
export function countTry(caller: Caller, mobile: string, purpose: Purpose) {
  const sent = codes.get(caller.service, keyOf(mobile, purpose)) ?? refuse('请先获取验证码')
  if (!mayTry(caller, mobile, purpose)) refuse('验证码错误次数过多，请重新获取')
  const whose = triesOf(sent, caller.ip)
  sent.tries.set(whose, (sent.tries.get(whose) ?? 0) + 1)
}

/** Does what the number's holder alone may do, or refuses. The code has served once that is done. */
export function withCode<R>({ service, ip }: Caller, mobile: string, purpose: Purpose, code: string, work: () => R): R {
  const key = keyOf(mobile, purpose)
  if (codes.get(service, key)?.code !== code) refuse('验证码不正确')
  const result = work()
  codes.forget(service, key)
  waits.forget(service, `${key} ${ip}`)
  return result
}
