import { paths } from './paths'

export default [paths.menu, paths.add, paths.list, paths.classicList, paths.classicAdd, paths.arrivals]
