/*
 * Lists two payment screens by path, `payment` and `review`.
 */
import { paths } from './paths'

export default [paths.payment, paths.review]
