import { scan } from '@/app/controls/scanner/scan'
import { choose, toast } from '@/app/platform/dialogs'
import { askService } from '@/app/shell/request'
import { rowsOf } from '@/contract/envelope'
import type { StockRow } from '@/contract/goods'

/** Reads a code and finds its goods in stock; where several rows bear it, the user chooses. */
export async function scanStock(wid?: string | number, customerid?: string | number): Promise<StockRow | undefined> {
  const goods_sn = await scan('camera')
  if (!goods_sn) return
  const found = rowsOf(await askService('/api/order/search_swg_goods', { goods_sn, select_wid: wid, customerid, page: 1 }))
  if (!found.length) toast(`没有找到商品 ${goods_sn}`)
  if (found.length < 2) return found[0]
  return found[await choose(found.map((row) => `${row.goods_name} ${row.attr_value} ${wid ? '' : row.w_name}`.trim()))]
}
