// What members say: scores of orders, reviews of goods, complaints and shared posts.
import type { ComplaintDetail } from '@/contract/online-orders'
import { clock } from '../core/clock'
import { done, endpoint, found, rows, writingOnce } from '../core/endpoints'
import { id, refuse, required, text } from '../core/fields'
import { paging } from '../core/paging'
import { READERS } from './fields'
import { orderDetail } from './rows'
import { Complaints, GoodsReviews, OnlineOrders, OrderComments, SharedPosts } from './tables'

/**
 * The after_sale lists give all their records at once, whereas the supplier's list of scores is
 * paged.
 */
export default {
  '/api/after_sale/order_comment': endpoint('online.read', {}, (_, { records }) => rows(records.find(OrderComments))),
  '/api/supplier/order_comment': endpoint('online.read', { page: paging() }, ({ page }, { records }) =>
    rows(records.find(OrderComments, page)),
  ),
  '/api/after_sale/comment_list': endpoint('online.read', {}, (_, { records }) => rows(records.find(GoodsReviews))),
  '/api/after_sale/complaints_list': endpoint('online.read', {}, (_, { records }) => rows(records.find(Complaints))),
  '/api/after_sale/share_list': endpoint('online.read', {}, (_, { records }) => rows(records.find(SharedPosts))),

  '/api/supplier/order_reviews': endpoint(READERS, { order_id: id('订单') }, ({ order_id }, { records }) =>
    rows(records.find(GoodsReviews, { where: { order_id }, order: ['id'] })),
  ),

  '/api/supplier/reply_review': writingOnce(
    'online.write',
    '回复评论',
    { comment_id: id('评价'), reply_content: required(text('回复内容'), '回复内容') },
    ({ comment_id, reply_content: content }, { records, account }) => {
      const { reply } = records.need(GoodsReviews, comment_id)
      // The new reply is put behind the earlier ones in a fresh list, since change replaces the
      // field. The same reply sent twice is answered with success both times but kept once, which
      // is the work of writingOnce.
      records.change(GoodsReviews, comment_id, { reply: [...reply, { content, user_name: account.user_name, add_time: clock.now() }] })
      return done('回复成功')
    },
  ),

  '/api/after_sale/complaints_info': endpoint('online.read', { order_id: id('订单') }, ({ order_id }, { records }) => {
    // The id in the request is that of the order, not of the complaint. An order without a
    // complaint is refused here, before its details are put together.
    const complaint = records.first(Complaints, { order_id }) ?? refuse('这张订单没有投诉')
    const { complaints_status, complaints_message, user_name } = complaint
    // Both the order and the complaint have an add_time. The one unpacked here is the order's, and
    // the complaint's own goes out as complaints_time.
    const { goods_info, goods_amount, shipping_fee, pay_name, order_sn, add_time, froms } = orderDetail(
      records,
      records.need(OnlineOrders, order_id),
    )
    // The state is given under two names, complaints_status and status. goods_refund is the
    // order's goods_amount, not a sum read from any refund, and the freight stands beside it in
    // shipping_fee.
    return found<ComplaintDetail>({
      complaints_status,
      status: complaints_status,
      complaints_time: complaint.add_time,
      complaints_message,
      users: { user_name },
      goods_info,
      goods_refund: goods_amount,
      shipping_fee,
      pay_name,
      order_sn,
      add_time,
      froms,
    })
  }),
}
