/*
 * Answers with the scores members gave their orders, all in one list.
 */
import { endpoint, rows } from '../core/endpoints'
import { OrderComments } from './tables'

export default {
  '/api/after_sale/order_comment': endpoint('online.read', {}, (_, { records }) => rows(records.find(OrderComments))),
}
