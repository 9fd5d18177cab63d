export const paths = {
  list: 'pages9-logistics/logistics_management/warehouse_management/warehouse_management/warehouse_management',
  countingTitle: 'pages9-logistics/logistics_management/warehouse_management/product_inventory/product_inventory',
  movements: 'pages9-logistics/logistics_management/warehouse_management/outbound_management/outbound_management',
  stockIn: 'pages9-logistics/logistics_management/warehouse_management/outbound_management/warehousing_record/warehousing_record',
  stockOut: 'pages9-logistics/logistics_management/warehouse_management/outbound_management/outbound_records/outbound_records',
  counts: 'pages9-logistics/logistics_management/warehouse_management/commodity_inventory/commodity_inventory',
  addCount:
    'pages9-logistics/logistics_management/warehouse_management/commodity_inventory/add_commodity_inventory/add_commodity_inventory',
  editCount:
    'pages9-logistics/logistics_management/warehouse_management/commodity_inventory/edit_commodity_inventory/edit_commodity_inventory',
  countReview: 'pages8-financial/financial_Management/document_review/commodity_inventory/commodity_inventory',
  intakes: 'pages9-logistics/logistics_management/warehouse_management/goods_split/goods_split',
  addIntake: 'pages9-logistics/logistics_management/warehouse_management/goods_split/add_goods_split/add_goods_split',
  transfers: 'pages9-logistics/logistics_management/warehouse_management/transfer/transfer',
  addTransfer: 'pages9-logistics/logistics_management/warehouse_management/transfer/add_transfer/add_transfer',
  pickings: 'pages9-logistics/logistics_management/warehouse_management/picking/picking',
  addPicking: 'pages9-logistics/logistics_management/warehouse_management/picking/add_picking/add_picking',
  shortages: 'pages9-logistics/logistics_management/warehouse_management/Out_of_stock_registration/Out_of_stock_registration',
  addShortage:
    'pages9-logistics/logistics_management/warehouse_management/Out_of_stock_registration/add_out_of_stock_registration/add_out_of_stock_registration',
}
