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
