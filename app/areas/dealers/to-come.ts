/*
 * Exports four addresses of the dealer area as a plain list.
 */
import { paths } from './paths'

export default [paths.list, paths.groups, paths.distribution, paths.distributionMenu]
