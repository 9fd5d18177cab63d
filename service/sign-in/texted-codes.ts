import { randomInt } from 'node:crypto'
import { clock } from '../core/clock'
import { refuse } from '../core/fields'
import { recent } from '../core/recent'
import type { Service } from '../core/service'

const MINUTE = 60_000
// Together they leave a stranger 25 guesses a day among a million.
const TRIES = 5
const CODES_A_DAY = 5

const codes = recent<{ code: string; tries: number }>(10 * MINUTE)
const waits = recent<true>(MINUTE)
const counts = recent<number>(24 * 60 * MINUTE)

type Purpose = '注册' | '重置密码'

/** Texts a code that serves once, for this number and purpose. */
export function sendCode(service: Service, mobile: string, purpose: Purpose) {
  const key = `${purpose} ${mobile}`
  const today = `${clock.today()} ${key}`
  const count = counts.get(service, today) ?? 0
  if (waits.get(service, key)) refuse('验证码已发送，请一分钟后再试')
  if (count >= CODES_A_DAY) refuse('今天获取验证码的次数已用完，请明天再试')
  const code = String(randomInt(1_000_000)).padStart(6, '0')
  codes.set(service, key, { code, tries: 0 })
  waits.set(service, key, true)
  counts.set(service, today, count + 1)
  service.sendText(mobile, `您的${purpose}验证码是${code}，10分钟内有效。`)
}

export const isCode = (service: Service, mobile: string, purpose: Purpose, code: string) =>
  codes.get(service, `${purpose} ${mobile}`)?.code === code

/** Refuses every code but the one that was texted. Ask this last: a right code is used up. */
export function useCode(service: Service, mobile: string, purpose: Purpose, code: string) {
  const key = `${purpose} ${mobile}`
  const given = codes.get(service, key) ?? refuse('请先获取验证码')
  if (given.code !== code) {
    if (++given.tries >= TRIES) codes.forget(service, key)
    return refuse('验证码不正确')
  }
  codes.forget(service, key)
  waits.forget(service, key)
}
