import { paths } from './paths'

export default [paths.list, paths.add, paths.personal, paths.classicList, paths.purchaseRequests]
