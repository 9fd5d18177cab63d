export const paths = {
  list: 'pages-suppliers-massage/procurement-invite-list/procurement-invite-list',
}
