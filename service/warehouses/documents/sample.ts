// The last days in the warehouse: goods that came in, moved, were taken and counted, in every state.
import { writeList } from '@/contract/underscore-list'
import type { Sample } from '@/service/core/sample'
import { Companies } from '@/service/core/session'
import { Departments } from '@/service/staff/tables'
import { StockMovements, StockRows, Warehouses } from '../../books/tables/stock'
import { Counts, StockDocuments, StockLines } from './tables'

export const needs = ['goods']

export function make(sample: Sample) {
  const { records } = sample
  const [keeper, head] = [sample.as('吴磊'), sample.as('孙建国')]
  const [main, branch] = ['南山总仓', '宝安分仓'].map((w_name) => sample.one(Warehouses, { w_name }).w_id) as [number, number]
  const stock = (goods_name: string, select_wid = main) => sample.ask('/api/order/search_swg_goods', { goods_name, select_wid })[0]!
  const linesOf = ({ order_sn }: { order_sn: string }) =>
    records.find(StockLines, { where: { document_id: sample.one(StockDocuments, { order_sn }).id }, order: ['id'] }).map(({ id }) => id)

  function intake(days: number, audit_status: '1' | '-1' | '', note: string, ...goods: [name: string, number: number, lot: string][]) {
    const lines = goods.map(([name, number, lot]) => {
      const { gid, goods_attr, goods_name, attr_value, unit, in_price } = stock(name)
      return [main, gid, goods_attr, number, goods_name, attr_value, note, unit, in_price, lot]
    })
    const id = linesOf(sample.daysAgo(days, 9, () => keeper.ask('/api/warehouse/direct_add', { goods_list: writeList(lines) }))).join()
    if (audit_status) sample.daysAgo(days, 11, () => head.ask('/api/warehouse/direct_audit', { id, audit_status }))
  }
  intake(6, '1', '大包装分装', ['八角', 12.5, 'FZ0612'], ['香叶', 8, 'FZ0613'])
  intake(5, '-1', '数量有误，重新清点', ['黑木耳', 60, 'FZ0620'])
  intake(1, '', '厂家搭赠', ['海苔脆片', 48, 'DZ1108'], ['苏打饼干', 24, 'DZ1109'])
  intake(0, '', '大包装分装', ['干香菇', 15, 'FZ0655'])

  function transfer(days: number, passed: boolean, new_note: string, ...goods: [name: string, number: number, lot?: string][]) {
    const lines = goods.map(([name, number, lot]) => {
      const { id, in_price } = stock(name)
      return [id, in_price, number, branch, lot, '']
    })
    const sent = { goods_list: writeList(lines), new_note }
    const id = linesOf(sample.daysAgo(days, 14, () => keeper.ask('/api/warehouse/allot_add', sent))).join()
    if (passed) sample.daysAgo(days, 15, () => head.ask('/api/warehouse/allot_audit', { id }))
  }
  transfer(4, true, '宝安补货', ['八角', 5, 'FZ0612'], ['即食燕麦片', 12])
  transfer(1, false, '随明早的车走', ['香叶', 3, 'FZ0613'], ['速溶咖啡', 12])

  function picking(days: number, name: string, depart_name: string, note: string, ...goods: [name: string, number: number][]) {
    const lines = goods.map(([name, number]) => {
      const { id, in_price } = stock(name)
      return [id, number, in_price, '']
    })
    const taker = { picking_id: sample.as(name).account.user_id, depart_id: sample.one(Departments, { depart_name }).id }
    return linesOf(
      sample.daysAgo(days, 10, () => keeper.ask('/api/warehouse/picking_add', { goods_list: writeList(lines), note, ...taker })),
    )
  }
  const tasting = picking(4, '王海燕', '销售部', '订货会样品，已带回', ['红枣夹核桃', 4])
  sample.daysAgo(3, 17, () => keeper.ask('/api/warehouse/picking_back', { id: tasting.join() }))
  picking(2, '郑大勇', '仓储部', '仓库保洁', ['洗洁精', 2], ['加厚垃圾袋', 5])

  function count(days: number, audit_status: '1' | '-1' | '', name: string, surplus: number, note: string, wid = main) {
    const { id, goods_number, in_price } = stock(name, wid)
    sample.daysAgo(days, 8, () =>
      keeper.ask('/api/warehouse/add_stock', { goods_list: writeList([[id, goods_number + surplus, note, in_price]]) }),
    )
    const { order_sn } = records.first(Counts)!
    if (audit_status) sample.daysAgo(days, 16, () => head.ask('/api/warehouse/examine_stock', { order_sn, audit_status }))
  }
  count(3, '1', '手抓饼', -2, '包装破损')
  count(3, '1', '麻辣豆干', 3, '上次少记', branch)
  count(2, '-1', '牛肉丸', -10, '冷库里侧没有点到')
  count(1, '', '去头虾仁', -0.5, '化冻失重')
  count(0, '', '陈醋', 1, '')
}

/** The logs are in the order of their dates by now: each stock row names its last movement anew, and so do the counts that had named it. */
export function finish(sample: Sample) {
  for (const { supplier_id } of sample.records.shared.find(Companies)) {
    const records = sample.records.of(supplier_id)
    for (const { id: stock_id, moved: former } of records.find(StockRows)) {
      const moved = records.find(StockMovements, { where: { stock_id }, order: ['-id'] }).find(({ quantity }) => quantity)?.id
      records.change(StockRows, stock_id, { moved })
      for (const { id } of records.find(Counts, { where: { stock_id } }).filter((count) => count.moved === former))
        records.change(Counts, id, { moved })
    }
  }
}
