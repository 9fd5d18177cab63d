import type { SampleQueries } from '@/app/testing/walk'
import { paths } from './paths'

export default (async (ask) => {
  const order_id = (await ask('/api/beginning/beginning_sale_list', { status: '1', page: 1 })).data[0]!.id
  const [order] = (await ask('/api/order/get_list', { order_status: '3', page: 1 })).data
  const goods_info = order!.goods_info.slice(0, 2).map((line) => ({ ...line, back_isShow: true }))
  return {
    [paths.edit]: { order_id, review_flag: '' },
    [paths.editOpening]: { order_id },
    [paths.details]: { order_id },
    [paths.ofOrder]: { list_not_pass: JSON.stringify({ page_not_pass: '1', list_not_pass: [{ ...order, goods_info }] }) },
  }
}) satisfies SampleQueries
