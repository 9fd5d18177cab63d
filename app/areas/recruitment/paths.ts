export const paths = {
  menu: 'pages-recruit/recruit-massage/recruit-massage',
  list: 'pages-recruit/recruit-list/recruit-list',
  add: 'pages-recruit/add-recruit/add-recruit',
  edit: 'pages-recruit/edit-recruit/edit-recruit',
}
