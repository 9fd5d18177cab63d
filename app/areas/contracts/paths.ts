export const paths = {
  menu: 'pages-contract/contract-massage/contract-massage',
}
