import { kind } from '../core/store'

export interface Contract {
  id: number
  /** 1 purchase, 2 sales, 3 expense, 4 repair, 5 lease */
  type: number
  /** the party: a supplier for 1, an agent for 3, else a customer */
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
  goods_list: { goods_id: number; goods_attr_id: number; goods_number: string; shop_price: string }[]
  image: string[]
  photo: string[]
  /** -2 and 1 wait for review, 2 agreed, 0 done, -1 planned */
  status: number
  add_time: string
}
export const Contracts = kind<Contract>('contracts')({
  label: '合同',
  columns: { type: 'whole', status: 'whole' },
  indexes: [['type'], ['status']],
})
