import type { Sample } from '../core/sample'

export function make(sample: Sample) {
  const driver = sample.as('郑大勇').account.user_id
  for (const [car_number, star_mileage, end_mileage] of [
    ['粤B·6K218', '12050', '48620'],
    ['粤B·D90352', '300', '21480'],
    ['粤B·Q7M66', '8800', '93410'],
  ] as const) {
    sample.ask('/api/notice/car_add', {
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
