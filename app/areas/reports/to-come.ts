/*
 * Lists the paths of the report menu and of thirteen report pages as default export.
 */
import { paths } from './paths'

export default [
  paths.menu,
  paths.year,
  paths.stock,
  paths.expenses,
  paths.receipts,
  paths.payments,
  paths.customerArrears,
  paths.supplierArrears,
  paths.bestGoods,
  paths.worstGoods,
  paths.bestSalesmen,
  paths.worstSalesmen,
  paths.bestCustomers,
  paths.onlineCustomers,
]
