import { paths } from './paths'

export default [paths.add, paths.ofOrder, paths.openingList, paths.addOpening]
