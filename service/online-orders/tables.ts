import type { OrderComment } from '@/contract/online-orders'
import { kind } from '../core/store'

export const OrderComments = kind<OrderComment>('order_comments')()
