// The menus of goods, warehouses and delivery.
import { paths as carsPaths } from '@/app/areas/cars/paths'
import { paths as deliveryPaths } from '@/app/areas/delivery/paths'
import { paths as purchasingPaths } from '@/app/areas/purchasing/paths'
import { paths as salesOrdersPaths } from '@/app/areas/sales-orders/paths'
import { paths as warehousesPaths } from '@/app/areas/warehouses/paths'
import type { ModuleEntry } from '@/app/controls/icon-grid/entries'
import { paths } from '../paths'

/**
 * These entries stay within the goods area. The urls are the bare paths, without the slash that
 * the function list puts in front. The last two open the same classic list screen, which the page
 * table gives `reduced: true` for 旧版简表.
 */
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
  { name: '旧版列表', icon: 'list', url: paths.classicList },
  { name: '旧版简表', icon: 'paper', url: paths.reducedList },
]

/**
 * Eight entries lead to the warehouse area and 采购到货 to purchasing. 仓库缺货登记 opens the warehouse's
 * own page, not the goods bookings behind 缺货登记 above. Since the urls come from those areas'
 * `paths`, a key renamed there stops this from compiling.
 */
const warehouse_management: ModuleEntry[] = [
  { name: '仓库库存', icon: 'warehouse', url: warehousesPaths.list },
  { name: '出入库记录', icon: 'history', url: warehousesPaths.movements },
  { name: '采购到货', icon: 'download', url: purchasingPaths.arrivals },
  { name: '库存盘点', icon: 'approve', url: warehousesPaths.counts },
  { name: '盘点审核', icon: 'list', url: warehousesPaths.countReview },
  { name: '产品入库', icon: 'split', url: warehousesPaths.intakes },
  { name: '仓库调拨', icon: 'swap', url: warehousesPaths.transfers },
  { name: '领料退料', icon: 'bag', url: warehousesPaths.pickings },
  { name: '仓库缺货登记', icon: 'flag', url: warehousesPaths.shortages },
]

/**
 * Draws on three other areas: sales orders for what is to be shipped, delivery for shipments,
 * same-city orders, settings and pickup points, and cars for the vehicles and their use.
 */
const logistics_management: ModuleEntry[] = [
  { name: '销售发货', icon: 'truck', url: salesOrdersPaths.toShip },
  { name: '发货单', icon: 'paper', url: deliveryPaths.shipments },
  { name: '同城订单', icon: 'map', url: deliveryPaths.sameCity },
  { name: '配送设置', icon: 'gear', url: deliveryPaths.settings },
  { name: '自提点', icon: 'pin', url: deliveryPaths.pickupPoints },
  { name: '车辆', icon: 'car', url: carsPaths.list },
  { name: '用车记录', icon: 'calendar', url: carsPaths.uses },
]

/**
 * The three lists above are not exported, so a new one reaches a page only when it is added here
 * with a title.
 */
export const LOGISTICS_MENU = [
  { title: '商品管理', entries: commodity_management },
  { title: '仓库管理', entries: warehouse_management },
  { title: '物流管理', entries: logistics_management },
]
