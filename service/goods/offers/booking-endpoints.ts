// Notes on goods that were lacking.
import { BOOKING_KINDS, type GoodsBooking } from '@/contract/goods-offers'
import { plainNumber } from '@/contract/money'
import { clock } from '@/service/core/clock'
import { days, done, endpoint, rows, writing } from '@/service/core/endpoints'
import { day, type Field, id, jsonRecords, number, refuse, required, text } from '@/service/core/fields'
import { paging } from '@/service/core/paging'
import { chosenGoods } from './goods'
import { Bookings } from './tables'

/**
 * A missing quantity counts as 0, so it is refused with the same message as zero or a negative
 * one.
 */
const quantity: Field<number> = (value, name) => {
  const read = number('缺货数量')(value, name) ?? 0
  return read > 0 ? read : refuse('缺货数量必须大于0')
}

/** Each kind has its own way out, and takes no other kind along. */
const removal = (type: number) =>
  writing('goods.write', '删除缺货登记', { rec_id: id() }, ({ rec_id }, { records }) => {
    // The type is compared before anything is removed. A note that is already gone has no type to
    // compare and is not refused here.
    const booking = records.get(Bookings, rec_id)
    if (booking && booking.type !== type) refuse('登记类型不符')
    records.remove(Bookings, rec_id)
    return done('删除成功')
  })

/**
 * Notes added below have type 0, so remove_booking_supplier is the way to remove them, and
 * remove_booking answers with a refusal. The list goes by time, newest first, and the id settles
 * notes of the same time.
 */
export default {
  '/api/goods/get_bookinglist': endpoint(
    'goods.read',
    { page: paging(), goods_name: text(), goods_attr_value: text(), start: day('开始日期'), end: day('结束日期') },
    ({ page, goods_name, goods_attr_value, start, end }, { records }) =>
      rows(
        records
          .find(Bookings, {
            where: {
              goods_name: { has: goods_name },
              attr_value: { has: goods_attr_value },
              booking_time: days(start, end),
            },
            order: ['-booking_time', '-id'],
            ...page,
          })
          .map((each): GoodsBooking => ({
            rec_id: each.rec_id,
            type: each.type,
            type_name: BOOKING_KINDS[each.type] ?? '',
            is_dispose: each.is_dispose,
            user_name: each.user_name,
            booking_time: each.booking_time,
            goods_name: each.goods_name,
            attr_value: each.attr_value,
            goods_number: plainNumber(each.goods_number),
            dispose_note: each.dispose_note,
          })),
      ),
  ),

  '/api/goods/remove_booking': removal(1),
  '/api/goods/remove_booking_supplier': removal(0),

  '/api/goods/add_goods_booking': writing(
    ['goods.write', 'sales.write', 'stock.write'],
    '登记缺货',
    {
      goods_list: required(
        jsonRecords({ goods_id: id(), goods_attr_id: id(), goods_number: quantity, dispose_note: text('备注') }, '商品'),
        '商品',
      ),
    },
    ({ goods_list }, { records, account }) => {
      // Each line is stored before the next one is checked.
      for (const { goods_id, goods_attr_id, goods_number, dispose_note } of goods_list) {
        // Refuses goods that are gone or in the bin, and a specification of other goods. The names
        // it returns are copied into the note, so the list can search and show them without
        // reading the goods again.
        const { goods_name, attr_value, name } = chosenGoods(records, goods_id, goods_attr_id)
        const today = records.find(Bookings, { where: { goods_attr: goods_attr_id, booking_time: { from: clock.today() } } })
        // Only a note with the same quantity and the same remark counts as a repeat. After a note
        // for 2 pieces, one for 3 pieces of the same specification is still taken on the same day.
        if (today.some((each) => each.type === 0 && each.goods_number === goods_number && each.dispose_note === dispose_note))
          refuse(`${name}今天已经登记过`)
        records.add(Bookings, {
          type: 0,
          is_dispose: 1,
          user_id: account.user_id,
          user_name: account.user_name,
          goods_id,
          goods_attr: goods_attr_id,
          goods_name,
          attr_value,
          goods_number,
          booking_time: clock.now(),
          dispose_note,
        })
      }
      return done('登记成功')
    },
  ),
}
