// Each figure of the workbench for the month is that month's row in its year report.
import { yuan } from '@/contract/money'
import type { AreaCheck } from '../books/check/area-check'
import { clock } from '../core/clock'
import type { Call } from '../core/endpoints'
import { books } from '../home/books'
import { yearOf } from './months'

export default (({ records, service, equal }) => {
  const today = clock.today()
  const workbench = books({ records, service } as Call, { today, month: `${today.slice(0, 7)}-01` })
  const year = yearOf({ records, service }, 0)
  const [sales, collections, payments] = [year.sales().at(-1)!, year.collections().at(-1)!, year.payments().at(-1)!]
  for (const [figure, row] of [
    ['y_money', sales.month_money],
    ['y_purchase_money', sales.month_purchase_money],
    ['y_cash_money', collections.month_money],
    ['customer_arrears_money_add', collections.cash_money_all],
    ['y_pay_money', payments.month_money],
    ['suppliers_arrears_money', payments.cash_money_all],
    ['y_expenses_money', year.expenses().at(-1)!.month_money],
  ] as const)
    equal(`${figure} of the workbench`, yuan(workbench[figure]!), row)
}) satisfies AreaCheck
