import type { SampleQueries } from '@/app/testing/walk'
import { paths } from './paths'

export default (async (ask) => {
  const first = async (order_status: string) =>
    (await ask('/api/order/get_list', { order_status, page: 1 })).data.find((row) => String(row.order_status_id) === order_status)!
  const [written, shipped] = [await first('1'), await first('3')]
  const { customerid } = (await ask('/api/order/order_detail', { order_id: shipped.id })).data!
  return {
    [paths.list]: [0, 1, 2, 3].map((tab) => ({ tab })),
    [paths.details]: [written, shipped].map(({ id }) => ({ order_information_index: id })),
    [paths.reviewDetails]: { order_information_index: written.id },
    [paths.changeDetails]: { order_information_index: shipped.id, apply_id: 1 },
    [paths.edit]: { order_information_index: written.id },
    [paths.editPlan]: { order_information_index: written.id },
    [paths.ofCustomer]: { customerid, order_information_index: shipped.id },
  }
}) satisfies SampleQueries
