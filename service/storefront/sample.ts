/*
 * Adds sample texts to print on documents, one row for each text, in the order of their kinds.
 */
import type { Sample } from '../core/sample'
import { BillTexts } from './tables'

const TEXTS: Record<number, string[]> = {
  1: ['送货上门，请当面点清', '月结客户，请核对签字'],
  2: ['请按约定日期送货'],
  3: ['如有质量问题，请在 3 日内联系我们', '退货请保持包装完好'],
  4: ['永顺食品批发销售单', '永顺食品批发送货单'],
  5: ['增值税普通发票'],
  6: ['开票后不退不换'],
  7: ['仓库调拨单'],
  8: ['销售退货单'],
}

export function make({ records }: Sample) {
  // Object keys come back as text, so the kind is made a number again.
  for (const [bill_type_id, texts] of Object.entries(TEXTS))
    for (const marke of texts) records.add(BillTexts, { bill_type_id: Number(bill_type_id), marke })
}
