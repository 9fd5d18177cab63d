import type { SampleQueries } from '@/app/testing/walk'
import { paths } from './paths'

export default (async (ask) => {
  const { id, suppliers_id } = (await ask('/api/suppliers/scm_order_list', { page: 1 })).data[0]!
  return {
    [paths.form]: { id: suppliers_id },
    [paths.withSupplier]: { suppliers_id },
    [paths.olderAdd]: { suppliers_id },
    [paths.olderEdit]: { suppliers_id, order_id: id },
  }
}) satisfies SampleQueries
