// Money: forms and plain payments on both sides, expenses, openings and requests.
import { REQUEST_KIND, REQUEST_STEP } from '@/contract/approvals'
import type { Side } from '@/contract/books'
import { yuan } from '@/contract/money'
import { FORM_PURPOSES } from '@/contract/finance'
import { CONTACT_TYPE } from '@/contract/opening-balances'
import { purchasesToPay, salesOf } from '@/service/approvals/orders'
import { ApprovalRequests, type StoredRequest } from '@/service/approvals/tables'
import { openDocuments } from '@/service/books/settlement'
import { customer, type Party, SIDES, standingOf, supplier } from '@/service/books/sides'
import { PayAccounts } from '@/service/books/tables/money'
import { clock } from '@/service/core/clock'
import { addAccountOpening } from '@/service/opening-balances/outside'
import { AccountOpenings, OpeningDebts } from '@/service/opening-balances/tables'
import { PurchaseOrders } from '@/service/purchasing/tables'
import type { Firm, Steps } from './firm'

/** The lists of a form, in the order of `SETTLED_TYPE`. */
const LISTS = { customer: ['pay_list', 'back_list', 'online_pay_list', 'repair_list'], supplier: ['pay_list', 'back_pay_list'] }

const purposes = (side: Side) =>
  [FORM_PURPOSES.advance, FORM_PURPOSES.fromAdvance].map(({ code, receipt }) => (side === 'customer' ? receipt : code))

