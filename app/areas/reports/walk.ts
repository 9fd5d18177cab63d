/*
 * Supplies queries for two report pages; the preview covers the past year for the first customer
 * of the yearly offline ranking.
 */
import type { SampleQueries } from '@/app/testing/walk'
import { dateText, yearAgoText } from '@/contract/time'
import { paths } from './paths'

export default (async (ask) => {
  const [best] = (await ask('/api/report/customer_years_total_offline')).data
  return {
    [paths.salesPreview]: { customer_id: best!.id, start_time: yearAgoText(), end_time: dateText() },
    [paths.year]: { month_isShow: true },
  }
}) satisfies SampleQueries
