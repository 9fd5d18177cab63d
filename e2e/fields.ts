import type { Page } from 'playwright-core'
import '@/service/areas'
import { Service } from '@/service/core/service'
import { unreadFields } from '@/service/testing/unread-fields'

const service = new Service()

/** Tells of every field that a page sends and its endpoint does not read. */
export const watchFields = (page: Page, tell: (fault: string) => void) =>
  page.on('request', (request) => {
    if (!request.headers()['content-type']?.includes('json')) return
    for (const fault of unreadFields(service, new URL(request.url()).pathname, request.postDataJSON() as object)) tell(fault)
  })
