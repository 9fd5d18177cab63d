import { paths } from './paths'

export default [paths.add, paths.list, paths.returnable, paths.sent]
