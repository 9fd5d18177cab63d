// Purchases of the last weeks in every state, written by the buyer, passed by finance and taken in by the keepers.
import { yuan } from '@/contract/money'
import { ARRIVES, PURCHASE_PAY } from '@/contract/purchasing'
import { writeList } from '@/contract/underscore-list'
import { GoodsItems, Variants } from '../books/tables/goods'
import { Warehouses } from '../books/tables/stock'
import { clock } from '../core/clock'
import type { Sample } from '../core/sample'
import { linesOf } from './lines'

export const needs = ['contracts', 'finance', 'goods', 'reports/history', 'suppliers', 'warehouses']

/**
 * Each goal names the last step an order takes: 'plan' and 'written' stop after saving, 'refused'
 * and 'passed' after finance, 'reset' after the buyer's wish, 'arrived' and 'split' after the
 * intake, 'checked' after finance's second look.
 */
type Goal = 'plan' | 'written' | 'refused' | 'passed' | 'reset' | 'arrived' | 'split' | 'checked'
const BY_BANK = { pay_type: PURCHASE_PAY.atArrival, pay_way: '3', pay_account: '工商银行 尾号8801' }
const TAXED = { tax_rate: 9, invoice_type: 2 }

// days ago | how far it came | goods with their quantity; "箱" buys by the box, "赠" is a gift | terms. The supplier is that of the first goods.
const ORDERS: [days: number, goal: Goal, goods: string, terms?: object][] = [
  [44, 'checked', '丝苗米 40,糯米 20,高筋面粉 15', { ...TAXED, contract_sn: 'HT2026-001' }],
  [36, 'checked', '一级大豆油 10箱,玉米胚芽油 6箱', { shipping_fee: 120 }],
  [27, 'checked', '草菇老抽 8箱,蚝油 10箱,料酒 6箱,料酒 6赠'],
  [20, 'checked', '柠檬红茶 30,椰子汁 12'],
  [15, 'checked', '洗洁精 2箱,加厚垃圾袋 1箱', BY_BANK],
  [11, 'checked', '全脂奶粉 20,即食燕麦片 3箱', { contract_sn: 'HT2026-002' }],
  [6, 'split', '东北长粒香大米 60,饺子粉 30', { ...TAXED, contract_sn: 'HT2026-001', purchase_note: '一半送宝安分仓' }],
  [3, 'arrived', '巴沙鱼柳 32.5,牛肉丸 18', { shipping_fee: 80, purchase_note: '冷链车，到货测温' }],
  [3, 'refused', '高粱白酒 20箱', { purchase_note: '春节备货' }],
  [2, 'reset', '原味葵花籽 5箱,海苔脆片 4箱,麻辣豆干 3箱'],
  [2, 'passed', '纯牛奶 80,纯牛奶 4赠', { contract_sn: 'HT2026-002', purchase_note: '要十天内的新日期' }],
  [1, 'arrived', '八角 5.5,香叶 3', { pay_type: PURCHASE_PAY.atArrival, pay_way: '1' }],
  [1, 'passed', '五常稻花香米 50,泰国茉莉香米 10箱,龙须挂面 5箱', TAXED],
  [1, 'plan', '纯生啤酒 100,冰糖雪梨 40', { purchase_note: '等厂家年底政策' }],
  [0, 'passed', '陈醋 8箱,食用盐 4箱', { shipping_fee: 50 }],
  [0, 'written', '花生油 8箱,黑芝麻香油 3箱', { ...TAXED, purchase_note: '下周调价，先补一批' }],
  [0, 'written', '四川红花椒 25.5,干辣椒段 40', { order_type: ARRIVES.whenPassed }],
]

export function make(sample: Sample) {
  const { records } = sample
  const [buyer, finance, keeper] = [sample.as('何文斌'), sample.as('刘芳'), sample.as('吴磊')]
  // The order of `[1, 0]` matters: the main warehouse comes first, then a branch.
  const [main, branch] = [1, 0].map((ismain) => sample.one(Warehouses, { ismain }).w_id)
  // Takes what stands before the first space, so a whole goods text works too: '丝苗米 40,糯米 20'
  // finds 丝苗米, whose supplier then gets the order.
  const goodsOf = (entry: string) => sample.one(GoodsItems, { goods_name: entry.split(' ')[0] })

  function line(entry: string) {
    const goods = goodsOf(entry)
    const { goods_attr_id, attr_value, in_price } = sample.one(Variants, { goods_id: goods.goods_id })
    // Goods without a second unit fall back to the base unit with ratio 1, even when the entry
    // says 箱.
    const { unit_name, unit_ratio } = (entry.endsWith('箱') && goods.unit_list[0]) || { unit_name: goods.unit, unit_ratio: 1 }
    // `parseFloat` drops the suffix, so '10箱' gives 10 and '4赠' gives 4. The price is for the
    // bought unit: a base price times the ratio, from the goods where the variant has none.
    const [number, price] = [parseFloat(entry.split(' ')[1]!), yuan((in_price || goods.in_price) * unit_ratio)]
    const give = entry.endsWith('赠') ? 1 : 0
    // The values go by position, so the blanks must stay in place.
    return [goods.goods_id, goods_attr_id, number, 100, attr_value, '', main, '', price, give, unit_name, unit_ratio, '', '']
  }

  ORDERS.forEach(([days, goal, goods, terms], at) => {
    // Orders start five minutes apart from 8:00. The one at index 6 is written at 8:30, decided at
    // 9:00 and taken in at 14:30.
    const after = <R>(hours: number, work: () => R) => sample.daysAgo(days, 8 + at / 12 + hours, work)
    // `terms` is spread last, so its values win: an order with `TAXED` gets invoice type 2 instead
    // of 3.
    const { id } = after(0, () =>
      buyer.ask('/api/supplier_purchase/add_edit', {
        suppliers_id: goodsOf(goods).suppliers_id,
        goods_list: writeList(goods.split(',').map(line)),
        buyer_id: buyer.account.user_id,
        invoice_type: 3,
        pay_period: clock.inDays(30),
        print_title: '永顺食品批发采购单',
        is_plan: goal === 'plan' ? 1 : 0,
        ...terms,
      }),
    )
    if (goal === 'plan' || goal === 'written') return
    const decision = goal === 'refused' ? { status: '-1', more: '库存还够两个月，先减半' } : { status: '1' }
    after(0.5, () => finance.ask('/api/finance/purchase_audit', { id, ...decision }))
    // The wish follows the decision, since it asks to have a decided order back.
    if (goal === 'reset') after(3, () => buyer.ask('/api/supplier_purchase/confirm_refuse', { id, refuse_note: '厂家降价，要改单价' }))
    if (goal === 'refused' || goal === 'passed' || goal === 'reset') return
    // A split line yields one row per warehouse with half the quantity: 60 of 东北长粒香大米 becomes 30
    // and 30. Other goals send an empty list.
    const halves =
      goal === 'split' ? linesOf(records, id).flatMap((each) => [main, branch].map((wid) => [each.id, wid, each.quantity / 2])) : []
    after(6, () => keeper.ask('/api/supplier_purchase/instorage', { id, goods_list: writeList(halves) }))
    if (goal === 'checked') after(8, () => finance.ask('/api/finance/instorage_audit', { id, status: '1' }))
  })
}
