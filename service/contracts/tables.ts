import type { ContractGoodsLine } from '@/contract/contracts'
import { kind } from '../core/store'

export interface Contract {
  id: number
  /** a code of `CONTRACT_TYPES`, which also tells whose id the party's is */
  type: number
  contract_obj: number
  contract_sn: string
  contract_name: string
  start_time: string
  end_time: string
  billing_date: string
  amount: string
  file_number: string
  subject_matter: string
  bond: string
  liquidated_damages: string
  /** with the names that the goods had when it was written */
  goods_list: ContractGoodsLine[]
  image: string[]
  photo: string[]
  status: number
  /** why it was refused */
  audit_note?: string
  add_time: string
}
export const Contracts = kind<Contract>('contracts')({
  reviewed: true,
  label: '合同',
  columns: { type: 'whole', status: 'whole', contract_sn: 'text' },
  indexes: [['type'], ['status'], ['contract_sn']],
})
