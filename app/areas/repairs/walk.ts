/*
 * Looks up existing records and builds from their ids the queries with which pages that need a
 * record can be opened. The stock-in page gets two: an empty one and one with a stored `order_sn`.
 */
import type { SampleQueries } from '@/app/testing/walk'
import { paths } from './paths'

export default (async (ask) => {
  // Takes the last row of the first page; the sample data must hold an order in that status, or
  // reading `id` fails.
  const order = async (order_status: number) => ({
    order_information_index: (await ask('/api/after_sale/offline_repair_list', { page: 1, order_status })).data.at(-1)!.id,
  })
  const request = async (status_back: number) => ({
    order_information_index: (await ask('/api/after_sale/repair_list', { page: 1, status_back })).data[0]!.back_id,
  })
  const { order_sn } = (await ask('/api/repair/repair_in', { page: 1, status: '-1' })).data[0]!
  return {
    [paths.edit]: await order(1),
    [paths.details]: await order(3),
    [paths.request]: await request(10),
    [paths.addQuote]: await request(-1),
    [paths.editQuote]: await request(10),
    [paths.editItem]: { shipping_id: (await ask('/api/after_sale/repair_goods_list', { page: 1 })).data[0]!.id },
    [paths.editPoint]: { shipping_id: (await ask('/api/after_sale/repair_point_list', { page: 1 })).data[1]!.id },
    [paths.stockIn]: [{}, { order_sn }],
  }
}) satisfies SampleQueries
