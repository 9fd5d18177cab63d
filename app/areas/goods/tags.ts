import type { States } from '@/contract/states'

/** By `is_on_sale`. */
export const SALE_TAGS: States = { 0: { name: '已下架', tone: 'off' }, 1: { name: '已上架', tone: 'good' } }
