import { kind } from '../core/store'

/** What a company that signed up told about itself. */
export interface Application {
  id: number
  supplier_id: number
  company_name: string
  tel: string
  contacts_name: string
  contacts_phone: string
  /** address of the business licence's picture */
  zhizhao: string
  add_time: string
}
export const Applications = kind<Application>('applications')({
  columns: { company_name: 'text', contacts_phone: 'text', zhizhao: 'text' },
  indexes: [['company_name'], ['contacts_phone'], ['zhizhao']],
})

/** A picture that somebody uploaded who was not signed in. It is noted for a day; by then an application names it or it goes. */
interface GuestPicture {
  id: number
  address: string
  /** in bytes */
  size: number
  add_time: string
}
export const GuestPictures = kind<GuestPicture>('guest_pictures')({
  columns: { size: 'whole', add_time: 'text' },
  indexes: [['add_time', 'size']],
})
