/*
 * Lists five page paths of the repairs area as default export.
 */
import { paths } from './paths'

export default [paths.menu, paths.add, paths.addItem, paths.addPoint, paths.review]
