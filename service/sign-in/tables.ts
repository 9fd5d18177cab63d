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
  columns: { company_name: 'text', contacts_phone: 'text' },
  indexes: [['company_name'], ['contacts_phone']],
})
