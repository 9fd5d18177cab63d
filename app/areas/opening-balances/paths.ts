export const paths = {
  menu: 'pages6-beginning/beginning_management/beginning_management',
}
