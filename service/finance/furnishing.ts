/*
 * Furnishes a company with what its money work starts from: an account for each usual way of
 * payment, its founder as the first agent, and the usual categories of expenses.
 */
import { VEHICLE_COSTS } from '@/contract/approvals'
import { ACCOUNT_TYPE } from '@/contract/finance'
import { PayAccounts } from '../books/tables/money'
import { clock } from '../core/clock'
import type { Furnishing } from '../core/furnishing'
import { Agents, ExpenseCategories } from './tables'

const ACCOUNTS = [
  [ACCOUNT_TYPE.cash, '现金'],
  [ACCOUNT_TYPE.weixin, '微信'],
  [ACCOUNT_TYPE.alipay, '支付宝'],
  [ACCOUNT_TYPE.draft, '汇票'],
  [ACCOUNT_TYPE.petty, '备用金'],
] as const

const USUAL_COSTS = ['运费', '装卸费', '水电费', '房租', '办公用品', '差旅费', '招待费']

export default (({ give, records, founder }) => {
  const blank = { payment_name: '', account: '', payment_account: '', account_number: '', bname: '', bname2: '', pay_config: '' }
  // Each account is given by itself, with its pay_type as the key, and starts open with a balance
  // of 0.
  for (const [pay_type, pay_name] of ACCOUNTS) give(PayAccounts, [{ ...blank, pay_type, pay_name, is_open: 1, balance: 0 }], { pay_type })
  // No expense is paid without an agent and a category. Those for vehicles come with the requests.
  give(Agents, [{ agent_name: founder.user_name, agent_phone: founder.mobile_phone, agent_info: '', add_time: clock.now() }])
  // This holds for an empty list too, and for one with nothing but vehicle costs. A single other
  // category, such as 房租, is enough to keep the usual ones from being added.
  if (records.find(ExpenseCategories).every(({ cate_name }) => VEHICLE_COSTS.includes(cate_name)))
    for (const cate_name of USUAL_COSTS) records.add(ExpenseCategories, { cate_name })
}) satisfies Furnishing
