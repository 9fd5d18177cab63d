import type { Side, TradeKind } from '@/contract/books'
import type { BalanceChange, FormPurpose, FormState } from '@/contract/finance'
import { kind } from '../core/store'
import { LOG_COLUMNS, type LogEntry } from './bills'

/** Where money lies: the till, a bank account, an account with a payment service. */
export interface PayAccount {
  id: number
  /** a code of `ACCOUNT_TYPE` */
  pay_type: number
  /** what documents call it; no two accounts share a name */
  pay_name: string
  /** the holder: `payment_name` with a payment service, `account` at a bank */
  payment_name: string
  account: string
  payment_account: string
  account_number: string
  /** bank and branch */
  bname: string
  bname2: string
  /** 1 usable */
  is_open: number
  /** address of the payment code's picture */
  pay_config: string
  /** fen */
  balance: number
  /** 1 once it was deleted; the ledger still names it */
  is_delete?: 0 | 1
}
export const PayAccounts = kind<PayAccount>('pay_accounts')({
  label: '资金账户',
  named: 'pay_name',
  columns: { pay_type: 'whole', pay_name: 'text' },
  indexes: [['pay_type'], ['pay_name']],
})

export interface MoneyEntry extends LogEntry {
  account_id: number
  /** fen, above 0 came in; and what lay there afterwards */
  amount: number
  balance: number
  /** whose money it was: collections, payments and expenses are counted by it. Openings, petty cash and loans are `own` */
  party: Side | 'expense' | 'own'
  /** the day on which an expense counts; all other money counts when it is booked */
  date: string
  reason: string
}
export const MoneyLedger = kind<MoneyEntry>('money_ledger')({
  label: '交易记录',
  columns: { ...LOG_COLUMNS, account_id: 'whole', amount: 'whole', party: 'text', date: 'text' },
  indexes: [
    ['account_id'],
    ['account_id', 'add_time'],
    ['add_time'],
    ['party', 'add_time', 'amount'],
    ['party', 'date', 'amount'],
    ['bill_kind', 'bill_id'],
  ],
})

/** A change of the company's balance on the platform. */
export interface BalanceEntry {
  id: number
  /** fen, above 0 came in; and the balance afterwards */
  amount: number
  balance: number
  change_type: BalanceChange
  /** 1 WeChat, 2 Alipay, 0 neither */
  pay_type: number
  reason: string
  bill_sn: string
  add_time: string
}
export const BalanceLog = kind<BalanceEntry>('balance_log')({
  columns: { change_type: 'whole', add_time: 'text', amount: 'whole' },
  indexes: [['change_type', 'add_time', 'amount']],
})

/** What customers and suppliers store of their debts, in fen. */
export interface Debts {
  /** what the customer owes, or what is owed to the supplier */
  arrears: number
  /** paid in advance */
  advance?: number
  /** the part of `arrears` that stands on no document */
  loose?: number
}

/** A change of what a customer owes, or of what is owed to a supplier. Amounts are fen. */
export interface DebtEntry extends LogEntry {
  party_id: number
  /** above 0 when the debt grew; and what was owed afterwards */
  amount: number
  balance: number
  /** of a payment: the money (below 0 paid back) and its account, what was let off, and how the advance changed */
  money: number
  account_id: number
  discount: number
  advance: number
  /** 1 for what settles an earlier debt; all else is newly owed */
  collected: 0 | 1
  /** what it was, such as "销售单" or "收款" */
  reason: string
  note: string
}
const ledger = (name: string) =>
  kind<DebtEntry>(name)({
    columns: { ...LOG_COLUMNS, party_id: 'whole', amount: 'whole', money: 'whole', discount: 'whole', collected: 'whole' },
    indexes: [
      ['party_id'],
      ['party_id', 'add_time', 'collected', 'amount'],
      ['add_time', 'collected', 'amount', 'party_id'],
      ['bill_kind', 'bill_id'],
    ],
  })
export const CustomerLedger = ledger('customer_ledger')
export const SupplierLedger = ledger('supplier_ledger')

/** Money from a customer or to a supplier outside any form. */
export interface PlainPayment {
  id: number
  payment_sn: string
  party_id: number
  /** fen: what was paid, and what was let off */
  price: number
  discount_price: number
  account_id: number
  marke: string
  user_id: number
  add_time: string
}
const payments = (name: string) =>
  kind<PlainPayment>(name)({ columns: { party_id: 'whole', add_time: 'text', price: 'whole' }, indexes: [['party_id'], ['add_time']] })
export const CustomerPayments = payments('customer_payments')
export const SupplierPayments = payments('supplier_payments')

