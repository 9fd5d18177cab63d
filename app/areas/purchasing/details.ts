// The pages that show one purchase order: what each says of a line, and its groups of facts.
import { dotted, type Facts, some } from '@/app/controls/card/facts'
import { nameIn } from '@/app/controls/form/choices'
import { money, toFen } from '@/contract/money'
import {
  ARRIVES,
  INVOICE_TYPES,
  PURCHASE_PAY,
  PURCHASE_STATE,
  PURCHASE_TAGS,
  PURCHASE_TYPES,
  type PurchaseDetail,
  type PurchaseListLine,
  returnsOf,
} from '@/contract/purchasing'
import { CASH_WAY } from '@/contract/sales-orders'
import type { State } from '@/contract/states'

export type DetailsKind = 'current' | 'classic' | 'review' | 'payment' | 'arrival' | 'returned'

interface Details {
  title: string
  /** over the goods */
  heading: string
  remark?: (line: PurchaseListLine) => string
  groups: (order: PurchaseDetail) => Record<string, Facts>
}

/** How the total comes about, where it is more than the goods. */
const parts = (order: PurchaseDetail): Facts => ({
  商品金额: order.goods_amount !== order.totalAmount && money(order.goods_amount),
  税额: some(order.tax) && `${money(order.tax)}（${order.tax_rate}%）`,
  运费: some(order.shipping_fee),
})

/** How it is paid; one that was owed and has been settled since says so. */
const paymentOf = ({ pay_type, state, arrears_price, suppliers_pay_name }: PurchaseDetail) =>
  pay_type === PURCHASE_PAY.owed && state === PURCHASE_STATE.arrived && !toFen(arrears_price) ? '已结清' : suppliers_pay_name

const costs = (order: PurchaseDetail): Facts => ({ ...parts(order), 小计: money(order.totalAmount), 支付方式: paymentOf(order) })

/** An order is done once its goods are in, but finance may still have to check their arrival. */
export const arrivalTag = ({ state, arrival_status }: PurchaseDetail): State | undefined =>
  state === PURCHASE_STATE.arrived ? { name: arrival_status, tone: arrival_status === '待审核' ? 'wait' : 'good' } : PURCHASE_TAGS[state]

const note = (order: PurchaseDetail) => order.state !== PURCHASE_STATE.refused && order.purchase_note
const typeOf = (order: PurchaseDetail) => nameIn(PURCHASE_TYPES, order.order_type)
const supplier = ({ users }: PurchaseDetail) => ({ 供货商: users?.suppliers_name, 联系人: users?.suppliers_name, 联系电话: users?.phone })
const warehouse = (line: PurchaseListLine) => `仓库 ${line.warehouse_name}`

/** The older pages take whoever wrote an order for its buyer. */
const older: Details = {
  title: '采购单详情',
  heading: '采购信息',
  groups: (order) => ({
    结算: costs(order),
    订单信息: {
      订单备注: note(order),
      采购员: order.salesman,
      创建日期: order.add_time,
      审核状态: order.status,
      重置申请: order.reset_answer,
    },
  }),
}

export const DETAILS: Record<DetailsKind, Details> = {
  current: {
    ...older,
    remark: (line) => dotted(warehouse(line), line.quality_control && `质检号 ${line.quality_control}`, returnsOf(line), line.note),
    groups: (order) => ({
      结算: {
        ...costs(order),
        汇票号: order.pay_way === CASH_WAY.draft && order.pay_account,
        付款截止: order.pay_period,
        发票类型: nameIn(INVOICE_TYPES, order.invoice_type),
      },
      订单信息: {
        订单备注: note(order),
        采购员: order.buyer,
        开单员: order.salesman,
        创建日期: order.add_time,
        订单类型: typeOf(order),
        审核状态: dotted(order.status, order.audit_user),
        审核备注: order.state !== PURCHASE_STATE.refused && order.more,
        重置申请: order.reset_answer,
        入库: dotted(order.arrival_user, order.arrival_time),
        配送方式: order.shipping_name,
        批号: order.lot_number,
        合同: order.contract_sn.replaceAll(',', '、'),
        单据抬头: order.print_title,
        单据备注: order.bill_marke,
      },
    }),
  },
  classic: { ...older, remark: warehouse },
  // Finance has to know when passing an order also books it.
  review: {
    ...older,
    groups: (order) => ({
      ...older.groups(order),
      结算: { ...costs(order), 订单类型: order.order_type !== ARRIVES.later && typeOf(order) },
    }),
  },
  payment: older,
  returned: {
    ...older,
    title: '退货的采购单',
    remark: returnsOf,
    groups: (order) => ({
      结算: costs(order),
      订单信息: { 审核状态: order.status, 开单日期: order.add_time, 下单人: order.salesman, 订单备注: order.purchase_note },
      供货商信息: supplier(order),
    }),
  },
  arrival: {
    title: '采购入库单',
    heading: '采购入库单审核信息',
    remark: (line) => dotted(warehouse(line), line.zekou_price === '100' && '折扣 100%', returnsOf(line)),
    groups: (order) => ({
      结算: { ...parts(order), 订单总额: money(order.totalAmount), 付款方式: paymentOf(order) },
      供货商信息: supplier(order),
      订单信息: { 备注: order.purchase_note, 采购入库单申请人: order.salesman, 开单时间: order.add_time, 审核状态: order.arrival_status },
    }),
  },
}
