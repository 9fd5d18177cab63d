// Removes uploads that no record names, once they are a week old: the form that they were meant for was left, or the record has
// changed or gone. A form that was begun on Friday may be saved on Monday. An address can be written into any record, so all of
// them are read, in small pieces, between which others are served.
import { setTimeout } from 'node:timers/promises'
import { clock } from '../core/clock'
import type { Service } from '../core/service'

const WEEK = 7 * 86_400_000
const PAUSE = 5

/** Pictures are named by 24 such signs, documents by 32. */
const KEYS = /[\da-f]{24,}/g

export default async ({ store, pictures, documents }: Service) => {
  const unnamed = new Map<string, () => void>()
  for (const files of [pictures, documents])
    for (const name of await files.olderThan(clock.time() - WEEK)) {
      // Somebody may have put other things there.
      const [key] = /^[\da-f]{24,}(?=\.|$)/.exec(name) ?? []
      if (key) unnamed.set(key, () => files.remove(name))
    }
  if (!unnamed.size) return

  const spare = (data: string) => data.match(KEYS)?.forEach((key) => unnamed.delete(key))
  const unwatch = store.watch(spare)
  try {
    for (const piece of store.pieces()) {
      piece.forEach(spare)
      await setTimeout(PAUSE)
    }
  } finally {
    unwatch()
  }
  for (const remove of unnamed.values()) remove()
}
