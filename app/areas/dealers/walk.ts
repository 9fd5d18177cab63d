/*
 * Supplies sample queries for dealer pages, with ids taken from the service's answers.
 */
import type { SampleQueries } from '@/app/testing/walk'
import { paths } from './paths'

export default (async (ask) => {
  const paid = (await ask('/api/dealer/get_list')).data.find(({ suppliers_name }) => suppliers_name === '番禺德信副食批发')!
  // The pages of one dealer read its id under the key `red_envelope_id`, hence the renaming.
  const dealer = { red_envelope_id: paid.dealer_id }
  const split = (await ask('/api/supplier/distributes_config')).data
  return { [paths.edit]: dealer, [paths.payment]: dealer, [paths.funds]: dealer, [paths.editSplit]: split, [paths.distributor]: { key: 1 } }
}) satisfies SampleQueries
