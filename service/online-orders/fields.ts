import { id, price, text } from '../core/fields'

/** Delivery notes lead to their orders, so whoever reads those may read these. */
export const READERS = ['online.read', 'delivery.read'] as const

export const DISPATCH_FIELDS = {
  shipping_id: id('配送点'),
  note: text('备注'),
  invoice_no: text('快递单号', { max: 100 }),
  self_shipping_fee: price('自付运费'),
  shipping_img: text('发货照片'),
}
