// Old debts that turned up late, and what else lies on finance's desk. Freezers are lent to customers and hired from suppliers.
import { toFen } from '@/contract/money'
import { CONTACT_TYPE, type ContactType, DEBT_ORIGIN, LEASE_STATE } from '@/contract/opening-balances'
import { PayAccounts } from '../books/tables/money'
import { Customers, Suppliers } from '../books/tables/parties'
import { clock } from '../core/clock'
import type { Sample } from '../core/sample'
import { goodsPicture } from '../core/static-pictures'
import { addAccountOpening, addAdjustment, addFinancingRequest, addLeaseDocument, addWarrantyChange } from './outside'

export const needs = ['finance', 'customers', 'suppliers', 'sales-orders', 'purchasing']

const { customer, supplier } = CONTACT_TYPE
const { plan, waits, agreed, refused } = LEASE_STATE

// days ago, whose, yuan, note, decision
const DEBTS = [
  [9, customer, '松岗顺达粮油', 5680, '手工账本上的旧欠款，客户已签字', 1],
  [9, supplier, '北大荒杂粮直供站', 2350, '去年秋天的杂粮尾款', 1],
  [7, customer, '客家人家', 1260, '找不到送货单', -1],
  [6, supplier, '岭南茶叶合作社', 980, '与付过的一笔重复', -1],
  [2, customer, '早安豆浆', 742.5, '启用系统前的黄豆货款', 0],
  [1, supplier, '万家洁日化用品有限公司', 3186, '启用系统前的两批洗洁精', 0],
] as const

// days ago, kind, state, with whom, what, which, how many, yuan, note
const LEASES = [
  [30, 1, agreed, customer, '百佳惠超市', '双门饮料展示柜', '680L', 2, '2400.00', '租期一年'],
  [21, 5, refused, customer, '川香阁火锅', '卧式冷冻柜', '520L', 1, '380.00', '仍在保修期内'],
  [8, 7, agreed, supplier, '海之鲜冷冻水产', '冷链周转箱', '60L', 40, '1200.00', ''],
  [5, 6, waits, supplier, '清泉饮料有限公司', '塑料托盘', '1.2m × 1m', 30, '450.00', '两块有裂纹'],
  [3, 4, waits, supplier, '雪山牧场乳业有限公司', '鲜奶冷藏柜', '380L', 4, '3200.00', ''],
  [2, 3, waits, customer, '阳光便利店', '单门饮料展示柜', '260L', 1, '300.00', '门店装修，提前归还'],
  [1, 2, waits, customer, '家家乐生活超市', '卧式冷冻柜', '520L', 2, '960.00', '第四季度租金'],
  [0, 1, plan, customer, '梅林天天便利', '单门饮料展示柜', '260L', 1, '720.00', '下月起租'],
] as const

// days since it began, business, with whom, what, which, device, phone, address
const WARRANTIES = [
  [300, 3, supplier, '海之鲜冷冻水产', '卧式冷冻柜', '520L', 'LG5200', '0759-3360707', '湛江市霞山区水产批发市场B12'],
  [160, 1, customer, '真味蒸饭', '商用电饭煲', '18L', 'FB1803', '0755-26551022', '南山区高新南一道22号'],
  [45, 2, customer, '早安豆浆', '商用豆浆机', '12L', 'DJ1207', '0755-27880168', '宝安区创业一路168号'],
] as const

const idOf = (sample: Sample, type: ContactType, name: string) =>
  type === customer ? sample.one(Customers, { name }).customer_id : sample.one(Suppliers, { suppliers_name: name }).suppliers_id

