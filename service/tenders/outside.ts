// Bids are made on the platform's market, not in this app.
import { clock } from '../core/clock'
import type { Call } from '../core/endpoints'
import { refuse } from '../core/fields'
import { type Bid, Bids, isOver, Tenders } from './tables'

export function placeBid({ records }: Pick<Call, 'records'>, bid: Omit<Bid, 'id' | 'add_time'>): Bid {
  if (isOver(records.need(Tenders, bid.tender_id), clock.now())) refuse('招标已经截止')
  return records.add(Bids, { ...bid, add_time: clock.now() })
}
