/*
 * Enters, lists and decides opening debts of customers and suppliers. Both sides share one set of
 * builders that take the contact type, so a pair of paths differs in little more than label and
 * contact field. Entries go through `addDebt`, decisions through `decideDebt`, and rows leave
 * through `debtRow`.
 */
import { DECISION, type Decision } from '@/contract/books'
import { CONTACT_TYPE, type ContactType, DEBT_NAMES } from '@/contract/opening-balances'
import { Customers, Suppliers } from '../books/tables/parties'
import { type Call, days, done, endpoint, rows, writing, writingOnce } from '../core/endpoints'
import { id, money, oneOf, required, text, whole } from '../core/fields'
import { paging } from '../core/paging'
import { among, type Where } from '../core/store'
import { addDebt, debtRow, decideDebt, type NewDebt } from './debts'
import { chosen, KEY_AND_DAYS } from './filters'
import { OpeningDebts } from './tables'

const { customer, supplier } = CONTACT_TYPE

/**
 * The caller picks the status, so decided debts can be listed here too, unlike in finance's list
 * below, which shows waiting ones only.
 */
const listOf = (type: ContactType) =>
  endpoint('finance.read', { page: paging(5), status: whole('状态') }, ({ page, status }, { records }) =>
    rows(records.find(OpeningDebts, { where: { status, type }, ...page }).map((debt) => debtRow(records, debt))),
  )

/**
 * The amount may be below 0, for a deposit; `addDebt` refuses 0.
 */
const ENTRY = { amount: money('金额'), note: text('备注', { max: 5000 }) }
/**
 * Success is status 0 on these paths, not the 1 that the account, lease and financing decisions
 * answer with. Callers rely on the difference.
 */
const enter = (call: Call, debt: NewDebt) => done('提交成功', 0, { id: addDebt(call, debt).id })

const decisionOn = (type: ContactType) =>
  writing(
    'finance.review',
    ({ status }) => `${status === '1' ? '审核' : '拒绝'}${DEBT_NAMES[type]}`,
    { id: id(), status: oneOf(['1', '-1'], '审核结果') },
    ({ id, status }, call) => {
      // The type comes from the path, not the request, so `decideDebt` can refuse a receivable
      // sent to a payable path.
      decideDebt(call, type, id, Number(status) as Decision)
      return done(status === '1' ? '通过成功' : '拒绝成功', 0)
    },
  )

/**
 * A debt matches if its note or the name of its contact has the text. Each set of contact ids is
 * bound to its type, because customers and suppliers are numbered in separate tables: customer 7
 * matching by name must not bring up the debts of supplier 7.
 */
const mentioning = (has: string): Where<typeof OpeningDebts>[] => [
  { note: { has } },
  { type: customer, contact_id: among(Customers, 'customer_id', { name: { has } }) },
  { type: supplier, contact_id: among(Suppliers, 'suppliers_id', { suppliers_name: { has } }) },
]

export default {
  '/api/beginning/beginning_pay_list': listOf(supplier),
  '/api/beginning/beginning_receivable_list': listOf(customer),

  '/api/beginning/insert_beginning_pay': writingOnce(
    'finance.write',
    '新增期初应付',
    { ...ENTRY, suppliers_id: required(id('供货商'), '供货商') },
    ({ amount, note, suppliers_id }, call) => enter(call, { type: supplier, contact_id: suppliers_id, amount, note }),
  ),
  '/api/beginning/insert_beginning_receivable': writingOnce(
    'finance.write',
    '新增期初应收',
    { ...ENTRY, customer_id: required(id('客户'), '客户') },
    ({ amount, note, customer_id }, call) => enter(call, { type: customer, contact_id: customer_id, amount, note }),
  ),

  // One decision, from the list of its side or from finance's list of both.
  '/api/beginning/beginning_pay_audit': decisionOn(supplier),
  '/api/finance/beginning_pay_audit_confirm': decisionOn(supplier),
  '/api/beginning/beginning_receivable_audit': decisionOn(customer),
  '/api/finance/beginning_receivable_audit_confirm': decisionOn(customer),

  '/api/finance/receivable_audit': endpoint(
    'finance.read',
    {
      page: paging(),
      ...KEY_AND_DAYS,
      user_id: chosen('申请人'),
      type: chosen('期初类型'),
      type1: chosen('业务类型'),
      contact_type: chosen('往来单位'),
      contact_id: chosen('往来单位'),
    },
    ({ page, key, start, end, type, contact_type, ...codes }, { records }) => {
      // Both name the side: no customer has a payable.
      if (type && contact_type && type !== contact_type) return rows<ReturnType<typeof debtRow>>([])
      // An empty key must add no condition.
      const any = key ? mentioning(key) : undefined
      // Either field may name the side: with only `contact_type` 2 given, `type` becomes 2, and if
      // both were given they are equal by now. This works with `??` because `chosen` turns 0 into
      // undefined.
      const where = { status: DECISION.waits, type: type ?? contact_type, ...codes, add_time: days(start, end), any }
      return rows(records.find(OpeningDebts, { where, ...page }).map((debt) => debtRow(records, debt)))
    },
  ),
}
