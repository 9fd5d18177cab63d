import { randomInt } from 'node:crypto'
import { clock } from '../core/clock'
import { refuse } from '../core/fields'
import type { Service } from '../core/service'

// Codes live for minutes: a restart of the service only means asking for another one. They are no part of the store, so
// that a wrong try counts although the request that brought it is refused.
const sent = new Map<string, { code: string; at: number; tries: number }>()

const MINUTE = 60_000
const VALID = 10 * MINUTE
const TRIES = 5

type Purpose = '注册' | '重置密码'

/** Texts a code that serves once, for this number and purpose. */
export function sendCode(service: Service, mobile: string, purpose: Purpose) {
  for (const [key, { at }] of sent) if (clock.time() - at > VALID) sent.delete(key)
  const key = `${purpose} ${mobile}`
  if (clock.time() - (sent.get(key)?.at ?? 0) < MINUTE) refuse('验证码已发送，请一分钟后再试')
  const code = String(randomInt(1_000_000)).padStart(6, '0')
  sent.set(key, { code, at: clock.time(), tries: 0 })
  service.sendText(mobile, `您的${purpose}验证码是${code}，10分钟内有效。`)
}

/** Refuses every code but the one that was texted. Ask this last: a right code is used up. */
export function useCode(mobile: string, purpose: Purpose, code: string) {
  const key = `${purpose} ${mobile}`
  const given = sent.get(key)
  if (!given || clock.time() - given.at > VALID) return refuse('请先获取验证码')
  if (given.code !== code) {
    if (++given.tries >= TRIES) sent.delete(key)
    return refuse('验证码不正确')
  }
  sent.delete(key)
}
