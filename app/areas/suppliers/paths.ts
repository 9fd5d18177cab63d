const HERE = 'pages7-business/business_management/supplier_management'

export const paths = {
  list: `${HERE}/supplier_management`,
  add: `${HERE}/add_supplier_management/add_supplier_management`,
  categories: `${HERE}/supplier_group/supplier_group`,
  addCategory: 'pages-supplier/add-suppliers-cat/add-suppliers-cat',
  editCategory: 'pages-supplier/edit-suppliers-cat/edit-suppliers-cat',

  // The supplier's id is in `suppliers_id`.
  accounts: 'pages-supplier/suppliers-account-list/suppliers-account-list',
  addAccount: 'pages-supplier/add-suppliers-account/add-suppliers-account',
  editAccount: 'pages-supplier/edit-suppliers-account/edit-suppliers-account',

  // The supplier's id is in `red_envelope_id`.
  edit: `${HERE}/edit_supplier_management/edit_supplier_management`,
  payment: `${HERE}/payment/payment`,
  fundLog: `${HERE}/fund_details/fund_details`,
  purchaseSummary: `${HERE}/purchase_summary/purchase_summary`,
  purchaseDetails: `${HERE}/purchase_details/purchase_details`,
  salesSummary: `${HERE}/sales_summary/sales_summary`,
  salesDetails: `${HERE}/sales_details/sales_details`,
}
