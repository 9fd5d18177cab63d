import type { Records } from '../core/store'
import { ShopConfigs } from './tables'

/** The number that a company tells to others. That with which its owner signs in is not theirs to read. */
export const publicPhone = (company: Records) => company.first(ShopConfigs)?.service_phone ?? ''
