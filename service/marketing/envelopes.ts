// Red envelopes, and how they come into members' hands.
import { ALL_GOODS, ISSUING, type RedEnvelope, UNLIMITED } from '@/contract/marketing'
import { plainNumber, yuan } from '@/contract/money'
import { clock } from '../core/clock'
import { refuse } from '../core/fields'
import type { Records } from '../core/store'
import { customerOfMember } from '../customers/register'
import { Members } from '../members/tables'
import { goodsOf, named } from './goods'
import { Claims, type StoredEnvelope } from './tables'
import { stateOf } from './windows'

/**
 * Turns stored envelopes into the rows that staff see, and makes the claims that put envelopes
 * into members' hands. The stored form uses 0 for an unlimited number and an empty list for all
 * goods; the row spells both out. A row's state and the permission to hand out come from the same
 * stateOf, so an envelope shown as not being issued can't be handed out either.
 */
export function envelopeRow(records: Records, stored: StoredEnvelope): RedEnvelope {
  const { type_id, type_name, send_type, use_start_date, use_end_date, user_bonus_max, bonus_issue, goods_ids } = stored
  return {
    type_id,
    type_name,
    send_type,
    type_money: plainNumber(yuan(stored.type_money)),
    min_goods_amount: plainNumber(yuan(stored.min_goods_amount)),
    send_start_date: stored.start_time,
    send_end_date: stored.end_time,
    use_start_date,
    use_end_date,
    user_bonus_max,
    bonus_num: String(stored.bonus_num || UNLIMITED),
    bonus_issue,
    bonus_start: stateOf(stored, ISSUING),
    specify_goods: goods_ids.length ? goodsOf(records, goods_ids).map(named) : ALL_GOODS,
  }
}

/** Staff know a member by the shop, where the member is a customer. */
export const holderName = (records: Records, user_id: number) =>
  customerOfMember(records, user_id)?.name ?? records.get(Members, user_id)?.user_name ?? ''

/** One envelope for each of the members; where one of them cannot have it, the whole is refused. */
export function handOut(records: Records, envelope: StoredEnvelope, user_ids: number[]) {
  const { type_id, bonus_num, user_bonus_max } = envelope
  const state = stateOf(envelope, ISSUING)
  if (state !== ISSUING) refuse(`该红包${state}，不能发放`)
  // Repeats are dropped before counting, so the ids 1, 2, 1 need two envelopes and not three.
  const members = [...new Set(user_ids)]
  const left = bonus_num - records.count(Claims, { type_id })
  // An unlimited envelope has bonus_num 0, which makes left zero or negative, so the number must
  // be tested first.
  if (bonus_num && members.length > left) refuse(left > 0 ? `红包只剩${left}个，不够发给${members.length}位客户` : '红包已经发完')
  // Each member is checked before the first claim is added below; adding inside this loop would
  // mix claims with refusals.
  for (const user_id of members) {
    records.need(Members, user_id)
    if (records.count(Claims, { type_id, user_id }) >= user_bonus_max)
      refuse(`${holderName(records, user_id)}已经领过，每人限领${user_bonus_max}个`)
  }
  return members.map((user_id) => records.add(Claims, { type_id, user_id, add_time: clock.now(), used_time: '', order_id: '' }))
}
