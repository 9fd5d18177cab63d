import type { SampleQueries } from '@/app/testing/walk'
import { paths } from './paths'

export default (async (ask) => {
  const first = async (order_status: string) => (await ask('/api/supplier/order_list', { order_status, page: 1 })).data[0]!
  const request = async (type: string) => ({ order_id: (await ask('/api/after_sale/back_list', { type, page: 1 })).data[0]!.id })
  const waiting = await first('3')
  const { order_id } = (await ask('/api/after_sale/comment_list')).data[0]!
  const complaint = (await ask('/api/after_sale/complaints_list')).data[0]!
  return {
    [paths.list]: [0, 3, 5].map((currentTab) => ({ currentTab })),
    [paths.details]: [waiting.order_id, order_id].map((order_information_index) => ({ order_information_index })),
    [paths.logistics]: { order_id },
    [paths.orderReviews]: { order_id },
    [paths.noteDetails]: { order_information_index: order_id },
    [paths.noteLogistics]: { order_id },
    [paths.noteReviews]: { order_id },
    [paths.refundDetails]: [await request('3'), await request('4')],
    [paths.complaintDetails]: { order_information_index: complaint.order_id },
  }
}) satisfies SampleQueries
