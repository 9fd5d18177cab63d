import { clock } from '../core/clock'
import type { Sample } from '../core/sample'
import { Contracts } from './tables'

const contracts: [type: number, name: string, status: number, amount: string][] = [
  [1, '2026年粮油年度采购框架合同', 2, '800000'],
  [1, '乳制品冷链采购合同', 2, '260000'],
  [2, '便民超市全年供货合同', 2, '360000'],
  [2, '学校食堂食材配送合同', 2, '480000'],
  [2, '酒店布草与食品供应合同', -2, '150000'],
  [3, '冷藏车运输服务合同', 2, '96000'],
]

export function make(sample: Sample) {
  const blank = {
    contract_obj: 0,
    billing_date: '',
    file_number: '',
    subject_matter: '',
    bond: '',
    liquidated_damages: '',
    goods_list: [],
    image: [],
    photo: [],
  }
  for (const [at, [type, contract_name, status, amount]] of contracts.entries()) {
    sample.daysAgo(60 - at * 8, 10, () =>
      sample.records.add(Contracts, {
        ...blank,
        type,
        contract_name,
        contract_sn: `HT2026-${String(at + 1).padStart(3, '0')}`,
        status,
        amount,
        start_time: '2026-01-01',
        end_time: '2026-12-31',
        add_time: clock.now(),
      }),
    )
  }
}
