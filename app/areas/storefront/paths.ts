export const paths = {
  menu: 'pages16-store-construction/store_construction/store_construction',
  adverts: 'pages4-advertising/advertising_management/advertising_management/advertising_management',
}
