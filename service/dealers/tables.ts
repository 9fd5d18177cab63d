/*
 * Declares how dealers, their groups, payments and distribution records are stored. The fields
 * listed as columns or indexes are those by which the endpoints filter, count or sort.
 */
import type { CommissionSplit, Dealer, DistributionGoods } from '@/contract/dealers'
import { kind } from '../core/store'

/**
 * cat_id is indexed because groups count and list their dealers by it.
 */
export const Dealers = kind<Dealer>('dealers')({
  id: 'suppliers_id',
  label: '经销商',
  named: 'suppliers_name',
  columns: { cat_id: 'whole' },
  indexes: [['cat_id']],
})

/**
 * The name is searched to refuse doubles, and sort orders the list.
 */
export const DealerGroups = kind<{ cat_id: number; cat_name: string; cat_desc: string; sort: number }>('dealer_groups')({
  id: 'cat_id',
  label: '分组',
  named: 'cat_name',
  columns: { cat_name: 'text', sort: 'whole' },
})

/** Amounts are fen. */
export interface DealerPayment {
  id: number
  dealer_id: number
  payment_sn: string
  account_id: number
  /** the way or the account as the form named it */
  account_name: string
  /**
   * Positive here, though the booking takes it out of the account as a negative amount.
   */
  price: number
  discount_price: number
  marke: string
  add_time: string
}
/**
 * The log of a dealer is read by dealer_id.
 */
export const DealerPayments = kind<DealerPayment>('dealer_payments')({ columns: { dealer_id: 'whole' }, indexes: [['dealer_id']] })

/** A company has one at most. */
export const CommissionSplits = kind<CommissionSplit>('commission_splits')({ label: '分销配置' })

export const DistributedGoods = kind<DistributionGoods>('distribution_goods')({ label: '分销商品' })
