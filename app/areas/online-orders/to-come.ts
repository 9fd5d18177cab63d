import { paths } from './paths'

export default [paths.list, paths.afterSalesMenu, paths.refunds, paths.reviews, paths.comments, paths.complaints, paths.shares]
