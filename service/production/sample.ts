import { clock } from '../core/clock'
import type { Sample } from '../core/sample'
import { addProductionOrder } from './outside'

// days ago, how it is made, for or by whom, what, cost of labour, note, decision
const ORDERS = [
  [20, '自制', '百佳惠超市', '五谷杂粮礼盒 300盒', 1200, '', '1'],
  [12, '委外', '海之鲜冷冻水产', '去头虾仁分装 500g × 800袋', 2600, '', '-1'],
  [3, '自制', '第三中学食堂', '丝苗米分装 5kg × 400袋', 640, '每袋贴生产日期', ''],
  [1, '委外', '味之源休闲食品厂', '年货坚果礼盒 600盒', 3600, '礼盒和手提袋由我方提供', ''],
  [0, '自制', '福满园酒楼', '卤料包 200g × 1000包', 880, '', ''],
] as const

export function make(sample: Sample) {
  for (const [days, way, obj_name, tg_name, rg_price, note, order_status] of ORDERS)
    sample.daysAgo(days, 9, () => {
      const own = way === '自制'
      const order = { produce_type_name: `${way}生产`, type: tg_name.includes('礼盒') ? '组装' : '分装', obj_name, tg_name, note }
      const { id } = addProductionOrder(
        sample,
        { ...order, plan_time: clock.inDays(7) },
        { rg_price, z_price: rg_price / 20, ...(own ? { sf_price: 18.5, df_price: rg_price / 8, sb_price: 120 } : { cd_price: 500 }) },
      )
      if (order_status) sample.ask('/api/produce/audit', { id, order_status })
    })
}
