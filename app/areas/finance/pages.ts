import { type PageTable, screenWith } from '@/app/platform/page-stack'
import { paths } from './paths'

const entry = () => import('./ledger/LedgerEntry.vue')

export default {
  [paths.ledger]: () => import('./ledger/MoneyLedger.vue'),
  [paths.classicLedger]: () => import('./ledger/ClassicLedger.vue'),
  [paths.ledgerOrder]: screenWith(entry, { withOrder: true }),
  [paths.ledgerPayment]: entry,
} satisfies PageTable
