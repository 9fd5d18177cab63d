/*
 * Counts the platform and personal notices for which the caller has no read mark yet.
 */
import type { AreaFigures } from '../home/figures'
import { boxesOf, unreadBy } from './boxes'
import { Notices } from './tables'

export default ((call) => {
  const unread = (box: 'platform' | 'personal') => call.records.count(Notices, { ...boxesOf(call)[box], ...unreadBy(call) })
  return { plat_notice: unread('platform'), my_notice: unread('personal') }
}) satisfies AreaFigures
