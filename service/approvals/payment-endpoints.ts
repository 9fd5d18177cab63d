// Approving books nothing: the money leaves the books when finance confirms that it was paid.
import { paidFromText, REQUEST_KIND, REQUEST_KINDS, REQUEST_PAY } from '@/contract/approvals'
import { wayOfClassicCode } from '@/contract/finance'
import { money as shown, toFen, yuan } from '@/contract/money'
import { accountFor, accountsInUse, bookMoney } from '../books/money'
import { paySupplier } from '../books/payments'
import { type Booker, done, writing } from '../core/endpoints'
import { agreedTo, askFirst, id, money, oneOf, refuse, required, text, whole } from '../core/fields'
import { nextNumber } from '../core/numbers'
import type { Records } from '../core/store'
import { Agents } from '../finance/tables'
import { moment } from './matters'
import { isClaim, loanAdvice } from './loans'
import { awaitsForm, payLogOf } from './orders'
import { type Request, requestTo } from './road'
import { ApprovalRequests } from './tables'

function payingAccount(records: Records, pay_type: number, pay_name: string) {
  const way = wayOfClassicCode(pay_type)
  if (pay_type !== REQUEST_PAY.bank) return accountFor(records, { way })
  const bank = accountsInUse(records).find((each) => each.is_open && each.account_number && paidFromText(each).trim() === pay_name)
  return bank ?? accountFor(records, { way, name: pay_name }, '请选择付款的银行账号')
}

function book(call: Booker, request: Request, account_id: number, amount: number, date: string) {
  const { id, general_type, own } = request
  const sn = nextNumber(call.records, 'SP')
  const reason = REQUEST_KINDS[general_type]
  if (general_type === REQUEST_KIND.purchasePayment) {
    const orders = own.orders?.map((order) => order.id)
    return paySupplier(call, request.suppliers_id, { price: amount, account_id, orders, bill_sn: sn, marke: reason })
  }
  const payee = general_type === REQUEST_KIND.salesPayment ? request.customer_name : (own.borrowinger_name ?? request.user_name)
  const party = general_type === REQUEST_KIND.advance ? 'own' : 'expense'
  bookMoney(call, { kind: 'moneyRequest', id, sn, party_name: payee }, account_id, -amount, { party, reason, date })
}

export default {
  '/api/notice/confirm_pay_save': writing(
    'finance.write',
    '确认申请付款',
    {
      id: id('申请'),
      pay_time: required(moment('付款时间'), '付款时间'),
      pay_type: oneOf(['0', '1', '2', '3', '4'], '付款方式'),
      pay_name: text('付款账号'),
      agent: id('经办人'),
      pay_money: money('付款金额'),
      pay_number: whole('付款记录'),
      surplus_price: agreedTo(text('多出的金额')),
      loans: agreedTo(text('借支')),
    },
    ({ id, pay_time, agent, pay_money, pay_number, surplus_price, loans, ...sent }, call) => {
      const { records, account } = call
      const request = requestTo('pay', call, id)
      const line = payLogOf(records, request)[pay_number] ?? refuse('没有找到付款记录')
      if (line.is_pay) refuse('这笔款已经确认过了')
      const due = toFen(line.pay_money)
      if (pay_money < due || pay_money > toFen(line.asked_money ?? line.pay_money)) refuse('付款金额与申请不符')
      if (!due && awaitsForm(records, request)) refuse('所请款的单据有待审核的付款单，请财务先到“付款单审核”处理')
      // Whoever read an older sum may have paid it by now: then all of it has left the account.
      const surplus = yuan(Math.max(0, pay_money - due))
      if (pay_money > due && surplus_price !== surplus) {
        const rest =
          request.general_type === REQUEST_KIND.purchasePayment ? `，多付的${shown(surplus)}先抵供货商的其他应付款，余下的记为余款` : ''
        const told = `单据现在${due ? `只剩${shown(line.pay_money)}待付` : '已经另外付清，不用再付'}${rest}`
        askFirst(`${told}。确定${due ? '已经' : '又'}付了${shown(yuan(pay_money))}吗？`, { surplus_price: surplus })
      }
      // He has the money already: paid from another account, it would leave twice.
      const lent = isClaim(request) && Number(sent.pay_type) !== REQUEST_PAY.petty && loanAdvice(records, request.user_id)
      if (lent && lent.advice && loans !== String(lent.loans))
        askFirst(`${request.user_name}${lent.advice}。仍要另外付给${request.user_name}${shown(yuan(pay_money))}吗？`, {
          loans: String(lent.loans),
        })
      const { agent_name } = records.need(Agents, agent, '请选择经办人')
      const pay_type = Number(sent.pay_type)
      const pay_name = pay_type === REQUEST_PAY.bank ? sent.pay_name : ''
      book(call, request, payingAccount(records, pay_type, pay_name).id, pay_money, pay_time)

      const paid = {
        ...line,
        pay_money: yuan(pay_money),
        is_pay: 1 as const,
        pay_type,
        pay_name,
        pay_time,
        agent,
        agent_name,
        payer: account.user_name,
        ...(lent && { loans: lent.loans }),
      }
      const pay_log = request.pay_log.map((each, at) => (at === pay_number ? paid : each))
      records.change(ApprovalRequests, id, { pay_log, unpaid: pay_log.every(({ is_pay }) => is_pay) ? 0 : 1 })
      return done('付款已确认')
    },
  ),
}
