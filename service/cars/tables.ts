import type { CompanyCar } from '@/contract/cars'
import { kind } from '../core/store'

export const CompanyCars = kind<CompanyCar>('company_cars')({ label: '车辆', named: 'car_number' })
