/**
 * Puts together the paths of the finance pages from a few nested folder prefixes. The page table,
 * the function list, the sample queries and the tests all take them from `paths`, so a changed
 * path reaches them together.
 */
const HOME = 'pages8-financial/financial_Management'
const OWN = `${HOME}/financial_management`
const CLASSIC = `${OWN}/transaction_details_list`
const ACCOUNTS = `${OWN}/acount_management`
/**
 * A form's folder and its last part have the same name: `form('x')` ends in
 * `acount_management/x/x`.
 */
const form = (name: string) => `${ACCOUNTS}/${name}/${name}`

/**
 * The paths have no leading slash and no query; whoever needs a query adds it, as the function
 * list does.
 */
export const paths = {
  menu: `${HOME}/financial_Management`,
  ledger: `${OWN}/transaction_details/transaction_details`,
  classicLedger: `${CLASSIC}/transaction_details_list`,
  ledgerOrder: `${CLASSIC}/transaction_details_list_details/transaction_details_list_details`,
  ledgerPayment: `${CLASSIC}/transaction_details_list_details_2/transaction_details_list_details_2`,
  balance: `${OWN}/balance_details/balance_details`,
  pettyCash: `${OWN}/details_of_petty_cash/details_of_petty_cash`,
  recharge: `${OWN}/merchant_recharge/merchant_recharge`,
  classicRecharge: `${HOME}/fund_management/fund_management`,
  alipayRecharge: `${HOME}/fund_management/ZFB/ZFB`,
  agents: `${OWN}/list_of_operators/list_of_operators`,
  accounts: `${ACCOUNTS}/acount_management`,
  addAlipay: form('add_acount_management'),
  addWeixin: form('add_acount_management_2'),
  addBank: form('add_acount_management_3'),
  editAlipay: form('edit_acount_management'),
  editWeixin: form('edit_acount_management_2'),
  editBank: form('edit_acount_management_3'),
}
