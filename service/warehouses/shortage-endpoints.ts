// What keepers found lacking. These are the staff's notes of the catalogue's register, so that buyers see them too.
import { GoodsItems } from '../books/tables/goods'
import { clock } from '../core/clock'
import { done, endpoint, rows, writing, writingOnce } from '../core/endpoints'
import { id, refuse, text } from '../core/fields'
import { paging } from '../core/paging'
import { Bookings } from '../goods/offers/tables'
import { quantityOf } from './documents/lines'

const BY_STAFF = 0

export default {
  '/api/warehouse/booking_list': endpoint('stock.read', { page: paging() }, ({ page }, { records }) =>
    rows(
      records
        .find(Bookings, { where: { type: BY_STAFF }, order: ['-booking_time', '-id'], ...page })
        .map(({ rec_id, user_name, booking_time, goods_name, attr_value, goods_number, dispose_note }) => ({
          rec_id,
          // The register shows this as it comes.
          user_id: user_name,
          booking_time,
          goods_name,
          attr_value,
          goods_number,
          dispose_note,
        })),
    ),
  ),

  '/api/warehouse/add_booking': writingOnce(
    'stock.write',
    '登记缺货',
    { goods_id: id(), goods_number: text('缺货数量'), dispose_note: text('操作备注') },
    ({ goods_id, goods_number, dispose_note }, { records, account: { user_id, user_name } }) => {
      const { goods_name } = records.first(GoodsItems, { id: goods_id, is_delete: 0 }) ?? refuse('请选择缺货商品')
      const { rec_id } = records.add(Bookings, {
        type: BY_STAFF,
        is_dispose: 1,
        user_id,
        user_name,
        goods_id,
        goods_attr: 0,
        goods_name,
        attr_value: '',
        goods_number: quantityOf(goods_number, '缺货数量'),
        booking_time: clock.now(),
        dispose_note,
      })
      return done('登记成功', 0, { rec_id })
    },
  ),

  '/api/warehouse/remove_booking': writing('stock.write', '删除缺货登记', { rec_id: id() }, ({ rec_id }, { records }) =>
    records.removeAll(Bookings, { id: rec_id, type: BY_STAFF }) ? done('删除成功', 0) : refuse('没有找到记录'),
  ),
}
