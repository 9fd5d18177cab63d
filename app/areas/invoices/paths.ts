/**
 * Names the three invoice pages, which share the long prefix kept in `INVOICES`.
 */
const INVOICES = 'pages8-financial/financial_Management/financial_management/invoice_management'

export const paths = {
  list: `${INVOICES}/invoice_management`,
  details: `${INVOICES}/invoice_management_details/invoice_management_details`,
  invoicing: `${INVOICES}/invoice_management_invoicing_receipt/invoice_management_invoicing_receipt`,
}
