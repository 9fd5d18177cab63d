import type { TenderBid, TenderInvitation } from '@/contract/tenders'
import { kind } from '../core/store'

export interface Tender extends TenderInvitation {
  /** of its lines, to search by */
  goods_names: string
  attr_values: string
}

export const Tenders = kind<Tender>('tenders')({
  label: '招标',
  named: 'title',
  columns: { title: 'text', note: 'text', goods_names: 'text', attr_values: 'text', user_id: 'whole', add_time: 'text' },
})

export interface Bid extends Omit<TenderBid, 'total_price'> {
  tender_id: number
  /** fen */
  amount: number
}

export const Bids = kind<Bid>('tender_bids')({ columns: { tender_id: 'whole', amount: 'whole' }, indexes: [['tender_id', 'amount']] })

/** A deadline without a time lasts to the end of its day. */
export const isOver = ({ deadline }: Tender, now: string) => !!deadline && deadline < now.slice(0, deadline.length)
