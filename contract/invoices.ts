// Invoices issued for sales and repair orders and received for purchase orders. They book nothing.
import { lineAmount, sumOf, toFen } from './money'

/** The request key `type` of the list. */
export const INVOICE_SIDE = { issued: 1, received: 2 } as const
export type InvoiceSide = (typeof INVOICE_SIDE)[keyof typeof INVOICE_SIDE]

/** An invoice's own `type`, and the same as the `inv_type` of an order. */
export const INVOICE_KINDS = [
  { value: '1', name: '普票', inv_type: 'normal_invoice' },
  { value: '2', name: '专票', inv_type: 'vat_invoice' },
] as const

/** Orders hold the kind as its code or as its name. */
export const invoiceKind = (named: string | number) => INVOICE_KINDS.find((kind) => Object.values<string>(kind).includes(String(named)))

/** How far an order has its invoices. */
export const INVOICED = { no: 0, wholly: 1, partly: 2, beyond: 3 } as const

export interface InvoiceEntry {
  invoice_id: number
  /** the sales or purchase order, and its customer or supplier as of that day */
  order_id: number
  /** in its place, where a repair is invoiced */
  repair_id?: number
  order_sn: string
  party_name: string
  add_time: string
  invoice_sn: string
  /** copies, and lists that go with it */
  attached_nb: number
  attached_nbs: number
  order_amount: string
  type: string
  tax_rate: string
  remark: string
  /** who signed for it, and when */
  signed: string
  signer_information: string
  signed_time: string
  bill_tile_marke: string
  bill_marke: string
  /** by how much the invoices are more than the order, since goods came back or it became smaller; empty for none */
  beyond?: string
}

export interface InvoicedLine {
  goods_name: string
  goods_thumb: string
  goods_attr: string
  shop_price: string
  goods_number: number
}

/** A sales order that wants an invoice or has one. */
export interface InvoiceOrder {
  order_id: number
  order_sn: string
  user_id: number
  users: { user_name: string }
  pay_name: string
  order_amount: string
  shipping_fee: string
  order_status: number
  /** 1 once it has left */
  shipping_status: 0 | 1
  inv_status: (typeof INVOICED)[keyof typeof INVOICED]
  inv_type: string
  beyond: string
  status_desc: string
  /** how many lines it has: of a very long order, lists have only the first */
  goods_count: number
  goods_info: InvoicedLine[]
  total_num: number
}

/** What is to be printed on an order's invoice, with the captions. */
export const INVOICE_DETAILS = {
  invoice_type: '发票类型',
  invoice: '发票抬头',
  taxpayer_identification_number: '纳税人识别号',
  registered_address: '注册地址',
  registration_call: '注册电话',
  bank_account: '开户银行',
  Bank_account: '银行账号',
} as const
export type InvoiceDetails = Record<keyof typeof INVOICE_DETAILS | 'delivery_status', string>
export const DELIVERY_METHODS = ['门面自提', '普通货运', '普通快递']

/** A line of the order as the invoice shall state it. */
export interface PrintedLine {
  id: number
  unit_price: string
  piece_number: string
}

/** In fen. What cannot be read counts 0. */
export const printedTotal = (lines: readonly PrintedLine[], freight: string) =>
  sumOf(lines, ({ piece_number, unit_price }) => lineAmount(piece_number, unit_price)) + toFen(freight)
