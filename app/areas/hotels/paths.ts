export const paths = {
  menu: 'pages-hotel/hotel-management/hotel-management',
}
