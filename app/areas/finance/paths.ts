export const paths = {
  menu: 'pages8-financial/financial_Management/financial_Management',
  balance: 'pages8-financial/financial_Management/financial_management/balance_details/balance_details',
}
