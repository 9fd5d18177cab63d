// The menus of goods, warehouses and delivery.
import type { ModuleEntry } from '@/app/controls/icon-grid/entries'
import { paths } from '../paths'

const STOCK = '/pages9-logistics/logistics_management/warehouse_management'
const DELIVERY = '/pages9-logistics/logistics_management/logistics_management'

const commodity_management: ModuleEntry[] = [
  { name: '商品管理', icon: 'box', url: paths.list },
  { name: '新增商品', icon: 'add', url: paths.add },
  { name: '商品分类', icon: 'grid', url: paths.categories },
  { name: '缺货商品', icon: 'warning', url: paths.shortage },
  { name: '缺货登记', icon: 'flag', url: paths.bookings },
  { name: '积分商品', icon: 'gift', url: paths.exchange },
  { name: '折旧商品', icon: 'tag', url: paths.discounts },
  { name: '会员商品', icon: 'people', url: paths.memberGoods },
  { name: '同区域商品', icon: 'map', url: paths.areaGoods },
  { name: '商品回收站', icon: 'trash', url: paths.bin },
  { name: '商品列表', icon: 'list', url: paths.classicList },
  { name: '简易列表', icon: 'paper', url: paths.reducedList },
]

const warehouse_management: ModuleEntry[] = [
  { name: '仓库', icon: 'warehouse', url: `${STOCK}/warehouse_management/warehouse_management` },
  { name: '产品库存', icon: 'box', url: `${STOCK}/product_inventory/product_inventory` },
  { name: '出入库记录', icon: 'history', url: `${STOCK}/outbound_management/outbound_management` },
  { name: '采购到货', icon: 'download', url: `${STOCK}/purchase_arrival/purchase_arrival` },
  { name: '库存盘点', icon: 'approve', url: `${STOCK}/commodity_inventory/commodity_inventory` },
  { name: '产品入库', icon: 'split', url: `${STOCK}/goods_split/goods_split` },
  { name: '仓库调拨', icon: 'swap', url: `${STOCK}/transfer/transfer` },
  { name: '领料', icon: 'bag', url: `${STOCK}/picking/picking` },
  { name: '仓库缺货登记', icon: 'flag', url: `${STOCK}/Out_of_stock_registration/Out_of_stock_registration` },
]

const logistics_management: ModuleEntry[] = [
  { name: '配送设置', icon: 'gear', url: `${DELIVERY}/delivery_settings/delivery_settings` },
  { name: '自提点', icon: 'pin', url: `${DELIVERY}/pickup_point_management/pickup_point_management` },
  { name: '发货单', icon: 'truck', url: `${DELIVERY}/invoice_number/invoice_number` },
  { name: '同城订单', icon: 'map', url: `${DELIVERY}/intra_city_order/intra_city_order` },
  { name: '快递单号', icon: 'barcode', url: `${DELIVERY}/express_number/express_number` },
  { name: '车辆', icon: 'car', url: '/pages-car/car-list/car-list' },
  { name: '用车记录', icon: 'calendar', url: '/pages-vehicle-management/vehicle-list/vehicle-list' },
]

export const LOGISTICS_MENU = [
  { title: '商品管理', entries: commodity_management },
  { title: '仓库管理', entries: warehouse_management },
  { title: '物流管理', entries: logistics_management },
]
