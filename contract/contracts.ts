// Contracts with suppliers, customers and agents. They are papers: none of them books anything.
import type { Reviewed } from './envelope'
import type { States } from './states'

/** Each kind of contract takes one kind of party. */
export const CONTRACT_TYPES = [
  { value: '1', name: '采购合同', party: 'supplier' },
  { value: '2', name: '销售合同', party: 'customer' },
  { value: '3', name: '费用合同', party: 'agent' },
  { value: '4', name: '维修合同', party: 'customer' },
  { value: '5', name: '租赁合同', party: 'customer' },
] as const
export const SALES_CONTRACT = 2

export const contractType = (type: string | number) => CONTRACT_TYPES.find(({ value }) => value === String(type))

export const PARTY_NAMES = { supplier: '供货商', customer: '客户', agent: '经办人' }

/** A contract that was refused is a plan again. */
export const CONTRACT_STATUS = { waits: -2, plan: -1, done: 0, changeAsked: 1, confirmed: 2 } as const

export const CONTRACT_TAGS: States = {
  [CONTRACT_STATUS.waits]: { name: '待审核', tone: 'wait' },
  [CONTRACT_STATUS.changeAsked]: { name: '待审核', tone: 'wait' },
  [CONTRACT_STATUS.plan]: { name: '计划', tone: 'bad' },
  [CONTRACT_STATUS.done]: { name: '已完成', tone: 'good' },
  [CONTRACT_STATUS.confirmed]: { name: '已确认', tone: 'good' },
}

export const UNDECIDED: number[] = [CONTRACT_STATUS.changeAsked, CONTRACT_STATUS.waits]

/** What the review said of a contract that is a plan again. */
export const refusalOf = ({ status, audit_note }: Pick<ContractHead, 'status' | 'audit_note'>) =>
  status === CONTRACT_STATUS.plan && ['未通过', audit_note].filter(Boolean).join('：')

/** One that binds somebody stays. */
export const isDraft = (status: number) => status !== CONTRACT_STATUS.confirmed && status !== CONTRACT_STATUS.done

export interface ContractGoodsLine {
  goods_id: number
  goods_attr_id: number
  goods_name: string
  goods_attr_name: string
  unit: string
  goods_number: string
  shop_price: string
  total_price: string
}

export interface ContractHead extends Reviewed {
  id: number
  type: number
  /** empty where the party has been deleted */
  contract_obj: { id: number; name: string } | ''
  contract_sn: string
  contract_name: string
  status: number
  /** why it was refused */
  audit_note: string
  add_time: string
}
