import { onShow } from './page-stack'

/**
 * For a page that opens another which will not tell it to refresh. Gives a function to call on leaving; `run` follows
 * once, when the page shows again.
 */
export function useOnReturn(run: () => unknown) {
  let due = false
  onShow(() => {
    if (due) void run()
    due = false
  })
  return () => void (due = true)
}
