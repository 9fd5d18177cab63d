// The assistant answers from the company's own figures. What it cannot answer it says so.
import { grouped } from '@/contract/money'
import type { WorkbenchRecord } from '@/contract/home'
import { lackOf } from '../../core/rights'
import { asksWhatWeOwe, DEBT } from './debts'
import { TO_DO } from './reviews'

type Answer = (figures: WorkbenchRecord) => string

/** What a question must hold, the answer, and what is left of it without amounts. All that fit are given. */
type Topic = [words: { test(question: string): boolean }, answer: Answer, counts?: Answer]

const TOPICS: Topic[] = [
  [
    /(今[天日]|当[天日]).*(单|卖|(?<!报)销|生意|业绩)|(单|卖|(?<!报)销|生意|业绩).*(今[天日]|当[天日])/,
    (f) => `今天线下 **${f.offline_total_num}** 单，共 **${f.offline_money}** 元；线上 **${f.total_num}** 单，共 **${f.money}** 元。`,
    (f) => `今天线下 **${f.offline_total_num}** 单，线上 **${f.total_num}** 单。`,
  ],
  [
    /(本|这个?)月.*(单|卖|(?<!报)销|生意|业绩)|(单|卖|(?<!报)销|生意|业绩).*(本|这个?)月/,
    (f) => `本月销售 **${f.y_money}** 元：线下 ${f.y_order_offline_num} 单，线上 ${f.y_order_online_num} 单。`,
    (f) => `本月线下 **${f.y_order_offline_num}** 单，线上 **${f.y_order_online_num}** 单。`,
  ],
  [/库存|存货/, (f) => `库存共 **${f.goods_w_total}** 件，价值 ${f.goods_total_price} 元。`, (f) => `库存共 **${f.goods_w_total}** 件。`],
]

const DEBTS: Topic[] = [
  [
    { test: (question) => DEBT.test(question) && (!asksWhatWeOwe(question) || question.includes('应收')) },
    (f) => `客户一共欠款 **${f.customer_arrears_money}** 元，其中本月新增 ${f.customer_arrears_money_add} 元。`,
  ],
  [{ test: asksWhatWeOwe }, (f) => `应付供货商 **${f.suppliers_arrears_money}** 元，其中本月新增 ${f.suppliers_arrears_money_add} 元。`],
]

/** Known of this month alone. */
const MONTHLY: Topic[] = [
  [/采购|进货/, (f) => `本月采购 **${f.y_purchase_money}** 元。`],
  [/回款|(?<!应)收款|收了/, (f) => `本月回款 **${f.y_cash_money}** 元。`],
  [/(?<!应)付款|付了/, (f) => `本月付款 **${f.y_pay_money}** 元。`],
  [/费用|开支|花了|报销/, (f) => `本月费用 **${f.y_expenses_money}** 元。`],
]
const OTHER_TIME = /上个?月|[今昨前][天日]|[去今前]年|全年|[上本这]个?(周|星期|季)|[\d一二三四五六七八九十]月/
const ONLY_THIS_MONTH = '我只知道本月的数字，其他时间的请看年报：'

/** These hold no amounts. */
const COUNTS: Topic[] = [
  [
    /多少[个位家]?客户|客户(一?共|总共)?有?多少|客户数/,
    (f) => `共有 **${f.customer_total}** 位客户，本月有往来的 ${f.customer_active_total} 位。`,
  ],
  [/发货|待发/, (f) => `等待发货的有线下订单 **${f.offline_wait_send}** 单、线上订单 **${f.wait_send}** 单。`],
  [
    TO_DO,
    ({ audit_number, read_number, pay_audit_number: unpaid }) =>
      `有 **${audit_number}** 项审批等您处理，${read_number} 项抄送未读${unpaid !== '0' ? `，**${unpaid}** 项申请等您确认付款` : ''}。`,
  ],
]

const UNKNOWN = '这个问题我还答不上来。我知道今天和本月的订单、销售、欠款、库存和待办，也能告诉您某个功能在哪里。'

interface Known {
  /** the app shows functions below the answer that the question names */
  leads: boolean
  /** how those stand whose debt is asked for by name */
  debt?: string
  /** what waits for finance */
  reviews?: string
}

export function answer(question: string, record: WorkbenchRecord, { leads, debt, reviews }: Known): string {
  const figures = Object.fromEntries(Object.entries(record).map(([name, value]) => [name, grouped(value)]))
  const asked = (topics: Topic[]) => topics.filter(([words]) => words.test(question))
  const monthly = asked(MONTHLY)
  const others = [...asked(TOPICS), ...asked(debt ? [[DEBT, () => debt]] : DEBTS)]
  const hidden = record.y_money === undefined
  const told = (topics: Topic[]) => topics.flatMap(([, text, counts]) => (hidden ? counts : text)?.(figures) ?? [])
  const fitting = [
    ...told(others),
    ...(monthly.length && !hidden && OTHER_TIME.test(question) ? [ONLY_THIS_MONTH] : []),
    ...told(monthly),
    ...asked(COUNTS).map(([, text]) => text(figures)),
    ...(reviews ? [reviews] : []),
    ...(hidden && (others.length || monthly.length) ? [`金额不能告诉您。${lackOf('reports.read')}`] : []),
  ]
  return fitting.join('\n\n') || (leads ? '您要找的可能在这里：' : UNKNOWN)
}
