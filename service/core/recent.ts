import { clock } from './clock'
import type { Service } from './service'

/**
 * Notes that a service forgets `ms` after they were last set, and at a restart. They are no part of the store, so that a wrong
 * try counts although the request that brought it is refused.
 */
export function recent<T>(ms: number) {
  const services = new WeakMap<Service, Map<string, { note: T; at: number }>>()
  function notesOf(service: Service) {
    if (!services.has(service)) services.set(service, new Map())
    const notes = services.get(service)!
    // The oldest come first.
    for (const [key, { at }] of notes) {
      if (clock.time() - at < ms) break
      notes.delete(key)
    }
    return notes
  }
  return {
    get: (service: Service, key: string) => notesOf(service).get(key)?.note,
    forget: (service: Service, key: string) => notesOf(service).delete(key),
    set(service: Service, key: string, note: T) {
      const notes = notesOf(service)
      notes.delete(key)
      notes.set(key, { note, at: clock.time() })
    },
  }
}

/** Whether something has happened `most` times within `ms`, such as wrong passwords for an account. */
export function limit(most: number, ms: number) {
  const times = recent<number[]>(ms)
  const fresh = (service: Service, key: string) => times.get(service, key)?.filter((at) => clock.time() - at < ms) ?? []
  return {
    isReached: (service: Service, key: string) => fresh(service, key).length >= most,
    count: (service: Service, key: string) => times.set(service, key, [...fresh(service, key), clock.time()]),
    forget: times.forget,
  }
}
