// What the pages of orders, after-sale requests and complaints show alike.
import { dotted, type Facts, some } from '@/app/controls/card/facts'
import type { ShownGoods } from '@/app/controls/card/FoldedGoods.vue'
import { phoneFact } from '@/app/controls/permission/call-phone'
import { previewImg } from '@/app/controls/pictures/pictures'
import { plainNumber } from '@/contract/money'
import {
  COMPLAINT_DISMISSED,
  type Dispatch,
  inv_payee_type_list,
  invoice_type_list,
  ONLINE_STATE,
  ONLINE_TAGS,
  type OnlineOrder,
  type OnlineOrderGoodsLine,
  type OrderReview,
  type Receiver,
  type ShownInvoice,
} from '@/contract/online-orders'
import type { State, Tone } from '@/contract/states'

/** The service words the state: a refunded order is among the completed ones, but no success. */
export function orderState({ order_status, status_desc }: OnlineOrder): State {
  const { name, tone } = ONLINE_TAGS[order_status] ?? ONLINE_TAGS[ONLINE_STATE.unpaid]!
  return { name: status_desc || name, tone: order_status === ONLINE_STATE.done && status_desc !== name ? 'off' : tone }
}

const COMPLAINT_TONES: Record<string, Tone> = { 待处理: 'wait', 已处理: 'good', [COMPLAINT_DISMISSED]: 'bad' }
export const complaintState = (name?: string): State | undefined => (name ? { name, tone: COMPLAINT_TONES[name] } : undefined)

export const visibility = (status: unknown) => (Number(status) === 1 ? '显示' : '隐藏')

export const shownGoods = (line: OnlineOrderGoodsLine | OrderReview): ShownGoods => ({
  name: line.goods_name,
  picture: line.goods_thumb,
  line: dotted(line.goods_attr, 'w_name' in line && line.w_name),
  price: line.goods_price,
  quantity: line.goods_number,
  remark: 'back_number' in line && line.back_number ? `已退 ${plainNumber(line.back_number)}` : '',
})

export const deliveryFacts = (sent: Receiver & Dispatch): Facts => ({
  收货人: sent.consignee,
  电话: phoneFact(sent.mobile_phone),
  收货地址: sent.address,
  配送方式: sent.shipping_name,
  快递单号: sent.invoice_no,
  发货时间: sent.shipping_time,
  自付运费: some(sent.self_shipping_fee),
  发货备注: sent.note,
  发货照片: !!sent.shipping_img && { text: '查看', tap: () => previewImg(sent.shipping_img) },
})

const wordFor = (names: Record<string, string>, code: string) => names[code]

export const invoiceFacts = (invoice: ShownInvoice): Facts => ({
  发票类型: wordFor(invoice_type_list, invoice.inv_type),
  抬头类型: wordFor(inv_payee_type_list, invoice.inv_payee_type),
  发票抬头: invoice.inv_payee,
  纳税人识别号: invoice.vat_inv_taxpayer_id,
  收票人电话: phoneFact(invoice.inv_consignee_phone),
  收票地址: invoice.inv_region + invoice.inv_consignee_address,
})
