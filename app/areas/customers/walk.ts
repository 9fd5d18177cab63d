/*
 * Supplies sample queries for customer pages, built from what the service answers, so that the ids
 * belong to existing records. An array stands for several queries to one page.
 */
import type { SampleQueries } from '@/app/testing/walk'
import { paths } from './paths'

export default (async (ask) => {
  const customers = (await ask('/api/custom/get_customer_list', { page: 1, limit: 50 })).data
  // Prefers a customer whose `userid` is a non-zero number, as the information page is keyed by
  // it; otherwise the first one serves.
  const { customer_id, userid, name } = customers.find(({ userid }) => Number(userid)) ?? customers[0]!
  const { cat_id, cat_name } = (await ask('/api/custom/get_cate_customer')).data[0]!
  return {
    [paths.list]: [{}, { key: 'isShow_level' }, { key: 'isShow_info' }],
    [paths.ofCategory]: { cat_id, cat_name },
    [paths.edit]: { customer_id },
    [paths.classicEdit]: { customer_id },
    [paths.payment]: { customer_id },
    [paths.information]: { key: userid, key3: customer_id },
    [paths.arrears]: { customer_id, user_id: userid },
    [paths.visits]: { customer_id, name },
    [paths.addVisit]: { customer_id },
  }
}) satisfies SampleQueries
