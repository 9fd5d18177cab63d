const HOME = 'pages8-financial/financial_Management'
const OWN = `${HOME}/financial_management`
const CLASSIC = `${OWN}/transaction_details_list`

export const paths = {
  menu: `${HOME}/financial_Management`,
  ledger: `${OWN}/transaction_details/transaction_details`,
  classicLedger: `${CLASSIC}/transaction_details_list`,
  ledgerOrder: `${CLASSIC}/transaction_details_list_details/transaction_details_list_details`,
  ledgerPayment: `${CLASSIC}/transaction_details_list_details_2/transaction_details_list_details_2`,
  balance: `${OWN}/balance_details/balance_details`,
}
