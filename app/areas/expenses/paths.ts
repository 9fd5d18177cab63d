export const paths = {
  add: 'pages8-financial/financial_Management/other_expenses/add_other_expenses/add_other_expenses',
}
