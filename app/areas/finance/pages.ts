/*
 * Maps each finance path to the loader of its screen; a screen is imported only when its loader is
 * called. Paths that share a screen differ by the props that `screenWith` binds to it. `satisfies`
 * checks the table against `PageTable` without widening its type.
 */
import { type PageTable, screenWith } from '@/app/platform/page-stack'
import type { CollectionKind } from '@/contract/finance'
import { paths } from './paths'

/**
 * Serves both entry pages; only the order page gets `withOrder`.
 */
const entry = () => import('./ledger/LedgerEntry.vue')
/**
 * Builds the loaders of six pages, three kinds of account to add or edit; the edit pages rely on
 * `adding` being false by default.
 */
const accountForm = (kind: CollectionKind, adding = false) => screenWith(() => import('./accounts/AccountForm.vue'), { kind, adding })

export default {
  [paths.menu]: () => import('./FinanceHome.vue'),
  [paths.ledger]: () => import('./ledger/MoneyLedger.vue'),
  [paths.classicLedger]: () => import('./ledger/ClassicLedger.vue'),
  [paths.ledgerOrder]: screenWith(entry, { withOrder: true }),
  [paths.ledgerPayment]: entry,
  [paths.balance]: () => import('./funds/BalanceLog.vue'),
  [paths.pettyCash]: () => import('./funds/PettyCash.vue'),
  [paths.recharge]: () => import('./funds/RechargeForm.vue'),
  [paths.classicRecharge]: () => import('./funds/ClassicRecharge.vue'),
  [paths.alipayRecharge]: () => import('./funds/NoRecharge.vue'),
  [paths.agents]: () => import('./agents/AgentList.vue'),
  [paths.accounts]: () => import('./accounts/AccountList.vue'),
  [paths.addAlipay]: accountForm('alipay', true),
  [paths.addWeixin]: accountForm('weixin', true),
  [paths.addBank]: accountForm('bank', true),
  [paths.editAlipay]: accountForm('alipay'),
  [paths.editWeixin]: accountForm('weixin'),
  [paths.editBank]: accountForm('bank'),
} satisfies PageTable
