// What the record pickers hand back: the service's row with its id as text, or {} when nothing is chosen.

export interface StaffRow {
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
  /** what is owed to the supplier, in yuan */
  arrears_price: string
}

export interface CustomerRow {
  customer_id: string
  name: string
  contacts: string
  mobile_phone: string
  address: string
  headimg: string
  /** the customer's own user account, 0 for none */
  userid: number
  /** what the customer owes, in yuan */
  arrears_price: string
}
