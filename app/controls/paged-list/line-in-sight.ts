import { onScopeDispose, type Ref, watch } from 'vue'

/**
 * Runs `more` for as long as the line under some rows is in sight: a list that does not fill the screen cannot be scrolled
 * to its end. The browser says where the line is, for a card has its true height only once it has been drawn.
 */
export function useLineInSight(line: Readonly<Ref<Element | null>>, rows: () => readonly unknown[], more: () => unknown) {
  const observer = new IntersectionObserver((seen) => seen.at(-1)!.isIntersecting && rows().length && more())
  // Looked at anew after each page, the line is reported also where it has not left the screen.
  watch(
    [line, rows],
    ([now]) => {
      observer.disconnect()
      if (now) observer.observe(now)
    },
    { flush: 'post' },
  )
  onScopeDispose(() => observer.disconnect())
}
