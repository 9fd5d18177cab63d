export const paths = {
  menu: 'pages-contract/contract-massage/contract-massage',
  list: 'pages-contract/contract-list/contract-list',
  approval: 'pages-contract/contract-approval/contract-approval',
  add: 'pages-contract/add-contract/add-contract',
  edit: 'pages-contract/edit-contract/edit-contract',
  details: 'pages-contract/contract-detail/contract-detail',
}
