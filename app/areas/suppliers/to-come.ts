import { paths } from './paths'

export default [paths.list, paths.add]
