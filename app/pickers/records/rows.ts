// What the record pickers hand back: the service's row with its id as text, or {} when nothing is chosen.
import type { CustomerRow as CustomerRecord } from '@/contract/customers'

export interface AdminAccount {
  user_id: string
  user_name: string
  headimg: string
  depart_name: string
  role_name: string
  /** 1 in use, 0 stopped */
  is_enabled: number
}

export interface SupplierRow {
  suppliers_id: string
  suppliers_name: string
  contact: string
  phone: string
  tel: string
  address: string
  /** what is owed to the supplier, and what was paid in advance, in yuan */
  arrears_price: string
  advance_price?: string
}

export interface CustomerRow extends Omit<CustomerRecord, 'customer_id' | 'cat_info'> {
  customer_id: string
}

export interface AgentRow {
  agent_id: string
  agent_name: string
  agent_phone: string
}

export interface BrandRow {
  brand_id: string
  brand_name: string
  brand_logo: string
}

export interface ActivityCategoryRow {
  cate_id: string
  cate_name: string
  cate_desc: string
  /** 1 shown to customers */
  is_show: number
}

export interface CarRow {
  id: string
  car_number: string
}

export interface WarehouseRow {
  w_id: string
  w_name: string
  /** its kind in words */
  w_type: string
  region_name: string
  region_address: string
  goods_types: number
  total_number: number
}

export interface ContractRow {
  id: number
  contract_name: string
  contract_sn: string
}
