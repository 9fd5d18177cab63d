/** The texts that a company keeps ready to print on its documents, by the code of their place. */
export const BILL_TEXT_KINDS = {
  salesHead: '1',
  purchase: '2',
  salesFoot: '3',
  salesTitle: '4',
  invoiceHead: '5',
  invoiceFoot: '6',
  transferTitle: '7',
  salesReturnTitle: '8',
  transferFoot: '9',
} as const
export type BillTextKind = keyof typeof BILL_TEXT_KINDS

export const BILL_TEXT_NAMES: Record<string, string> = {
  [BILL_TEXT_KINDS.salesHead]: '销售开单头部',
  [BILL_TEXT_KINDS.purchase]: '采购开单',
  [BILL_TEXT_KINDS.salesFoot]: '销售开单底部',
  [BILL_TEXT_KINDS.salesTitle]: '销售开单抬头',
  [BILL_TEXT_KINDS.invoiceHead]: '发票眉头',
  [BILL_TEXT_KINDS.invoiceFoot]: '发票底部',
  [BILL_TEXT_KINDS.transferTitle]: '调拨抬头',
  [BILL_TEXT_KINDS.salesReturnTitle]: '销售退货开单抬头',
  [BILL_TEXT_KINDS.transferFoot]: '调拨底部',
}
