import type { ProductionOrder } from '@/contract/production'
import { kind } from '../core/store'

export const ProductionOrders = kind<ProductionOrder>('production_orders')({
  label: '生产单',
  columns: { order_status: 'whole', order_sn: 'text', obj_name: 'text', tg_name: 'text', produce_type_name: 'text' },
  indexes: [['order_status']],
})
