/*
 * Clears out guest uploads more than 24 hours old, in one transaction, sparing the pictures that
 * an application names.
 */
import { timeText } from '@/contract/time'
import { clock } from '../core/clock'
import type { Service } from '../core/service'
import { Applications, GuestPictures } from './tables'

/** Removes what people who never signed up have uploaded. */
export default ({ store, pictures }: Service) =>
  store.transaction(() => {
    const records = store.company(0)
    const yesterday = timeText(clock.time() - 86_400_000)
    for (const { id, address } of records.find(GuestPictures, { where: { add_time: { below: yesterday } } })) {
      if (!records.count(Applications, { zhizhao: address })) pictures.remove(address)
      // The row goes even where the picture stays: a claimed licence needs no further look.
      records.remove(GuestPictures, id)
    }
  })
