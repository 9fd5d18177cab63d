import type { Furnishing } from '../core/furnishing'
import { BillTexts } from './tables'

/** The kind of text that heads a sales bill. */
const SALES_TITLE = 4

export default (({ give, company }) => {
  give(BillTexts, [{ bill_type_id: SALES_TITLE, marke: `${company.supplier_name}销售单` }], { bill_type_id: SALES_TITLE })
}) satisfies Furnishing
