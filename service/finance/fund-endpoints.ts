// The two funds with a log of their own: petty cash, and the balance on the platform.
import { BALANCE_FLOW } from '@/contract/finance'
import { yuan } from '@/contract/money'
import { accountFor, bookMoney } from '../books/money'
import { BalanceLog, MoneyLedger } from '../books/tables/money'
import { done, endpoint, rows, writingOnce } from '../core/endpoints'
import { money, refuse } from '../core/fields'
import { paging } from '../core/paging'

/**
 * Entries of both funds hold an amount and the balance after it, in fen. The balance before is
 * worked out: an entry of -3000 that left 7000 shows 100 yuan before, -30 changed and 70 after.
 */
export default {
  '/api/finance/petty_cash': endpoint('finance.read', { page: paging() }, ({ page }, { records }) => {
    // Petty cash has no table to itself. Its log is the part of the money ledger that stands on
    // the petty cash account.
    const entries = records.find(MoneyLedger, { where: { account_id: accountFor(records, { way: 'petty' }).id }, ...page })
    return rows(
      entries.map(({ id, add_time, amount, user_name, balance, reason }) => ({
        id,
        add_time,
        price: yuan(amount),
        user_name,
        after_price: yuan(balance),
        reason,
      })),
    )
  }),

  /** An amount below 0 takes money out. No other account moves. */
  '/api/finance/petty_cash_add': writingOnce('finance.write', '增减备用金', { price: money('金额') }, ({ price }, call) => {
    // An amount of 0 would move nothing, yet be answered as done.
    if (!price) refuse('请输入金额')
    // The sign picks the words for both the entry and the answer: -50 yuan is booked as 取出备用金 and
    // answered with 已取出备用金.
    const reason = price > 0 ? '增加备用金' : '取出备用金'
    // No document stands behind this movement, hence the id 0 and the empty number. The party is
    // own, as the money comes from no customer or supplier.
    bookMoney(call, { kind: 'pettyCash', id: 0, sn: '' }, accountFor(call.records, { way: 'petty' }).id, price, { party: 'own', reason })
    return done(`已${reason}`)
  }),

  /** Nothing here freezes money, so the frozen figures are 0. */
  '/api/finance/balancelog_list': endpoint('finance.read', { page: paging() }, ({ page }, { records }) =>
    rows(
      records.find(BalanceLog, page).map(({ id, amount, balance, change_type, pay_type, reason, bill_sn, add_time }) => ({
        id,
        change_desc: `${reason} ${bill_sn}`.trim(),
        pay_type,
        change_type,
        before_frozen_money: yuan(0),
        frozen_money: yuan(0),
        after_frozen_money: yuan(0),
        money_status: amount < 0 ? BALANCE_FLOW.out : BALANCE_FLOW.in,
        before_money: yuan(balance - amount),
        change_money: yuan(amount),
        after_money: yuan(balance),
        change_time: add_time,
      })),
    ),
  ),
}
