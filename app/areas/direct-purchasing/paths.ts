export const paths = {
  orders: 'pages7-business/business_management/supply_chain_management/direct_purchase_order_list/direct_purchase_order_list',
  applications:
    'pages7-business/business_management/supply_chain_management/direct_purchase_customer_application/direct_purchase_customer_application',
  platformOrders: 'pages-suppliers-massage/suppliers-scm-order-list/suppliers-scm-order-list',
  withSupplier: 'pages7-business/business_management/supplier_management/purchase_from_suppliers/purchase_from_suppliers',
}
