// Damaged and stale goods of the last purchases go back: by the line and on bills, in every state.
import { writeList } from '@/contract/underscore-list'
import { GoodsItems } from '../books/tables/goods'
import type { Sample } from '../core/sample'
import { ShippingPoints } from '../delivery/tables'
import { PurchaseLines } from '../purchasing/tables'

export const needs = ['delivery', 'purchasing']

const LINES: [days: number, agreed: boolean, goods: string, quantity: number, reason: string][] = [
  [18, true, '蚝油', 1, '整箱瓶口渗漏'],
  [9, true, '椰子汁', 2, '运输中压瘪'],
  [1, false, '全脂奶粉', 2, '两袋封口开裂'],
]

type Goal = 'written' | 'refused' | 'passed' | 'change' | 'shipped'
const PAID_BACK = { suppliers_pay_id: 1, back_type: 3, pay_name: '工商银行 尾号8801' }
const BILLS: [days: number, goal: Goal, goods: string, note: string, terms?: object][] = [
  [12, 'shipped', '糯米 2,高筋面粉 1', '受潮结块，厂家同意退回'],
  [8, 'shipped', '柠檬红茶 3', '到货时已过半保质期', PAID_BACK],
  [5, 'refused', '玉米胚芽油 2', '动销慢，想退两箱'],
  [3, 'change', '草菇老抽 1', '标签印刷模糊'],
  [2, 'passed', '丝苗米 3,糯米 1', '包装袋破损'],
  [0, 'written', '即食燕麦片 1,全脂奶粉 1', '外箱浸水'],
]

export function make(sample: Sample) {
  const { records } = sample
  const [buyer, finance, keeper] = [sample.as('何文斌'), sample.as('刘芳'), sample.as('吴磊')]
  const { shipping_id } = sample.one(ShippingPoints, { shipping_name: '顺达货运' })
  const bought = (goods_name: string) =>
    records.first(PurchaseLines, { goods_id: sample.one(GoodsItems, { goods_name }).goods_id }, ['id'])!

  for (const [days, agreed, goods, back_number, apply_remarke] of LINES) {
    const { id } = bought(goods)
    const back_list = writeList([[id, back_number, 5, '', '']])
    sample.daysAgo(days, 9.5, () => buyer.ask('/api/supplier_purchase/back', { id, back_number, back_list, apply_remarke }))
    if (!agreed) continue
    const [asked] = finance.ask('/api/finance/purchase_back_list')
    sample.daysAgo(days, 11, () => finance.ask('/api/finance/purchase_back_audit', { id: asked!.id, status: '1' }))
  }

  for (const [days, goal, goods, purchase_note, terms] of BILLS) {
    const lines = goods.split(',').map((entry) => ({ ...bought(entry.split(' ')[0]!), quantity: entry.split(' ')[1] }))
    const { id } = sample.daysAgo(days, 8.7, () =>
      buyer.ask('/api/beginning/beginning_purchase_add', {
        goods_list: writeList(lines.map((line) => [line.goods_id, line.goods_attr, line.quantity, 100, '', '', '', line.price, line.id])),
        suppliers_id: lines[0]!.suppliers_id,
        suppliers_pay_id: 4,
        back_type: 1,
        purchase_note,
        ...terms,
      }),
    )
    if (goal === 'written') continue
    sample.daysAgo(days, 10.4, () =>
      finance.ask('/api/beginning/beginning_purchase_audit', { id, status: goal === 'refused' ? '-1' : '1' }),
    )
    if (goal === 'change')
      sample.daysAgo(days, 14, () => buyer.ask('/api/beginning/beginning_purchase_apply', { id, apply_note: '厂家答应换货，先不退了' }))
    if (goal !== 'shipped') continue
    const invoice_no = `SD${7730_0000 + days * 1379}`
    sample.daysAgo(days, 15.2, () => keeper.ask('/api/supplier_purchase/beginning_send_order', { id, shipping_id, invoice_no }))
  }
}
