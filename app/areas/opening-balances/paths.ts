const OPENING = 'pages6-beginning/beginning_management'

export const paths = {
  menu: `${OPENING}/beginning_management`,
  payables: `${OPENING}/opening_payable/opening_payable`,
  addPayable: `${OPENING}/opening_payable/add_opening_payable/add_opening_payable`,
  receivables: `${OPENING}/beginning_receivable/beginning_receivable`,
  addReceivable: `${OPENING}/beginning_receivable/add_beginning_receivable/add_beginning_receivable`,
  accountOpenings: 'pages8-financial/finance-beginning-list/finance-beginning-list',
  adjustments: 'pages8-financial/finance-receivable-audit/finance-receivable-audit',
  attachment: 'pages8-financial/see-finance-receivable-audit-file/see-finance-receivable-audit-file',
  warranties: 'pages8-financial/finance-warranty-audit/finance-warranty-audit',
  leases: 'pages8-financial/finance-lease-audit-list/finance-lease-audit-list',
  financing: 'pages-financing/financing-rz-list/financing-rz-list',
}
