// Finance's word on records that come from outside. Only an account's opening books anything.
import { DECISION, type Decision } from '@/contract/books'
import { yuan } from '@/contract/money'
import { type AccountOpeningBalance, LEASE_STATE, WARRANTY_BUSINESS, type WarrantyChange } from '@/contract/opening-balances'
import { accountFor, bookMoney } from '../books/money'
import { days, done, endpoint, rows, writing } from '../core/endpoints'
import { day, id, oneOf, refuse, text } from '../core/fields'
import { paging } from '../core/paging'
import { anyHas } from '../core/store'
import { chosen, KEY_AND_DAYS } from './filters'
import { AccountOpenings, FinancingRequests, LeaseDocuments, WarrantyChanges } from './tables'

/** `contact_name` carries the kind of the other party, not a name. */
const CONTACT = { contact_name: chosen('往来单位'), contact_id: chosen('往来单位') }

/**
 * Lists need `finance.read`, decisions `finance.review`. Each decision first refuses a record that
 * has left its waiting state, so repeating a request changes nothing.
 */
export default {
  '/api/finance/beginning_list': endpoint('finance.read', { page: paging(), ...KEY_AND_DAYS }, ({ page, key, start, end }, { records }) => {
    // Decided openings drop out of this list, because the status is fixed here and not taken from
    // the request.
    const where = { status: DECISION.waits, add_time: days(start, end), any: anyHas(key, 'type', 'account', 'note', 'user_name') }
    return rows(
      records.find(AccountOpenings, { where, ...page }).map((each): AccountOpeningBalance => ({ ...each, amount: yuan(each.amount) })),
    )
  }),

  '/api/finance/beginning_audit': writing(
    'finance.review',
    ({ status }) => (status === '1' ? '审核账户期初' : '拒绝账户期初'),
    { id: id(), status: oneOf(['1', '-1'], '审核结果') },
    ({ id, status }, call) => {
      const { records } = call
      const opening = records.need(AccountOpenings, id)
      // This has to come before the change and the booking: passing an opening a second time would
      // put its amount on the account twice.
      if (opening.status !== DECISION.waits) refuse('该记录已经审核过了')
      records.change(AccountOpenings, id, { status: Number(status) as Decision })
      // A refusal ends here, with the new status stored and no money booked.
      if (status !== '1') return done('已拒绝')
      const account = accountFor(records, { id: opening.account_id })
      // The bill's kind and id tie the entry to this opening. The books check sums the money
      // ledger by these two and expects exactly the stored amount, in fen, so neither may change
      // here alone.
      bookMoney(call, { kind: 'accountOpening', id, sn: '' }, account.id, opening.amount, { party: 'own' })
      return done('审核通过')
    },
  ),

  '/api/finance/warranty_audit': endpoint(
    'finance.read',
    {
      page: paging(),
      goods_info: text('商品信息'),
      add_time: day('开始时间'),
      end_time: day('结束时间'),
      type: chosen('业务类型'),
      ...CONTACT,
    },
    ({ page, goods_info, add_time, end_time, contact_name, ...codes }, { records }) => {
      // One search text is tried on the goods' name, their specification and both the old and the
      // new warranty number.
      const any = anyHas(goods_info, 'goods_name', 'goods_attr', 'warranty_sn', 'new_warranty_sn')
      // The request's `contact_name` has to be renamed to `contact_type`, since it holds a code.
      // `codes` carries what is left, `type` and `contact_id`, under the names the table uses; a
      // filter added to the fields above lands there too.
      const where = { ...codes, contact_type: contact_name, add_time: days(add_time, end_time), any }
      const changes = records.find(WarrantyChanges, { where, ...page })
      // A type without an entry in `WARRANTY_BUSINESS` gets an empty name, so the row is still
      // listed.
      return rows(changes.map((each): WarrantyChange => ({ ...each, type_name: WARRANTY_BUSINESS[each.type] ?? '' })))
    },
  ),

  '/api/finance/lease_audit_list': endpoint(
    'finance.read',
    {
      ...KEY_AND_DAYS,
      ...CONTACT,
      goods_name: text('商品名称'),
      goods_attr_name: text('商品规格'),
      user_id: chosen('开单员'),
      status: chosen('状态'),
      type: chosen('单据类型'),
    },
    ({ key, start, end, contact_name, goods_name, goods_attr_name, ...codes }, { records }) => {
      // These two narrow the list separately, each on its own column, while `key` below may match
      // any one of three columns.
      const goods = { goods_name: { has: goods_name }, goods_attr_name: { has: goods_attr_name } }
      const any = anyHas(key, 'order_sn', 'contact_name', 'note')
      return rows(
        records.find(LeaseDocuments, { where: { ...codes, ...goods, contact_type: contact_name, add_time: days(start, end), any } }),
      )
    },
  ),

  '/api/finance/lease_audit': writing(
    'finance.review',
    ({ status }) => (status === '2' ? '审核租赁单据' : '拒绝租赁单据'),
    { id: id(), status: oneOf(['2', '-1'], '审核结果') },
    ({ id, status }, call) => {
      // Leases have their own states: 2 is the pass here, where the other decisions use 1. The
      // decision changes the status alone and touches no ledger.
      const lease = call.records.need(LeaseDocuments, id)
      if (lease.status !== LEASE_STATE.waits) refuse('只有待审核的单据才能审核')
      call.records.change(LeaseDocuments, id, { status: Number(status) })
      call.about(lease.order_sn)
      return done(status === '2' ? '审核通过' : '已拒绝')
    },
  ),

  '/api/financing/rz_list': endpoint(
    'finance.read',
    { page: paging(), key: text('联系人'), suppliers_id: chosen('供货商') },
    ({ page, key, suppliers_id }, { records }) =>
      rows(records.find(FinancingRequests, { where: { status: DECISION.waits, suppliers_id, contacts: { has: key } }, ...page })),
  ),

  '/api/financing/rz_audit': writing('finance.review', '审核融资申请', { id: id() }, ({ id }, { records }) => {
    // Passing is the only decision offered here, so the request needs no status. A request that
    // was passed before is refused.
    if (records.need(FinancingRequests, id).status !== DECISION.waits) refuse('该融资申请已经审核过了')
    records.change(FinancingRequests, id, { status: DECISION.passed })
    return done('审核通过')
  }),
}
