// What members looked at in the web shop, yesterday and today.
import { GoodsItems } from '../books/tables/goods'
import { clock } from '../core/clock'
import type { Sample } from '../core/sample'
import { customerOfMember } from '../customers/register'
import { BrowseRecords } from '../customers/tables'
import { Members } from './tables'

export const needs = ['goods', 'members']

export function make(sample: Sample) {
  const { records } = sample
  const goods = records.find(GoodsItems, { where: { is_on_sale: 1, is_delete: 0 }, order: ['id'] })
  const members = records.find(Members, { order: ['id'] })
  // The remainder keeps both positions inside their lists, whatever their length: with 8 members,
  // look 30 gives 210 % 8 = 2. Neither list may be empty.
  for (let look = 30; look > 0; look--) {
    const { user_id, user_name } = members[(look * 7) % members.length]!
    const { goods_id, goods_name } = goods[(look * 11) % goods.length]!
    // 0 marks a member who is not bound to a customer.
    const customer_id = customerOfMember(records, user_id)?.customer_id ?? 0
    // Looks 30 to 19 fall on yesterday, the remaining 18 on today.
    sample.daysAgo(look > 18 ? 1 : 0, 8, () =>
      records.add(BrowseRecords, { user_id, user_name, customer_id, goods_id, goods_name, add_time: clock.now() }),
    )
  }
}
