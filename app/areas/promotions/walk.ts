/*
 * Opens both forms on the first stored record; a gift activity's id is its `act_id`.
 */
import type { SampleQueries } from '@/app/testing/walk'
import { paths } from './paths'

export default (async (ask) => ({
  [paths.lotteryForm]: { id: (await ask('/api/activity/prize_list')).data[0]!.id },
  [paths.giftForm]: { id: (await ask('/api/activity/gift_list')).data[0]!.act_id },
})) satisfies SampleQueries
