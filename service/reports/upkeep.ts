// The first asking of a day adds up whole years. After a start, and in the night, that is done before anybody asks: a figure at a time,
// between which others are served.
import { setTimeout } from 'node:timers/promises'
import { OFFLINE, SELLING } from '@/contract/books'
import { TradeLines } from '../books/tables/trade'
import { Companies } from '../core/session'
import type { Service } from '../core/service'
import { paidLater } from './collections'
import { yearOf } from './months'
import { type Reader, thisYear, tradeBy } from './sales'

const PAUSE = 10
/** With fewer lines of trade, no figure takes long. */
const MANY = 20_000

const FIGURES: ((reader: Reader) => unknown)[] = [
  (reader) => yearOf(reader, 0).collections(),
  (reader) => yearOf(reader, 0).payments(),
  (reader) => yearOf(reader, 0).stock(),
  (reader) => tradeBy(reader, 'party_id', OFFLINE, thisYear()),
  (reader) => tradeBy(reader, 'goods_attr', SELLING, thisYear()),
  (reader) => tradeBy(reader, 'salesman_id', OFFLINE, thisYear()),
  paidLater,
]

export default async (service: Service) => {
  for (const { supplier_id } of service.store.company(0).find(Companies)) {
    const records = service.store.company(supplier_id)
    if (records.count(TradeLines) < MANY) continue
    for (const read of FIGURES) {
      await setTimeout(PAUSE)
      read({ service, records })
    }
  }
}
