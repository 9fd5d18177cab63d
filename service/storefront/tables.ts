import { kind } from '../core/store'

/** A text that documents print, by the kind of document and place that it belongs to. */
export interface BillText {
  id: number
  /** 1 head of sales bills, 2 purchase bills, 3 foot of sales bills, 4 title of sales bills, 5 and 6 invoices ... */
  bill_type_id: number
  marke: string
}
export const BillTexts = kind<BillText>('bill_texts')({ columns: { bill_type_id: 'whole' }, indexes: [['bill_type_id']] })
