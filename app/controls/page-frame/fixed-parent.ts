import { onBackPress, pages, redirectTo } from '@/app/platform/page-stack'

/** Where going back leads from a page that was opened by its address. With a page below, it is one step back as ever. */
export const useFixedParent = (path: string) =>
  onBackPress(() => {
    if (pages.stack.length > 1) return false
    void redirectTo(path)
    return true
  })