function enterDebts(sample: Sample, cashier: Sample) {
  for (const [days, type, name, amount, note, status] of DEBTS) {
    const party = idOf(sample, type, name)
    const { id } = sample.daysAgo(days, 10, () =>
      type === customer
        ? cashier.ask('/api/beginning/insert_beginning_receivable', { amount, customer_id: party, note })
        : cashier.ask('/api/beginning/insert_beginning_pay', { amount, suppliers_id: party, note }),
    )
    const review = type === customer ? '/api/beginning/beginning_receivable_audit' : '/api/beginning/beginning_pay_audit'
    if (status) sample.daysAgo(days, 15, () => sample.ask(review, { id, status }))
  }
  const statement = { name: '潮江春酒楼对账单.txt', content: Buffer.from('潮江春酒楼对账单\n漏记：花生油 6 桶，864.00 元\n') }
  const missed = { type: customer, contact_id: idOf(sample, customer, '潮江春酒楼'), amount: 86_400, note: '对账发现漏记一张送货单' }
  addAdjustment(cashier, { ...missed, type1: DEBT_ORIGIN.reconciliation }, statement)
  const surplus = {
    type: supplier,
    contact_id: idOf(sample, supplier, '清泉饮料有限公司'),
    amount: 43_200,
    note: '盘点多出 12 箱水，未入账',
  }
  addAdjustment(cashier, { ...surplus, type1: DEBT_ORIGIN.count })
}

function askForFinancing(sample: Sample) {
  const usual = { salesman_name: '刘芳', agent_name: '黄丽娟', cash_price: '0.00', interest_ed: '0.00', dividend_ed: '0.00' }
  sample.daysAgo(35, 14, () =>
    addFinancingRequest(sample, {
      ...usual,
      title: '冷库扩建',
      suppliers_id: idOf(sample, supplier, '海之鲜冷冻水产'),
      contacts: '蔡国华',
      order_amount: '300000.00',
      pay_period: '24个月',
      end_day: clock.inDays(730),
      tax_type: 2,
      tax_rate: '0.4%',
      interest: '15000.00',
      dividend: '12000.00',
      cash_type: 3,
      cash_price: '12500.00',
      interest_ed: '1200.00',
      shareholding: 2,
      equity_ratio: '3%',
      note: '新库优先存放对方的货',
      images: [goodsPicture('借')],
    }),
  )
  sample.daysAgo(4, 11, () =>
    addFinancingRequest(sample, {
      ...usual,
      title: '旺季备货周转',
      suppliers_id: idOf(sample, supplier, '金穗粮油集团有限公司'),
      contacts: '张卫东',
      order_amount: '150000.00',
      pay_period: '6个月',
      end_day: clock.inDays(182),
      tax_type: 1,
      tax_rate: '4.8%',
      interest: '3600.00',
      dividend: '0.00',
      cash_type: 1,
      shareholding: 0,
      equity_ratio: '',
      note: '',
      images: [],
    }),
  )
}

export function make(sample: Sample) {
  const cashier = sample.as('黄丽娟')
  enterDebts(sample, cashier)
  askForFinancing(sample)

  for (const [days, pay_name, amount, note] of [
    [5, '现金', 6200, '保险柜里的现金，两人清点'],
    [3, '微信收款', 4386.52, '启用系统当天的商户余额'],
    [3, '支付宝收款', 1920.8, ''],
  ] as const)
    sample.daysAgo(days, 16, () => addAccountOpening(cashier, sample.one(PayAccounts, { pay_name }).id, toFen(amount), note))

  for (const [days, type, status, contact_type, name, goods_name, goods_attr_name, goods_number, amount, note] of LEASES) {
    const lease = { type, status, contact_type, goods_name, goods_attr_name, goods_number, amount, note }
    const writer = sample.as(contact_type === customer ? '陈晓安' : '何文斌')
    sample.daysAgo(days, 9, () => addLeaseDocument(writer, { ...lease, contact_id: idOf(sample, contact_type, name) }))
  }

  for (const [days, type, contact_type, name, goods_name, goods_attr, device, mobile_phone, address] of WARRANTIES)
    addWarrantyChange(sample, {
      type,
      contact_type,
      contact_id: idOf(sample, contact_type, name),
      goods_name,
      goods_attr,
      goods_number: 1,
      warranty_sn: `${device}-0418`,
      new_warranty_sn: `${device}-1093`,
      add_time: clock.inDays(-days),
      end_time: clock.inDays(365 - days),
      new_end_time: clock.inDays(360),
      mobile_phone,
      address,
    })
}