export function paying(firm: Firm): Steps {
  const { records, customers, suppliers, category, agent, pick, mostly, some, price, payName, must } = firm
  const decision = () => pick('1', '1', '1', '-1')
  const form = (side: Side, state: number) => some(SIDES[side].Forms, ({ status }) => status === state).id
  const opening = (side: Side) => some(OpeningDebts, ({ type, status }) => type === CONTACT_TYPE[side] && !status).id
  // A payment of millions would leave no debt for anybody to settle.
  const paid = () => mostly(pick<number | string>(10, 5, '1.05', 30), 0, -3, '9'.repeat(400))
  const payment = () => ({ pay_name: payName(), price: paid(), discount_price: pick<unknown>('', '', 1) })
  /** Now and then all that is owed and more: the rest is paid ahead. */
  const plainPayment = (party: Party) => {
    const { arrears } = standingOf(records, party)
    return { ...payment(), ...mostly({}, { price: yuan(Math.max(0, arrears) + 3000), discount_price: '' }) }
  }

  const ask = (path: string, fields: object) => firm.service.handle(`/api/${path}`, { app_token: firm.app_token, ...fields })
  /** Few owe anything for long: an old debt uses up what somebody has with the company, then they trade once more. */
  function trade(party: Party) {
    const owed = { amount: yuan(Math.max(0, -standingOf(records, party).arrears)) }
    const { gid, goods_attr, wid, id } = pick(...firm.rows)
    if (party.side === 'customer') {
      ask('beginning/insert_beginning_receivable', { customer_id: party.id, ...owed })
      ask('beginning/beginning_receivable_audit', { id: records.first(OpeningDebts)?.id, status: '1' })
      const goods_list = [gid, 1, 100, goods_attr, 'x', '', id, 31, 0, 0].join('_')
      ask('order/add', { customerid: party.id, goods_list, cash_type: 2, no_audit: 1 })
    } else {
      ask('beginning/insert_beginning_pay', { suppliers_id: party.id, ...owed })
      ask('beginning/beginning_pay_audit', { id: records.first(OpeningDebts)?.id, status: '1' })
      const goods_list = [gid, goods_attr, 3, 100, '', '', wid, '', 17, 0, '个', 1, '', ''].join('_')
      ask('supplier_purchase/add_edit', { suppliers_id: party.id, goods_list, order_type: 3 })
    }
  }

  /** Up to three documents of one party, in whole or in part. */
  function settling(side: Side, id: number) {
    if (!openDocuments(records, { side, id }).length) trade({ side, id })
    const open = openDocuments(records, { side, id }).slice(-8)
    const lines = [...new Set([pick(...open), pick(...open), pick(...open)].slice(pick(0, 1, 2)))]
      .filter(Boolean)
      .map((each) => ({ ...each, amount: mostly(pick(each.open, Math.ceil(each.open / 2)), each.open + 1) }))
    const total = lines.reduce((sum, { amount }) => sum + amount, 0)
    const listed = (type: number) => lines.filter((line) => line.type === type).map((line) => `${line.id}_${yuan(line.amount)}`)
    return {
      ...Object.fromEntries(LISTS[side].map((list, at) => [list, listed(at + 1).join()])),
      pay_type: pick('cash', 'transfer', 'draft'),
      pay_name: payName(),
      bill_type: mostly('', ...purposes(side)),
      ...pick<object>({}, { total_pay_price: yuan(Math.max(0, total + pick(0, 500))) }, { zekou_price: '0.5' }, { advance_price: '1' }),
    }
  }

  const payingFor = ({ id, amount = 0 }: Partial<StoredRequest> = {}) => ({
    id,
    pay_time: clock.now(),
    pay_type: pick('0', '1', '4'),
    agent,
    pay_money: yuan(amount),
    pay_number: 0,
  })

  return {
    'order/add_edit_cash_form': () => ({
      id: pick(0, 0, 0, form('customer', 0)),
      no_audit: pick(0, 0, 1),
      ...settling('customer', pick(...customers)),
    }),
    'order/cash_form_audit': () => ({ id: form('customer', 0), status: decision() }),
    'order/rollback_cash_form': () => ({ id: form('customer', 1) }),
    'custom/pay'() {
      const customer_id = pick(...customers)
      return { customer_id, ...plainPayment(customer(customer_id)) }
    },

    'supplier_purchase/batch_confirm_pay': () => ({
      pay_form_id: pick(0, 0, 0, form('supplier', 0)),
      auto_audit: pick(0, 0, 1),
      ...settling('supplier', pick(...suppliers)),
    }),
    'finance/pay_form_audit': () => ({ id: form('supplier', 0), status: decision() }),
    'finance/rollback_pay_form': () => ({ id: form('supplier', 1) }),
    'supplier_purchase/confirm_pay': () => {
      const { id, open = 0 } = some(PurchaseOrders, (order) => order.open > 0)
      return { id, ...payment(), cash_price: pick(yuan(open), '0.5'), advance_price: mostly(0, 1) }
    },
    'suppliers/pay'() {
      const suppliers_id = pick(...suppliers)
      return { suppliers_id, ...plainPayment(supplier(suppliers_id)) }
    },
    'dealer/pay': () => ({ dealer_id: firm.dealer_id, ...payment() }),

    'finance/expenses_add': () => ({
      add_time: firm.date() || clock.today(),
      pay_type: pick('0', '1', '4'),
      info_list: firm.lines(() => [category, '', price(), '']),
      undertaker_type: pick('0', '1', '2'),
      undertaker_id: pick(...customers, ...suppliers),
    }),
    'finance/petty_cash_add': () => ({ price: pick(price(), -4) }),

    'beginning/insert_beginning_receivable': () => ({ customer_id: pick(...customers), amount: price() }),
    'beginning/beginning_receivable_audit': () => ({ id: opening('customer'), status: decision() }),
    'beginning/insert_beginning_pay': () => ({ suppliers_id: pick(...suppliers), amount: price() }),
    'beginning/beginning_pay_audit': () => ({ id: opening('supplier'), status: decision() }),
    'an account is opened': () => void addAccountOpening(firm, some(PayAccounts).id!, 1234, ''),
    'finance/beginning_audit': () => ({ id: some(AccountOpenings, ({ status }) => !status).id, status: decision() }),

    'notice/apply_add': () => {
      const suppliers_id = pick(...suppliers)
      const order = pick(...purchasesToPay(records, suppliers_id))
      const customer_id = pick(...customers)
      const sale = pick(...salesOf(records, customer_id))
      const costs = { bx_type: `${category}_12.50`, bx_money: '12.50', apply_time: clock.now() }
      const matter = pick<object>(
        { general_type: 2, ...costs },
        { general_type: REQUEST_KIND.advance, ...costs, extend_info: { borrowinger: firm.clerk.user_id } },
        { general_type: REQUEST_KIND.vehicle, extend_info: { car_id: firm.car_id, bx_type: `0_${price()},0_8.80` } },
        { general_type: REQUEST_KIND.salesPayment, customer_id, bx_money: sale?.amount, qk_type: { reason: category, orders: [sale?.id] } },
        {
          general_type: REQUEST_KIND.purchasePayment,
          suppliers_id,
          bx_money: order?.amount,
          qk_type: { reason: category, orders: [order?.id] },
        },
      )
      return { app_token: firm.clerk.app_token, reson: '请款', audit_id: firm.user_id, ...matter }
    },
    'notice/apply_edit': () => ({
      id: some(ApprovalRequests, (request) => request.waits_for).id,
      ...mostly(REQUEST_STEP.pass, REQUEST_STEP.refuse, REQUEST_STEP.cancel),
    }),
    'notice/apply': () => ({ id: some(ApprovalRequests).id }),
    'notice/confirm_pay_save': () => payingFor(some(ApprovalRequests, (request) => request.unpaid)),
    'money for a purchase is asked for, approved and paid'() {
      const suppliers_id = pick(...suppliers)
      const orders = purchasesToPay(records, suppliers_id).slice(0, pick(1, 2))
      const qk_type = { reason: category, orders: orders.map(({ id }) => id) }
      const request = { general_type: REQUEST_KIND.purchasePayment, reson: '货款', audit_id: firm.user_id, suppliers_id, qk_type }
      must('notice/apply_add', { app_token: firm.clerk.app_token, ...request })
      const { id } = records.first(ApprovalRequests)!
      must('notice/apply_edit', { id, ...REQUEST_STEP.pass })
      if (mostly(true, false)) must('notice/confirm_pay_save', payingFor(records.need(ApprovalRequests, id)))
    },
  }
}
