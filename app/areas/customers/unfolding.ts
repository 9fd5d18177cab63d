import { nextTick, ref } from 'vue'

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
