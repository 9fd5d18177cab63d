/*
 * Builds the groups of shortcuts for the home area, pairing a label and an icon with a path from
 * another area. The paths are taken from the areas' own tables, so a page that moves needs no edit
 * here. The lists are private to this module and leave it through `SHORTCUTS`, which sets their
 * titles and their order.
 */
import { paths as customersPaths } from '@/app/areas/customers/paths'
import { paths as expensesPaths } from '@/app/areas/expenses/paths'
import { paths as paymentsPaths } from '@/app/areas/payments/paths'
import { paths as purchaseReturnsPaths } from '@/app/areas/purchase-returns/paths'
import { paths as purchasingPaths } from '@/app/areas/purchasing/paths'
import { paths as repairsPaths } from '@/app/areas/repairs/paths'
import { paths as salesOrdersPaths } from '@/app/areas/sales-orders/paths'
import { paths as salesReturnsPaths } from '@/app/areas/sales-returns/paths'
import { paths as suppliersPaths } from '@/app/areas/suppliers/paths'
import { paths as warehousesPaths } from '@/app/areas/warehouses/paths'
import type { ModuleEntry } from '@/app/controls/icon-grid/entries'

/**
 * The constant's name is never shown: these entries appear under 销售管理.
 */
const office: ModuleEntry[] = [
  { name: '销售开单', icon: 'cart', url: salesOrdersPaths.add },
  { name: '销售退货', icon: 'undo', url: salesReturnsPaths.add },
  { name: '新增客户', icon: 'hire', url: customersPaths.add },
]
const purchasing_management: ModuleEntry[] = [
  { name: '采购开单', icon: 'bag', url: purchasingPaths.add },
  { name: '采购退货', icon: 'undo', url: purchaseReturnsPaths.add },
  { name: '添加供货商', icon: 'building', url: suppliersPaths.add },
]
/**
 * The first entry leads to the `toShip` path, while the others each open an `add…` path.
 */
const warehouse: ModuleEntry[] = [
  { name: '销售发货', icon: 'truck', url: salesOrdersPaths.toShip },
  { name: '产品入库', icon: 'split', url: warehousesPaths.addIntake },
  { name: '库存盘点', icon: 'approve', url: warehousesPaths.addCount },
  { name: '仓库调拨', icon: 'swap', url: warehousesPaths.addTransfer },
  { name: '领料开单', icon: 'box', url: warehousesPaths.addPicking },
  { name: '仓库缺货登记', icon: 'flag', url: warehousesPaths.addShortage },
]
const financial: ModuleEntry[] = [
  { name: '客户收款', icon: 'coin', url: paymentsPaths.receipt },
  { name: '供货商付款', icon: 'card', url: paymentsPaths.payment },
  { name: '费用开单', icon: 'receipt', url: expensesPaths.add },
]
/**
 * links.test.ts reads references such as `repairsPaths.addItem` as a way in to that page. Taking
 * an entry out can make that test fail when nothing else links there.
 */
const maintenance: ModuleEntry[] = [
  { name: '维修开单', icon: 'wrench', url: repairsPaths.add },
  { name: '维修项目', icon: 'tag', url: repairsPaths.addItem },
  { name: '维修点', icon: 'pin', url: repairsPaths.addPoint },
]

/** The forms that staff open most, by the work they belong to. */
export const SHORTCUTS = [
  { title: '销售管理', entries: office },
  { title: '采购管理', entries: purchasing_management },
  { title: '仓库管理', entries: warehouse },
  { title: '财务管理', entries: financial },
  { title: '维修管理', entries: maintenance },
]
