import { paths } from './paths'

export default [paths.menu, paths.list]
