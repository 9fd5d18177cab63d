export const paths = {
  list: 'pages-suppliers-massage/procurement-invite-list/procurement-invite-list',
  form: 'pages-suppliers-massage/procurement-add-edit-invite/procurement-add-edit-invite',
  bidders: 'pages-suppliers-massage/procurement-bidder-list/procurement-bidder-list',
}
