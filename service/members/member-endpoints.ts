// Members: making customers of them, their value cards and orders, and the settings of their app.
import {
  CASHBACK,
  MEMBER_ORDER,
  MEMBER_ORDER_TAGS,
  type MemberAppSettings,
  type MemberOrder,
  type UnboundMember,
  type ValueCard,
  type ValueCardLogEntry,
} from '@/contract/members'
import { yuan } from '@/contract/money'
import { Customers } from '../books/tables/parties'
import { done, endpoint, found, rows, writing } from '../core/endpoints'
import { type Field, id, ignored, number, oneOf, refuse, required, text, whole } from '../core/fields'
import { paging } from '../core/paging'
import { refuseUnknown } from '../core/references'
import { notAmong } from '../core/store'
import { addCustomer } from '../customers/register'
import { CustomerGrades } from '../customers/tables'
import { stateFilter } from './fields'
import { bindMember } from './register'
import { AppSettings, MemberOrders, Members, ValueCardChanges, ValueCards } from './tables'

const member = required(id('会员'), '会员')

/** A figure that is kept as it was typed, so that 0 and nothing stay apart. */
const figure =
  (label: string, read: (label: string) => Field<number | undefined> = number): Field<string> =>
  (value, name) =>
    (read(label)(value, name) ?? 0) < 0 ? refuse(`${label}不能小于0`) : text(label)(value, name)
/**
 * The empty text means that the setting was left open, which is kept apart from a plain no.
 */
const yesOrNo = (label: string) => oneOf<string>(['', '0', '1'], label)

/**
 * Amounts lie in fen and go out in yuan. A value card stores no balance: the list adds up its
 * changes. The log works out the amount before a change from the one after it, so -38650 fen with
 * 61350 after gives 100000 before. CASHBACK holds its values as texts, hence the conversion before
 * comparing, and each rebate_ispay must have an entry there.
 */
export default {
  '/api/custom/no_users_list': endpoint('members.read', { user_name: text(), mobile_phone: text() }, (sent, { records }) => {
    // Members whose user_id is already the userid of a customer are left out, so only those who
    // can still be bound are offered.
    const where = {
      user_name: { has: sent.user_name },
      mobile_phone: { has: sent.mobile_phone },
      user_id: notAmong(Customers, 'userid', {}),
    }
    // Cut down to three fields; the rest of the member's row is not sent.
    return rows(
      records.find(Members, { where }).map(({ user_id, user_name, mobile_phone }): UnboundMember => ({ user_id, user_name, mobile_phone })),
    )
  }),

  // Name and number are those of the stored member.
  '/api/custom/add_c_users': writing(
    'members.write',
    '会员转为客户',
    { user_id: member, user_name: ignored, mobile_phone: ignored, c_rank_id: id('等级'), cat_id: id('分类') },
    ({ user_id, c_rank_id, cat_id }, { records }) => {
      // The name and phone that were sent are ignored, so a stale form cannot change them on the
      // way. An unknown member is refused here, before anything is written.
      const { user_name: name, mobile_phone, headimg } = records.need(Members, user_id)
      refuseUnknown(records, CustomerGrades, '客户等级', c_rank_id)
      // Members go by their own name, customers by their shop's: a second customer would hold a part of the first one's debts.
      const known = mobile_phone && records.first(Customers, { mobile_phone, userid: 0 })
      // Only customers with userid 0 count, meaning those not yet bound to a member. If one of
      // them has the same phone, target_c_users is the way to join the two. A member without a
      // phone skips the search, or else every unbound customer without a phone would match.
      if (known) refuse(`客户“${known.name}”也用这个手机号，请直接绑定`)
      // The member's name serves both as the customer's name and as the contact. Whoever edits the
      // shop's name later still has the person.
      const { customer_id } = addCustomer(records, { name, contacts: name, mobile_phone, headimg, c_rank_id, cat_ids: [cat_id] })
      // Comes last, as it needs the id of the customer just added. The other endpoint binds
      // through the same function, so both ways follow the same rules.
      bindMember(records, customer_id, user_id)
      return done('转化成功', 1, { customer_id })
    },
  ),

  '/api/custom/target_c_users': writing(
    'members.write',
    '会员绑定客户',
    { user_id: member, mobile_phone: ignored, target_c_id: required(id('客户'), '客户') },
    ({ user_id, target_c_id }, { records }) => {
      bindMember(records, target_c_id, user_id)
      return done('绑定成功')
    },
  ),

  '/api/custom/valuecard_list': endpoint('members.read', { page: paging(), key: text() }, ({ page, key }, { records }) =>
    rows(
      records
        .find(ValueCards, { where: { user_name: { has: key } }, ...page })
        .map((card): ValueCard => ({ ...card, money: yuan(records.sum(ValueCardChanges, 'money', { vc_id: card.vc_id })) })),
    ),
  ),

  '/api/custom/valuecard_log': endpoint('members.read', { vc_id: id() }, ({ vc_id }, { records }) =>
    rows(
      records.find(ValueCardChanges, { where: { vc_id } }).map(({ money, after, ...told }): ValueCardLogEntry => ({
        ...told,
        money: yuan(money),
        before: yuan(after - money),
        after: yuan(after),
      })),
    ),
  ),

  '/api/custom/users_order_list': endpoint(
    'members.read',
    { page: paging(), order_status: stateFilter(Object.values(MEMBER_ORDER)), rebate_ispay: stateFilter([0, 1]) },
    ({ page, ...where }, { records }) =>
      rows(
        records.find(MemberOrders, { where, ...page }).map((order): MemberOrder => ({
          ...order,
          order_amount: yuan(order.order_amount),
          status_desc: MEMBER_ORDER_TAGS[order.order_status]!.name,
          status_rebate: CASHBACK.find(({ value }) => Number(value) === order.rebate_ispay)!.name,
        })),
      ),
  ),

  '/api/shop/app_config_info': endpoint('members.read', {}, (_, { records }) => found<MemberAppSettings>(records.first(AppSettings)!)),

  '/api/shop/app_config_set': writing(
    'members.write',
    '修改会员端设置',
    {
      give_integral: figure('赠送积分', whole),
      referral_money: figure('推荐奖励'),
      login_check: yesOrNo('登录验证'),
      one_level_money: figure('一级佣金'),
      two_level_money: figure('二级佣金'),
      share_money: figure('分享奖励'),
      sale_desc: text('销售说明', { max: 2000 }),
      sale_rule: text('销售规则', { max: 2000 }),
      sign_check: yesOrNo('签到送积分'),
      user_to_customer: yesOrNo('自动转客户'),
      initial_level: figure('初始等级', id),
      js_money: yesOrNo('自动结算'),
    },
    (settings, { records }) => {
      // There is one row of settings, put there when the company is furnished, so it is read
      // without an id and taken to exist.
      const stored = records.first(AppSettings)!
      // The level that was stored before goes along with the one that was sent, so the row has to
      // be read before it is changed.
      refuseUnknown(records, CustomerGrades, '客户等级', settings.initial_level, stored.initial_level)
      // Figures are written as they were typed: '0' stays '0' and an empty one stays empty.
      records.change(AppSettings, stored.id, settings)
      return done('保存成功')
    },
  ),
}
