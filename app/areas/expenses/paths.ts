const EXPENSES = 'pages8-financial/financial_Management/other_expenses'

export const paths = {
  list: `${EXPENSES}/other_expenses`,
  add: `${EXPENSES}/add_other_expenses/add_other_expenses`,
  categories: `${EXPENSES}/other_expenses_type/other_expenses_type`,
}
