import { type CONTRACT_STATUS, contractType } from '@/contract/contracts'
import { yuan } from '@/contract/money'
import { GoodsItems, Variants } from '../books/tables/goods'
import { Customers, Suppliers } from '../books/tables/parties'
import { clock } from '../core/clock'
import type { Sample } from '../core/sample'
import { goodsPicture } from '../core/static-pictures'
import { Agents } from '../finance/tables'
import { markContract } from './outside'

export const needs = ['customers', 'finance', 'goods', 'suppliers']

type Row = [type: string, name: string, party: string, state: keyof typeof CONTRACT_STATUS, amount: number, goods?: Record<string, number>]
const CONTRACTS: Row[] = [
  ['1', '2026年粮油年度采购框架合同', '金穗粮油集团有限公司', 'confirmed', 800_000],
  ['1', '乳制品冷链采购合同', '雪山牧场乳业有限公司', 'confirmed', 260_000],
  ['2', '便民超市全年供货合同', '百佳惠超市', 'confirmed', 360_000],
  ['2', '学校食堂食材配送合同', '第三中学食堂', 'confirmed', 133_000, { 丝苗米: 2000, 一级大豆油: 1000 }],
  ['2', '酒楼粮油供应合同', '福满园酒楼', 'waits', 100_000, { 泰国茉莉香米: 500, 花生油: 500 }],
  ['3', '冷藏车运输服务合同', '何文斌', 'confirmed', 96_000],
  ['4', '冷柜年度维保合同', '家家乐生活超市', 'done', 4800],
  ['5', '饮料展示柜租赁合同', '好邻居便利店', 'changeAsked', 2400],
  ['1', '冷冻水产采购合同', '海之鲜冷冻水产', 'plan', 180_000],
]

function partyId(sample: Sample, type: string, name: string) {
  const { party } = contractType(type)!
  if (party === 'supplier') return sample.one(Suppliers, { suppliers_name: name }).suppliers_id
  return party === 'agent' ? sample.one(Agents, { agent_name: name }).agent_id : sample.one(Customers, { name }).customer_id
}

export function make(sample: Sample) {
  for (const [at, [type, contract_name, party, state, amount, goods = {}]] of CONTRACTS.entries())
    sample.daysAgo(60 - at * 7, 10, () => {
      const goods_list = Object.entries(goods).map(([goods_name, goods_number]) => {
        const { goods_id, shop_price } = sample.one(GoodsItems, { goods_name })
        return { goods_id, goods_attr_id: sample.one(Variants, { goods_id }).goods_attr_id, goods_number, shop_price: yuan(shop_price) }
      })
      const { id } = sample.ask('/api/finance/add_edit_contract', {
        type,
        contract_name,
        contract_obj: partyId(sample, type, party),
        contract_sn: `HT2026-${String(at + 1).padStart(3, '0')}`,
        amount,
        start_time: '2026-01-01',
        end_time: '2026-12-31',
        billing_date: clock.today(),
        goods_list,
        ...(goods_list.length && { subject_matter: '大米、食用油', bond: 5000, liquidated_damages: 10_000, image: [goodsPicture('约')] }),
      })
      if (state !== 'waits') sample.ask('/api/finance/contract_audit', { id, status: state === 'plan' ? '-1' : '2' })
      if (state === 'done' || state === 'changeAsked') markContract(sample, id, state)
    })
}
