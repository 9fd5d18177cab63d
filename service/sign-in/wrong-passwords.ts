import { recent } from '../core/recent'
import type { Service } from '../core/service'

const TRIES = 5

/** By the name that was typed, whether an account has it or not. The count ends a minute after the last wrong one. */
export const wrongPasswords = recent<number>(60_000)

export const isPaused = (service: Service, name: string) => (wrongPasswords.get(service, name) ?? 0) >= TRIES
