import { yuan } from '@/contract/money'
import { clock } from '../core/clock'
import { done, endpoint, rows, writing } from '../core/endpoints'
import { id, money, refuse, required, text } from '../core/fields'
import { nextNumber } from '../core/numbers'
import { paging } from '../core/paging'
import { justWritten } from '../core/repeats'
import { accountNamed, bookMoney } from '../finance/money'
import { bookArrears } from './arrears'
import { CustomerLedger, CustomerPayments, Customers } from './tables'

export default {
  '/api/custom/pay': writing(
    'finance.write',
    '登记客户付款',
    {
      customer_id: required(id('客户'), '客户'),
      pay_name: text('付款方式'),
      price: required(text('实付金额'), '实付金额'),
      discount_price: money('折扣金额'),
      marke: text('备注'),
    },
    ({ customer_id, pay_name, discount_price, marke, ...typed }, call) => {
      const { records, account } = call
      const price = money('实付金额')(typed.price, 'price')
      if (price < 0 || discount_price < 0) refuse('金额不能小于0')
      if (!price && !discount_price) refuse('请输入实付金额')
      records.need(Customers, customer_id, '没有找到这个客户')
      const place = accountNamed(records, pay_name)
      if (price && !place) refuse('请选择付款方式')
      const payment = { customer_id, price, discount_price, pay_name, marke, user_id: account.user_id }
      if (justWritten(records, CustomerPayments, { customer_id }, payment)) refuse('这笔付款刚刚已经保存')

      const payment_sn = nextNumber(records, 'SK')
      records.add(CustomerPayments, { ...payment, payment_sn, add_time: clock.now() })
      if (place) bookMoney(call, place.id, price, { reason: '客户付款', bill_sn: payment_sn })
      bookArrears(call, customer_id, -price, { reason: '客户付款', bill_sn: payment_sn, collected: 1 })
      bookArrears(call, customer_id, -discount_price, { reason: '付款折扣', bill_sn: payment_sn, collected: 1 })
      call.about(payment_sn)
      return done('付款成功')
    },
  ),

  /** How the debt came about, the newest first. */
  '/api/custom/arrears_log': endpoint(
    ['customers.read', 'finance.read'],
    { customer_id: id(), start_time: text(), end_time: text(), page: paging(20) },
    ({ customer_id, start_time, end_time, page }, { records }) => {
      const entries = records.find(CustomerLedger, {
        where: { customer_id, add_time: { from: start_time, to: end_time } },
        ...page,
      })
      return rows(
        entries.map(({ id: entry, amount, balance, reason, bill_sn, add_time }) => ({
          id: entry,
          type: reason,
          price: yuan(amount),
          tatol_price: yuan(balance),
          integral: 0,
          account_name: bill_sn,
          add_time,
        })),
      )
    },
  ),
}