/** A receipt or payment form: money, spread over open documents. Finance passes it. Amounts are fen. */
export interface SettlementForm {
  id: number
  cash_sn: string
  party_id: number
  party_name: string
  lines: FormLine[]
  purpose: FormPurpose
  /** the way and the account as the form named them, and the account that they meant; 0 where no money moves */
  pay_type: 'cash' | 'transfer' | 'draft'
  pay_name: string
  account_id: number
  /** the money, and what the lines settle */
  total_pay_price: number
  total_price: number
  /** percent and amount of a discount */
  zekou: string
  zekou_price: number
  /** taken from what was paid in advance */
  advance_price: number
  note: string
  status: FormState
  user_id: number
  user_name: string
  add_time: string
  audit_time: string
}

export interface FormLine {
  /** a code of `SETTLED_TYPE` */
  type: number
  id: number
  order_sn: string
  amount: number
}

const forms = (name: string) =>
  kind<SettlementForm>(name)({
    reviewed: true,
    columns: { cash_sn: 'text', party_id: 'whole', status: 'whole', add_time: 'text', user_id: 'whole', total_pay_price: 'whole' },
    indexes: [['status', 'add_time'], ['party_id', 'add_time', 'id', 'status'], ['add_time']],
  })
export const ReceiptForms = forms('receipt_forms')
export const PaymentForms = forms('payment_forms')

/** The `firstId` of return bills: some forms tell them from orders by the id alone. */
export const FIRST_BILL = 500_000_001

/** What a form, a payment or a return (the bill) changed on one document; below 0 for a credit, and when it was taken back. */
export interface Settlement extends LogEntry {
  side: Side
  type: number
  document_id: number
  amount: number
  /** the part of the amount that was let off: no money ever came for it */
  let_off: number
  /** by a return: what came back of the document, and what of that is a credit on a return bill */
  returned?: number
  credited?: number
  account_id: number
}
export const Settlements = kind<Settlement>('settlements')({
  columns: { ...LOG_COLUMNS, side: 'text', type: 'whole', document_id: 'whole', let_off: 'whole' },
  indexes: [['document_id', 'side', 'type']],
})

/** A line of a sale, a purchase or a return. Freight, tax and fees are a line without goods; one without a quantity corrects the cost. */
export interface TradeLine extends LogEntry {
  kind: TradeKind
  is_return: 0 | 1
  /** the document's own date, by which it counts */
  date: string
  /** the customer, on purchases the supplier; the member of an online order; the first salesman. 0 for none */
  party_id: number
  member_id: number
  salesman_id: number
  line_id: number
  goods_id: number
  goods_attr: number
  wid: number
  /** base units, fen and fen; below 0 on returns */
  quantity: number
  amount: number
  cost: number
  /** 1 on the first line of an order and -1 on its opposite: the sum is the number of orders */
  orders: number
  /** 1 on the first line of each booking, also of a return: lists of documents read these */
  head: 0 | 1
}
export const TradeLines = kind<TradeLine>('trade_lines')({
  columns: {
    ...LOG_COLUMNS,
    kind: 'text',
    is_return: 'whole',
    undoes: 'whole',
    bill_sn: 'text',
    date: 'text',
    party_id: 'whole',
    member_id: 'whole',
    salesman_id: 'whole',
    goods_id: 'whole',
    goods_attr: 'whole',
    quantity: 'real',
    amount: 'whole',
    cost: 'whole',
    orders: 'whole',
    head: 'whole',
  },
  indexes: [
    // with all that the figures and rankings of a period add up
    ['kind', 'is_return', 'date', 'party_id', 'orders', 'amount', 'cost', 'quantity', 'goods_attr', 'salesman_id', 'member_id'],
    // with all that the lists of documents filter by
    ['head', 'date', 'kind', 'is_return', 'party_id', 'salesman_id', 'bill_kind', 'bill_id', 'bill_sn'],
    // who has ordered in a period
    ['orders', 'party_id', 'date', 'kind'],
    ['undoes'],
    ['party_id', 'date', 'kind', 'is_return', 'orders', 'amount', 'cost', 'quantity'],
    ['goods_id', 'date', 'bill_kind', 'bill_id'],
    ['bill_kind', 'bill_id', 'goods_id', 'date', 'amount'],
  ],
})

export interface Agent {
  agent_id: number
  agent_name: string
  agent_phone: string
  /** identity card number */
  agent_info: string
  add_time: string
}
export const Agents = kind<Agent>('agents')({ id: 'agent_id', label: '经办人', named: 'agent_name', columns: { agent_name: 'text' } })

/** A kind of cost, as expenses and requests for money name it. They keep its name, so it can be deleted. */
export const ExpenseCategories = kind<{ id: number; cate_name: string }>('expense_categories')({
  label: '费用类别',
  named: 'cate_name',
  columns: { cate_name: 'text' },
})
