// The statistics of the report home: orders, goods, after-sales and members.
import { sumOf, yuan } from '@/contract/money'
import { ONLINE_STATE } from '@/contract/online-orders'
import { BUYER_RANK, type MemberSummary } from '@/contract/reports'
import { GoodsItems } from '../books/tables/goods'
import { clock } from '../core/clock'
import { days, endpoint, found, rows } from '../core/endpoints'
import { entryOf } from '../core/fields'
import { paging } from '../core/paging'
import type { Where } from '../core/store'
import { countShort } from '../goods/search'
import { promotedGoods } from '../marketing/goods'
import { Members } from '../members/tables'
import { AfterSales, Complaints, GoodsReviews, OnlineOrders, RefundRequests } from '../online-orders/tables'
import { RepairOrders, RepairRequests } from '../repairs/tables'
import { greatest, PERIOD, RANKED, READ, tradeBy, upToToday } from './sales'

const RANKED_BY = { [BUYER_RANK.orders]: 'orders', [BUYER_RANK.amount]: 'amount', [BUYER_RANK.pieces]: 'quantity' } as const

export default {
  '/api/report/order_report': endpoint(READ, {}, (_, { records }) => {
    const count = (state: keyof typeof ONLINE_STATE) => records.count(OnlineOrders, { order_status: ONLINE_STATE[state] })
    return found({
      wait_pay: count('unpaid'),
      wait_confirm: count('paid'),
      wait_send: count('confirmed'),
      wait_recieve: count('shipped'),
      finish: count('done'),
      cancel: count('cancelled'),
      invalid: count('invalid'),
    })
  }),

  '/api/report/goods_report': endpoint(READ, {}, (_, call) => {
    const count = (where?: Where<typeof GoodsItems>) => call.records.count(GoodsItems, { is_delete: 0, ...where })
    const { all, goods_ids } = promotedGoods(call.records)
    const ownEnd = [{ promote_end_date: '' }, { promote_end_date: { from: clock.today() } }]
    return found({
      total: count(),
      on_sale: count({ is_on_sale: 1 }),
      off_sale: count({ is_on_sale: 0 }),
      // Goods need nobody's review here.
      apply: 0,
      warning: countShort(call),
      best: count({ is_sbest: 1 }),
      hot: count({ is_shot: 1 }),
      new: count({ is_snew: 1 }),
      promote: count(all ? {} : { any: [{ goods_id: goods_ids }, { is_promote: 1, any: ownEnd }] }),
    })
  }),

  '/api/report/after_report': endpoint(READ, {}, (_, { records }) =>
    found({
      refund_order: records.count(RefundRequests) + records.count(AfterSales),
      repair_order: records.count(RepairRequests) + records.count(RepairOrders),
      complaints_order: records.variety(Complaints, 'order_id'),
      comment_order: records.variety(GoodsReviews, 'order_id'),
    }),
  ),

  '/api/report/user_report': endpoint(READ, {}, (_, call) => {
    const buyers = tradeBy(call, 'member_id', ['online'], upToToday())
    const sum = (figure: 'orders' | 'amount') => sumOf(buyers, (each) => each[figure])
    return found<MemberSummary>({
      user_total: call.records.count(Members),
      user_buy: buyers.length,
      user_buy_total: sum('orders'),
      total_fee: yuan(sum('amount')),
    })
  }),

  '/api/report/add_user': endpoint(READ, { ...PERIOD, page: paging() }, ({ start_time, end_time, page }, { records }) => {
    const joined = records.find(Members, { where: { add_time: days(start_time, end_time) }, order: ['-add_time', '-id'], ...page })
    return rows(joined.map(({ user_id, user_name, mobile_phone, add_time }) => ({ user_id, user_name, mobile_phone, add_time })))
  }),

  '/api/report/user_ranking': endpoint(
    READ,
    { ...PERIOD, type: entryOf(RANKED_BY, '排行类型') },
    ({ start_time, end_time, type }, call) => {
      const buyers = tradeBy(call, 'member_id', ['online'], upToToday(start_time, end_time)).sort(greatest(type ?? 'amount'))
      return rows(
        buyers.slice(0, RANKED).map(({ id, orders, amount, quantity }) => ({
          user_id: id,
          user_name: call.records.get(Members, id)?.user_name ?? '',
          order_num: orders,
          money: yuan(amount),
          goods_number: quantity,
        })),
      )
    },
  ),
}
