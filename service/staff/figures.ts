/*
 * Gives the home figures the ids of the caller's duty logs for today and yesterday, undefined
 * where none is written.
 */
import { yesterdayText } from '@/contract/time'
import { clock } from '../core/clock'
import type { AreaFigures } from '../home/figures'
import { DutyLogs } from './tables'

export default (({ records, account: { user_id } }, { today }) => ({
  today_duty_id: records.first(DutyLogs, { user_id, job_time: today })?.id,
  yesterday_duty_id: records.first(DutyLogs, { user_id, job_time: yesterdayText(clock.time()) })?.id,
})) satisfies AreaFigures
