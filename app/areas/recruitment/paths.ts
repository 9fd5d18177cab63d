export const paths = {
  menu: 'pages-recruit/recruit-massage/recruit-massage',
}
