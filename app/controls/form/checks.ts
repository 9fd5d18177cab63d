// The checks of a form. Each names the caption of its row, which shows the message when it fails.
import { computed, inject, type InjectionKey, onScopeDispose, ref, shallowReactive, shallowRef } from 'vue'
import { toast } from '@/app/platform/dialogs'
import type { RefusedRow, ReplyEnvelope } from '@/contract/envelope'

/** The caption of the row ('' for none), what must hold, and the message if it doesn't. Blank texts and empty lists don't hold. */
export type Check = readonly [row: string, holds: unknown, message: string, /** what is missing, where that is all */ missing?: string]

export interface Marks {
  /** the message under a row */
  of(row: string): string | undefined
  left(row: string): void
  /** the rows that held the last save back; a new list each time */
  stopped(): readonly string[]
  /** Whether all checks hold. If not, it tells why and marks the rows. */
  pass(): boolean
  clear(): void
  /** adds the check of a row that looks after itself; the answer takes it away again */
  add(check: () => Check): () => void
  /** marks the row for which the service has refused the form, until it is left or the form is sent again */
  refused(reply: ReplyEnvelope): void
  /** brings up what is folded away */
  unfold(): void
}

export const MARKS: InjectionKey<Marks> = Symbol('marks')
/** Counts the wishes of a form to see its folded rows. */
export const UNFOLD: InjectionKey<() => number> = Symbol('unfold')

const holds = (value: unknown) => (typeof value === 'string' ? value.trim() : Array.isArray(value) ? value.length : value)

/** What is told when checks fail, in place of the first one's message. */
export type Summary = string | ((failed: readonly Check[]) => string)

const MISSING = '不能为空'
/** The check that a row is filled in; the message may call it otherwise. */
export const filled = (row: string, value: unknown, name = row): Check => [row, value, name + MISSING, name]

/** Names all rows that are not `filled` at once: "票号,税率不能为空". */
export const allMissing =
  (between = ','): Summary =>
  (failed) => {
    const names = failed.flatMap(([, , , name]) => name ?? [])
    return names.length ? names.join(between) + MISSING : failed[0]![2]
  }

/**
 * What a row knows of its own value, whatever form it stands in: the message while it doesn't hold. It shows as soon as it is true,
 * and holds back the form's save.
 */
export function useOwnCheck(check: () => Check) {
  const remove = inject(MARKS, undefined)?.add(check)
  if (remove) onScopeDispose(remove)
  return computed(() => (holds(check()[1]) ? undefined : check()[2]))
}

export function useChecks(given: () => Check[], { summary, eager }: { summary?: Summary; eager?: boolean } = {}): Marks {
  const own = shallowReactive(new Set<() => Check>())
  const checks = () => [...given(), ...[...own].map((check) => check())]
  const failing = computed(() => checks().filter(([, value]) => !holds(value)))
  const marked = ref(new Set<string>())
  const stopped = ref<string[]>([])
  const refused = shallowRef<Partial<RefusedRow>>()
  return {
    of: (row) =>
      (marked.value.has(row) ? failing.value.find(([each]) => each === row)?.[2] : undefined) ??
      (refused.value?.row === row ? refused.value.msg : undefined),
    left(row) {
      if (eager) marked.value.add(row)
      if (refused.value?.row === row) refused.value = undefined
    },
    stopped: () => stopped.value,
    pass() {
      refused.value = undefined
      // anew, as a check may read the clock
      const failed = checks().filter(([, value]) => !holds(value))
      if (!failed.length) return true
      stopped.value = failed.map(([row]) => row).filter(Boolean)
      marked.value = new Set(stopped.value)
      if (typeof summary === 'function') toast(summary(failed), { ms: 3000 })
      else toast(summary ?? failed[0]![2], { icon: summary ? 'fail' : undefined })
      return false
    },
    clear() {
      marked.value.clear()
      refused.value = undefined
    },
    add(check) {
      own.add(check)
      return () => own.delete(check)
    },
    refused(reply) {
      refused.value = reply
      const { row } = reply as Partial<RefusedRow>
      if (row) stopped.value = [row]
    },
    unfold: () => void (stopped.value = ['']),
  }
}
