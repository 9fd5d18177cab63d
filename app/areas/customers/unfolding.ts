import { nextTick, ref, shallowRef } from 'vue'
import { toast } from '@/app/platform/dialogs'
import { onRefresh } from '@/app/platform/page-stack'
import { REFUSED, type ReplyEnvelope, rowsOf } from '@/contract/envelope'

/**
 * Sections of which one is open at a time. The tapped head stays under the thumb while what was open above it folds away.
 */
export function useUnfolding() {
  const opened = ref<number>()

  async function toggle(id: number, { currentTarget }: Event) {
    const head = currentTarget as HTMLElement
    const before = head.getBoundingClientRect().top
    opened.value = opened.value === id ? undefined : id
    await nextTick()
    const section = head.closest('section')
    const body = head.closest('main')
    if (section && body) body.scrollTop += section.getBoundingClientRect().top - before
  }
  return { opened, toggle }
}

/** The rows of such sections, all at once. They stay while newer figures are on their way. */
export function useSections<T>(ask: () => Promise<ReplyEnvelope<T[]>>) {
  const rows = shallowRef<T[]>([])
  const outcome = ref<'loading' | 'arrived' | 'failed'>('loading')
  let asked = 0

  async function load() {
    const mine = ++asked
    const reply = await ask().catch(() => undefined)
    if (mine !== asked) return
    if (reply?.status === REFUSED) toast(reply.msg, { ms: 1200 })
    else if (reply) rows.value = rowsOf(reply)
    outcome.value = reply && reply.status !== REFUSED ? 'arrived' : 'failed'
  }
  void load()
  onRefresh(load)
  return { rows, outcome, load }
}
