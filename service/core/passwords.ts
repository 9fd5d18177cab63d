// Hashing a password takes as long as fifty lists. So passwords are fields that can do it ahead, off the thread and before the
// transaction, which `Service.answer` waits for. Under `Service.handle` alone, as in samples and tests, they do it on the spot.
import { randomBytes, scrypt, scryptSync, timingSafeEqual } from 'node:crypto'
import { promisify } from 'node:util'
import { type Field, refuse, required, text } from './fields'
import type { Caller } from './endpoints'

const derive = promisify<string, Buffer, number, Buffer>(scrypt)
const LENGTH = 32
const LEAST = 6

const written = (salt: Buffer, key: Buffer) => `${salt.toString('base64')}.${key.toString('base64')}`
const parts = (stored: string) => stored.split('.').map((part) => Buffer.from(part, 'base64')) as [salt: Buffer, key?: Buffer]

export function hashPassword(password: string): string {
  const salt = randomBytes(16)
  return written(salt, scryptSync(password, salt, LENGTH))
}

export class Password {
  #hash?: string
  readonly #keys = new Map<string, Buffer>()

  /** `typed` is "" where none was sent. */
  constructor(readonly typed: string) {}

  /** What the account of this name and number stores. */
  hashFor(...names: (string | undefined)[]): string {
    if (names.some((name) => name?.toLowerCase() === this.typed.toLowerCase())) refuse('密码不能和账号名称或手机号相同，请换一个')
    return (this.#hash ??= hashPassword(this.typed))
  }

  /** Nothing fits an account that has no password yet. */
  fits(stored: string): boolean {
    const [salt, key] = parts(stored)
    return key?.length === LENGTH && timingSafeEqual(this.#keys.get(stored) ?? scryptSync(this.typed, salt, LENGTH), key)
  }

  /** The digests of repeated requests are stored, and must not help to guess it. So no such request counts as a repeat. */
  toJSON() {
    return randomBytes(16).toString('hex')
  }

  async hashAhead() {
    const salt = randomBytes(16)
    this.#hash = written(salt, await derive(this.typed, salt, LENGTH))
  }

  async tryAhead(stored: string[]) {
    for (const each of stored) this.#keys.set(each, await derive(this.typed, parts(each)[0], LENGTH))
  }
}

/** `ahead` gets what the field has read; the field is then asked again with that in place of what was sent. */
export type PasswordField = Field<Password> & {
  ahead(password: Password, request: Record<string, unknown>, caller: Caller): Promise<void>
}

const passwordField = (read: Field<string>, ahead: PasswordField['ahead']): PasswordField =>
  Object.assign((value: unknown, name: string) => (value instanceof Password ? value : new Password(read(value, name))), { ahead })

interface NewPassword {
  needed?: boolean
  /** whether a request from somebody who is not signed in is worth the time that hashing takes */
  deserves?: (request: Record<string, unknown>, caller: Caller) => boolean
}

const UP = '0123456789'.repeat(11)
const DOWN = '9876543210'.repeat(11)
/** What is tried first: one sign over and over, or digits in a row. */
const isObvious = (typed: string) => /^(.)\1*$/su.test(typed) || UP.includes(typed) || DOWN.includes(typed)

/** A password to be set: store what `hashFor` gives. Where an empty one keeps the stored one, say `needed: false` and look at `typed`. */
export function newPassword(label = '密码', { needed = true, deserves = () => true }: NewPassword = {}) {
  const read: Field<string> = (value, name) => {
    const typed = text(label, { max: 100 })(value, name)
    if (typed && typed.length < LEAST) refuse(`${label}至少${LEAST}位`)
    return typed && isObvious(typed) ? refuse(`${label}太容易被猜到，请不要用同一个字符或连续数字`) : typed
  }
  return passwordField(needed ? required(read, label) : read, async (password, request, caller) => {
    if (deserves(request, caller)) await password.hashAhead()
  })
}

/** A password to be checked with `fits`; `against` names the stored ones that it will be tried on. */
export const triedPassword = (against: (request: Record<string, unknown>, caller: Caller) => string[]) =>
  passwordField(required(text('密码'), '密码'), (password, request, caller) => password.tryAhead(against(request, caller)))
