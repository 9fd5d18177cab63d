import type { Sample } from '../core/sample'
import { Accounts } from '../core/session'
import { CompanyCars } from './tables'

export function make({ records }: Sample) {
  const driver = records.first(Accounts, { user_name: '郑大勇' })?.user_id ?? 0
  for (const [car_number, star_mileage, end_mileage] of [
    ['粤B·6K218', '12050', '48620'],
    ['粤B·D90352', '300', '21480'],
    ['粤B·Q7M66', '8800', '93410'],
  ] as const) {
    records.add(CompanyCars, {
      car_number,
      star_mileage,
      end_mileage,
      user_id: driver,
      overhaul_time: '2027-03-15',
      maintenance_time: '2027-01-20',
      car_audit_time: '2027-06-30',
    })
  }
}
