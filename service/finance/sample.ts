/*
 * Fills the books of the sample company with what finance needs before any trade: a history of the
 * platform balance, cost categories, pay accounts with opening money, and agents. The lists above
 * `make` hold the data, and `make` writes them through the booking functions or straight into the
 * records. `daysAgo` wraps what must bear a past date.
 */
import { ACCOUNT_TYPE, BALANCE_CHANGE } from '@/contract/finance'
import { bookMoney } from '../books/money'
import { bookBalance } from '../books/platform-balance'
import { PayAccounts } from '../books/tables/money'
import { clock } from '../core/clock'
import { MOVED_IN, type Sample } from '../core/sample'
import { goodsPicture } from '../core/static-pictures'
import { Agents, ExpenseCategories } from './tables'

const holder = '永顺食品批发'
const accounts = [
  { pay_type: ACCOUNT_TYPE.cash, pay_name: '现金' },
  {
    pay_type: ACCOUNT_TYPE.weixin,
    pay_name: '微信收款',
    payment_name: holder,
    payment_account: 'yongshun-food',
    pay_config: goodsPicture('微'),
  },
  {
    pay_type: ACCOUNT_TYPE.alipay,
    pay_name: '支付宝收款',
    payment_name: holder,
    payment_account: 'pay@yongshun.example',
    pay_config: goodsPicture('支'),
  },
  {
    pay_type: ACCOUNT_TYPE.bank,
    pay_name: '工商银行 尾号8801',
    account: holder,
    bname: '中国工商银行',
    bname2: '深圳南山支行',
    account_number: '6222020000001238801',
  },
  {
    pay_type: ACCOUNT_TYPE.bank,
    pay_name: '农业银行 尾号6620',
    account: holder,
    bname: '中国农业银行',
    bname2: '深圳科技园支行',
    account_number: '6228480000004566620',
  },
]
const agents = ['陈晓安', '刘芳', '黄丽娟', '何文斌']
const categories = ['运费', '装卸费', '油费', '水电费', '房租', '办公用品', '差旅费', '招待费']

export function make(sample: Sample) {
  const { records } = sample
  // The three entries run from oldest to newest and leave 5,000,000 - 137,950 - 1,000,000 =
  // 3,862,050.
  sample.daysAgo(400, 10, () => bookBalance(sample, 5_000_000, { change_type: BALANCE_CHANGE.recharge, reason: '账户充值', pay_type: 2 }))
  sample.daysAgo(210, 15, () => bookBalance(sample, -137_950, { change_type: BALANCE_CHANGE.distribution, reason: '开通分销' }))
  sample.daysAgo(95, 11, () => bookBalance(sample, -1_000_000, { change_type: BALANCE_CHANGE.withdrawal, reason: '余额提现', pay_type: 1 }))
  for (const cate_name of categories) records.add(ExpenseCategories, { cate_name })
  // Spread before the account's own fields, so that cash, which names none of these, still gets
  // them as empty text.
  const blank = { payment_name: '', account: '', payment_account: '', account_number: '', bname: '', bname2: '', pay_config: '' }
  for (const account of accounts) {
    // The balance starts at 0 because the opening amount is booked below as an entry; setting it
    // here as well would count it twice.
    const { id, pay_type } = records.add(PayAccounts, { ...blank, is_open: 1, balance: 0, ...account })
    const opening = pay_type === ACCOUNT_TYPE.bank ? 8_000_000 : 300_000
    // Before the first month of the company's history.
    sample.daysAgo(MOVED_IN, 9, () => bookMoney(sample, { kind: 'accountOpening', id: 0, sn: '' }, id, opening, { party: 'own' }))
  }
  for (const [at, agent_name] of agents.entries()) {
    // The phone comes from the account of the user with this name, so each name in `agents` must
    // be one that the sample knows.
    const agent = { agent_name, agent_phone: sample.as(agent_name).account.mobile_phone, agent_info: '' }
    // `clock.now()` is read inside the callback to get the past time. Adding `at / 10` gives 14,
    // 14.1, 14.2 and 14.3, so no two agents share one.
    sample.daysAgo(MOVED_IN - 2, 14 + at / 10, () => records.add(Agents, { ...agent, add_time: clock.now() }))
  }
}
