// What members do in the web shop. Only the sample company and tests call this.
import { clock } from '../core/clock'
import type { Call } from '../core/endpoints'
import { handOut } from './envelopes'
import { Claims, Envelopes } from './tables'

/** A member pays part of an order with an envelope, claiming one first where none is at hand. */
export function useEnvelope({ records }: Pick<Call, 'records'>, type_id: number, user_id: number, order_id: string) {
  const held = records.first(Claims, { type_id, user_id, used_time: '' })
  const { bonus_id } = held ?? handOut(records, records.need(Envelopes, type_id), [user_id])[0]!
  return records.change(Claims, bonus_id, { used_time: clock.now(), order_id })!
}
