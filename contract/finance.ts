// Money accounts, the ways in which forms name them, and the ledger of what moved on them.
import { DECISION } from './books'

/** The `pay_type` of a money account. */
export const ACCOUNT_TYPE = { cash: 1, draft: 2, weixin: 3, alipay: 4, bank: 5, petty: 6 } as const

/** How something is paid: through an account of one type, or by a transfer through the one that is named. */
export type PayWay = keyof typeof ACCOUNT_TYPE | 'transfer'

/** The `cash_way` of sales and the `pay_way` of purchases and their returns. Without one it is cash. */
export const wayOfCode = (code: string | number): PayWay => (['cash', 'cash', 'draft', 'transfer'] as const)[Number(code)] ?? 'cash'

/** The `suppliers_pay_id` of the classic purchase forms, whose 4 is on credit, and the `pay_type` of expenses, whose 4 is petty cash. */
export const wayOfClassicCode = (code: string | number): PayWay | undefined =>
  (['cash', 'weixin', 'alipay', 'bank', 'petty'] as const)[Number(code)]

/** Receipt and payment forms. */
export const FORM_STATE = { ...DECISION, reversed: -2 } as const
export type FormState = (typeof FORM_STATE)[keyof typeof FORM_STATE]

/** What a form is for. Receipt forms send the name of it, payment forms the code. */
export const FORM_PURPOSES = {
  debt: { receipt: '应收款', payment: '应付款', code: '1' },
  fromAdvance: { receipt: '预收冲应收', payment: '预付冲应付', code: '2' },
  advance: { receipt: '预收款', payment: '预付款', code: '3' },
} as const
export type FormPurpose = keyof typeof FORM_PURPOSES

/** The purpose that a form names in either way; without one it settles debts. */
export const purposeOf = (sent: string): FormPurpose =>
  (Object.keys(FORM_PURPOSES) as FormPurpose[]).find((purpose) => Object.values<string>(FORM_PURPOSES[purpose]).includes(sent)) ?? 'debt'

/** The kinds of documents that a payment form settles, by their code, each with the request key that carries them. */
export const PAYABLE_KINDS = {
  1: { name: '采购订单', list: 'pay_list' },
  2: { name: '采购退货开单', list: 'back_pay_list' },
  3: { name: '租用资产入库收取单', list: 'lease_list' },
  4: { name: '租用资产入库押金收取', list: 'lease_deposit' },
  5: { name: '租用资产入库押金退还', list: 'deposit_back' },
  6: { name: '委外维修', list: 'repair_list' },
  7: { name: '委外生产', list: 'take_list' },
} as const

/** Codes of settled documents. The first two hold on both sides, the others for customers. */
export const SETTLED_TYPE = { order: 1, returnBill: 2, onlineOrder: 3, repairOrder: 4 } as const

/** Why the company's balance on the platform changed. */
export const BALANCE_CHANGE = { recharge: 1, withdrawal: 2, distribution: 3, memberPurchase: 4 } as const
export type BalanceChange = (typeof BALANCE_CHANGE)[keyof typeof BALANCE_CHANGE]

export const BALANCE_CHANGE_NAMES: Record<number, string> = { 1: '充值', 2: '提现', 3: '添加分销', 4: '会员购物' }
export const BALANCE_PAY_NAMES: Record<number, string> = { 1: '微信', 2: '支付宝' }
/** The code of a way of payment as the web shop words it, such as 微信支付; 0 for a way that has none. */
export const balancePayType = (pay_name: string) =>
  Number(Object.entries(BALANCE_PAY_NAMES).find(([, name]) => pay_name.includes(name))?.[0] ?? 0)
/** `money_status`: which way the money went. */
export const BALANCE_FLOW = { out: 1, in: 2 } as const
export const BALANCE_FLOW_NAMES: Record<number, string> = { 1: '支出', 2: '收入' }

/** The accounts on which a company collects: one with each payment service, and any number at banks. */
export const COLLECTION_KINDS = ['alipay', 'weixin', 'bank'] as const
export type CollectionKind = (typeof COLLECTION_KINDS)[number]

/** A bank account as expenses name it. */
export const bankName = ({ bname, bname2, account_number }: Record<'bname' | 'bname2' | 'account_number', string>) =>
  (bname || bname2) + account_number

/** The `type` of a ledger row. Up to `repair` its details are an order, from `received` on a bare payment. */
export const TRADING_TYPE = { sale: 1, purchase: 2, repair: 3, received: 4, paid: 5 } as const
export type TradingType = (typeof TRADING_TYPE)[keyof typeof TRADING_TYPE]
export const TRADING_TYPE_NAMES: Record<TradingType, string> = { 1: '销售订单', 2: '采购订单', 3: '维修订单', 4: '收款', 5: '付款' }

/** A movement of money as the ledger and its classic list show it. Amounts are yuan texts, below 0 where money left. */
export interface TradingEntry {
  trading_id: number
  change_time: string
  /** the other party */
  user_name: string
  pay_account: string
  change_money: string
  before_money: string
  after_money: string
  change_desc: string
  type: TradingType
  type_name: string
  transaction_details: string
  trading_price: string
  id_time: string
  add_time: string
}

/** The order behind a movement of money. */
export interface TradingOrder {
  consignee: string
  address: string
  /** the message that came with the order */
  best_time: string
  status_desc: string
  shipping_name: string
  goods_info: { goods_thumb: string; goods_name: string; goods_attr: string; goods_price: string; goods_number: number }[]
  goods_amount: string
  shipping_fee: string
  bonus: string
  order_amount: string
  order_sn: string
  add_time: string
  /** where it came from */
  froms: string
  postscript: string
}

export interface TradingDetails extends Partial<TradingOrder> {
  id_time: string
  pay_name: string
  trading_price: string
}
