export const paths = {
  orders: 'pages7-business/business_management/supply_chain_management/direct_purchase_order_list/direct_purchase_order_list',
  applications:
    'pages7-business/business_management/supply_chain_management/direct_purchase_customer_application/direct_purchase_customer_application',
  platformOrders: 'pages-suppliers-massage/suppliers-scm-order-list/suppliers-scm-order-list',
  withSupplier: 'pages7-business/business_management/supplier_management/purchase_from_suppliers/purchase_from_suppliers',
  form: 'pages-suppliers-massage/suppliers-insert-scm-order/suppliers-insert-scm-order',
  olderAdd:
    'pages7-business/business_management/supplier_management/purchase_from_suppliers/purchase_billing_suppliers/purchase_billing_suppliers',
  olderEdit:
    'pages7-business/business_management/supplier_management/purchase_from_suppliers/edit_purchase_billing_suppliers/edit_purchase_billing_suppliers',
}
