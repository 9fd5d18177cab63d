import { kind } from '../core/store'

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
export const CompanyCars = kind<CompanyCar>('company_cars')({ label: '车辆' })
