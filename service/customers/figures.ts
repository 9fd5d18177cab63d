/*
 * Counts today's looks at goods and the different customers behind them, leaving out looks with
 * customer_id 0.
 */
import type { AreaFigures } from '../home/figures'
import { BrowseRecords } from './tables'

export default (({ records }, { today }) => ({
  scan_num: records.count(BrowseRecords, { add_time: { from: today } }),
  p_customer_num: records.variety(BrowseRecords, 'customer_id', { add_time: { from: today }, customer_id: { above: 0 } }),
})) satisfies AreaFigures
