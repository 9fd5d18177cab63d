import { withTones } from './states'

export const CLOCK = { work: 1, visit: 2 } as const
export const clock_type = { 1: '上班打卡', 2: '外出打卡' }
export const CLOCK_TAGS = withTones(clock_type, { 1: 'good' })

/** In the gcj02 frame. */
export interface Place {
  lat: number
  lng: number
}

/** A place where staff clock in for work. */
export interface ClockPoint extends Place {
  id: number
  name: string
  address: string
  /** how far from it a clock-in may lie, in metres */
  distance_use: number
}

export interface ClockInRecord extends Place {
  id: number
  admin_id: number
  user_name: string
  add_time: string
  type: number
  /** the point as it was called then; a visit has none */
  clock_id: number
  clock_name: string
  image: string[]
  rel_address: string
  /** from here on, the record of a visit */
  address: string
  customer_id: number
  customer_name: string
  post: string
  contacts: string
  mobile: string
  purpose: string
  plan: string
}
