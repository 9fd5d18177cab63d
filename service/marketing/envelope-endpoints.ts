// Red envelopes are ended, never deleted: members may hold them.
import { ALL_GOODS, BONUS_ISSUE, type ClaimRow, ENDED, envelopeName, ISSUING, SEND_TYPE, UNLIMITED, UNUSED } from '@/contract/marketing'
import { addOrEdit, bookingOnce, done, endpoint, found, rows, writing, writingOnce } from '../core/endpoints'
import { dayAndTime, entryOf, type Field, id, ids, oneOf, price, refuse, required, text, whole } from '../core/fields'
import { paging } from '../core/paging'
import { envelopeRow, handOut, holderName } from './envelopes'
import { checkedGoods } from './goods'
import { Claims, Envelopes } from './tables'
import { checkOrder, endedByNow, runningNow, windowOf } from './windows'

/**
 * Lists, saves, ends and awards red envelopes, and shows who holds them. An envelope is one stored
 * record with its limits and its dates; each copy in a member's hands is a claim that points to it
 * by type_id. Saving checks the new limits against the claims already made, and awarding leaves
 * the making of claims to handOut. Ending only sets a flag on the envelope. List and details both
 * go through envelopeRow, so they show the same fields.
 */
const SEND_TYPES = Object.values(SEND_TYPE)

/** At least 1; `otherwise` where it is left open. */
const count =
  (label: string, otherwise: number): Field<number> =>
  (value, name) => {
    // Blank and UNLIMITED are read alike: they give 0 for bonus_num, which stands for no limit,
    // and 1 for user_bonus_max.
    if (['', UNLIMITED].includes(text(label)(value, name))) return otherwise
    const read = whole(label)(value, name)
    // A typed 0 is refused, so a stored bonus_num of 0 can only mean that the number was left
    // open.
    return read < 1 ? refuse(`${label}不能小于1`) : read
  }

/**
 * An empty list stands for all goods, and envelopeRow turns it back into ALL_GOODS.
 */
const designated: Field<number[]> = (value, name) => (value === ALL_GOODS ? [] : ids('可用商品')(value, name))

export default {
  '/api/bonus/get_list': endpoint(
    'marketing.read',
    {
      send_type: oneOf(['', '0', ...SEND_TYPES], '红包类型'),
      bonus_start: entryOf<() => object>({ [ISSUING]: runningNow, [ENDED]: endedByNow }, '发放状态'),
      page: paging(),
    },
    ({ send_type, bonus_start, page }, { records }) => {
      // A send_type outside SEND_TYPES becomes undefined here. bonus_start holds a function rather
      // than a condition, and calling it now works the condition out for this request, not once at
      // load.
      const where = { send_type: SEND_TYPES.find((each) => each === send_type), ...bonus_start?.() }
      return rows(records.find(Envelopes, { where, ...page }).map((each) => envelopeRow(records, each)))
    },
  ),

  '/api/bonus/get_info': endpoint('marketing.read', { type_id: id() }, ({ type_id }, { records }) =>
    found(envelopeRow(records, records.need(Envelopes, type_id))),
  ),

  '/api/bonus/add_edit': writingOnce(
    'marketing.write',
    addOrEdit('红包'),
    {
      type_id: id(),
      type_name: text('红包名称', { max: 60 }),
      send_type: oneOf(SEND_TYPES, '红包类型'),
      type_money: required(price('红包金额'), '红包金额'),
      min_goods_amount: price('最低消费'),
      send_start_date: dayAndTime('发放开始时间'),
      send_end_date: dayAndTime('发放结束时间'),
      use_start_date: dayAndTime('使用开始时间'),
      use_end_date: dayAndTime('使用结束时间'),
      user_bonus_max: count('每人限领', 1),
      bonus_num: count('发放数量', 0),
      bonus_issue: text('发放方式', { max: 20 }),
      specify_goods: designated,
    },
    ({ type_id, send_start_date, send_end_date, specify_goods, ...sent }, { records }) => {
      const stored = type_id ? records.need(Envelopes, type_id) : undefined
      const isCoupon = sent.send_type === SEND_TYPE.coupon
      // The type decides whether a name is compulsory and whether goods are kept, so it is fixed
      // once the envelope is stored.
      if (stored && stored.send_type !== sent.send_type) refuse('红包类型不能修改')
      if (isCoupon && !sent.type_name) refuse('红包名称不能为空')
      checkOrder(sent.use_start_date, sent.use_end_date, '使用')
      const claimed = records.count(Claims, { type_id })
      // With 2 claimed, a new number of 1 is refused, 2 passes and leaves none, and 0 passes
      // because it means no limit.
      if (sent.bonus_num && sent.bonus_num < claimed) refuse(`已经发出${claimed}个，发放数量不能更少`)
      // Goods are kept for a coupon only; another type stores an empty list whatever was sent. The
      // stored goods go along to checkedGoods, so that an edit isn't refused over goods deleted in
      // the meantime.
      const fields = {
        ...sent,
        ...windowOf(send_start_date, send_end_date, '发放'),
        bonus_issue: sent.bonus_issue || BONUS_ISSUE.claimed,
        goods_ids: isCoupon ? checkedGoods(records, specify_goods, stored?.goods_ids) : [],
      }
      const saved = records.save(Envelopes, type_id, fields, { is_ended: 0 })
      return done(stored ? '修改成功' : '添加成功', 1, { type_id: saved.type_id })
    },
  ),

  '/api/bonus/end': writing('marketing.write', '结束红包', { type_id: id() }, ({ type_id }, { records }) => {
    // Ending twice is refused, so the second caller learns that nothing was changed.
    if (records.need(Envelopes, type_id).is_ended) refuse('该红包已经结束')
    // Claims are left as they are. The flag stops new awards, while a member who holds an unused
    // envelope keeps it.
    records.change(Envelopes, type_id, { is_ended: 1 })
    return done('红包已结束')
  }),

  '/api/bonus/award': bookingOnce(
    'marketing.write',
    '发放红包',
    { type_id: id(), user_id: required(ids('客户'), '客户') },
    ({ type_id, user_id }, { records, about }) => {
      const envelope = records.need(Envelopes, type_id)
      // This is checked here and not in handOut, because useEnvelope also calls handOut when a
      // member claims an envelope personally.
      if (envelope.bonus_issue !== BONUS_ISSUE.awarded) refuse('该红包不是发给指定用户的')
      about(envelopeName(envelopeRow(records, envelope)))
      // The number comes from the claims made, so a member listed twice counts once.
      return done(`已发放给${handOut(records, envelope, user_id).length}位客户`)
    },
  ),

  '/api/bonus/claim_list': endpoint(
    'marketing.read',
    { type_id: id(), used_status: entryOf<string | { not: string }>({ 1: { not: '' }, 0: '' }, '使用状态'), page: paging() },
    ({ type_id, used_status, page }, { records }) => {
      // The result is dropped: the call is there so that an unknown envelope isn't shown as one
      // without claims.
      records.need(Envelopes, type_id)
      // used_status is by now a condition on used_time: 1 asks for any time but the empty one, and
      // 0 for the empty one, which the row shows as UNUSED.
      return rows(
        records
          .find(Claims, { where: { type_id, used_time: used_status }, ...page })
          .map(({ bonus_id, user_id, used_time, order_id }): ClaimRow => ({
            bonus_id,
            user_id,
            user_name: holderName(records, user_id),
            used_time: used_time || UNUSED,
            order_id,
          })),
      )
    },
  ),
}
