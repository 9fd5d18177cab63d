export const paths = {
  list: 'pages7-business/business_management/supplier_management/supplier_management',
  add: 'pages7-business/business_management/supplier_management/add_supplier_management/add_supplier_management',
}
