export const paths = {
  menu: 'pages-contract/contract-massage/contract-massage',
  list: 'pages-contract/contract-list/contract-list',
}
