/*
 * Picks out the six pages that the function entries open.
 */
import { paths } from './paths'

export default [paths.groupBuying, paths.promotions, paths.auctions, paths.preSales, paths.flashSales, paths.redEnvelopes]
