import { onBackPress, pages, redirectTo } from '@/app/platform/page-stack'

/** Where the back arrow leads when no page lies below. */
export const useParent = (path: string) =>
  onBackPress(() => {
    if (pages.stack.length > 1) return false
    void redirectTo(path)
    return true
  })
