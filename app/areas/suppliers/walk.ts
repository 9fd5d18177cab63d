import type { SampleQueries } from '@/app/testing/walk'
import { paths } from './paths'

export default (async (ask) => {
  const { suppliers_id } = (await ask('/api/suppliers/get_list', { suppliers_name: '金穗' })).data[0]!
  const { bankaccount_id } = (await ask('/api/suppliers/account_list', { suppliers_id })).data[0]!
  const [category] = (await ask('/api/suppliers/cat_list')).data
  const { edit, payment, fundLog, purchaseSummary, purchaseDetails, salesSummary, salesDetails } = paths
  const ofSupplier = [edit, payment, fundLog, purchaseSummary, purchaseDetails, salesSummary, salesDetails]
  return {
    ...Object.fromEntries(ofSupplier.map((path) => [path, { red_envelope_id: suppliers_id }])),
    [paths.editCategory]: { cat_info: JSON.stringify(category) },
    [paths.accounts]: { suppliers_id },
    [paths.addAccount]: { suppliers_id },
    [paths.editAccount]: { suppliers_id, bankaccount_id },
  }
}) satisfies SampleQueries
