import { paths } from './paths'

export default [paths.orders, paths.applications, paths.platformOrders, paths.withSupplier]
