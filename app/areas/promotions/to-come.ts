/*
 * Lists the three promotion list screens by path, without their forms.
 */
import { paths } from './paths'

export default [paths.groupOrders, paths.lotteries, paths.gifts]
