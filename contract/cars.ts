/** A car of the company. Mileages and dates are texts as typed. */
export interface CompanyCar {
  id: number
  car_number: string
  /** the colleague who looks after it */
  user_id: number
  star_mileage: string
  end_mileage: string
  overhaul_time: string
  maintenance_time: string
  car_audit_time: string
}

/** An approved vehicle request with its payment. */
export interface CarUseRecord extends Omit<CompanyCar, 'user_id'> {
  add_time: string
  /** the applicant */
  user_name: string
  invoicing_type: string
  reson: string
  refueling: string
  /** yuan, and what they were spent on */
  bx_money: string
  stype: string
  apply_pay_time: string
  apply_payer: string
  pay_name: string
}

export interface CarUseGroup {
  id: number
  log_list: CarUseRecord[]
}
