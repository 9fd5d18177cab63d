// Documents that customers pay for with receipt forms. An area with such documents says in a file `settled-documents.ts`
// how its kinds are listed, held by a form and settled; it exports them by default.
import type { OpenDocument, SettledType } from '@/contract/sales-orders'
import { collected } from '../core/collected'
import type { Booker } from '../core/endpoints'
import { refuse } from '../core/fields'

export interface SettledDocument {
  customer_id: number
  order_sn: string
  /** fen: the whole of it, what was settled, what came back */
  order_amount: number
  settled: number
  returned: number
  /** fen left to settle; below 0 where the company owes */
  open: number
  /** the receipt form that waits for review with this document on it, 0 for none */
  receipt_id: number
}

export interface SettledKind {
  type: SettledType
  /**
   * What the customer has open, the oldest first. Orders and return bills are told apart by their ids too: bills start from a
   * `firstId` of their own.
   */
  open(call: Booker, customer_id: number): OpenDocument[]
  find(call: Booker, id: number): SettledDocument | undefined
  hold(call: Booker, id: number, receipt_id: number): void
  /** books a settled amount on the document; a negative one takes it back */
  settle(call: Booker, id: number, amount: number): void
}

const kinds = () => collected<SettledKind>('settled-documents.ts')

export const settledKind = (type: SettledType): SettledKind => kinds().find((kind) => kind.type === type) ?? refuse('不能结算这种单据')

export const openDocuments = (call: Booker, customer_id: number, types: readonly SettledType[] = []): OpenDocument[] =>
  kinds()
    .filter(({ type }) => !types.length || types.includes(type))
    .flatMap((kind) => kind.open(call, customer_id))
