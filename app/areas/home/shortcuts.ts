import type { ModuleEntry } from '@/app/controls/icon-grid/entries'

const SALES = '/pages7-business/business_management'
const STOCK = '/pages9-logistics/logistics_management/warehouse_management'
const FINANCE = '/pages8-financial/financial_Management'
const REPAIRS = '/pages10-maintenance/maintenance_management'

const office: ModuleEntry[] = [
  { name: '销售开单', icon: 'cart', url: `${SALES}/offline_order/add_offline_order/add_offline_order` },
  { name: '销售退货', icon: 'undo', url: `${SALES}/offline_order/back_billing_add/back_billing_add` },
  { name: '新增客户', icon: 'hire', url: `${SALES}/customer_management/add_customer/add_customer` },
  { name: '期初销售单', icon: 'scales', url: `${SALES}/beginning_sale_management/beginning_sale_add/beginning_sale_add` },
]
const purchasing_management: ModuleEntry[] = [
  { name: '采购开单', icon: 'bag', url: `${SALES}/purchase_management/purchase_order_2/purchase_order_2` },
  { name: '采购退货', icon: 'undo', url: '/pages7-business/purchase_return_billing/purchase_return_billing' },
  { name: '新增供应商', icon: 'building', url: `${SALES}/supplier_management/add_supplier_management/add_supplier_management` },
]
const warehouse: ModuleEntry[] = [
  { name: '产品入库', icon: 'split', url: `${STOCK}/goods_split/add_goods_split/add_goods_split` },
  { name: '库存盘点', icon: 'approve', url: `${STOCK}/commodity_inventory/add_commodity_inventory/add_commodity_inventory` },
  { name: '仓库调拨', icon: 'swap', url: `${STOCK}/transfer/add_transfer/add_transfer` },
  { name: '领料开单', icon: 'box', url: `${STOCK}/picking/add_picking/add_picking` },
  { name: '缺货登记', icon: 'flag', url: `${STOCK}/Out_of_stock_registration/add_out_of_stock_registration/add_out_of_stock_registration` },
]
const financial: ModuleEntry[] = [
  { name: '客户收款', icon: 'coin', url: '/pages7-business/order-offline-pay-list/order-offline-pay-list' },
  { name: '采购付款', icon: 'card', url: `${SALES}/payment/payment` },
  { name: '费用开单', icon: 'receipt', url: `${FINANCE}/other_expenses/add_other_expenses/add_other_expenses` },
]
const maintenance: ModuleEntry[] = [
  {
    name: '维修开单',
    icon: 'wrench',
    url: `${REPAIRS}/offline_maintenance_order/add_offline_maintenance_order/add_offline_maintenance_order`,
  },
  { name: '维修项目', icon: 'tag', url: `${REPAIRS}/maintenance_goods/add_maintenance_goods/add_maintenance_goods` },
  { name: '维修点', icon: 'pin', url: `${REPAIRS}/maintenance_area/add_maintenance_area/add_maintenance_area` },
]

/** The forms that staff open most, by the work they belong to. */
export const SHORTCUTS = [
  { title: '销售管理', entries: office },
  { title: '采购管理', entries: purchasing_management },
  { title: '仓库管理', entries: warehouse },
  { title: '财务管理', entries: financial },
  { title: '维修管理', entries: maintenance },
]
