// Whoever enters goods is asked first whether these are the ones that another document is yet to bring in.
import { awaitedIn } from '../books/stock'
import { GoodsItems } from '../books/tables/goods'
import { askFirst } from '../core/fields'
import type { Records } from '../core/store'

/** In a message about several goods. */
const goodsCalled = ([first, ...others]: string[]) => `“${first}”${others.length ? `等${others.length + 1}种商品` : ''}`

/**
 * What was bought or comes back has a document of its own, and would enter twice. `seen` is what the keeper was asked about; without it he is
 * not asked.
 */
export function askOfAwaited(records: Records, lines: { wid: number; gid: number; goods_attr: number }[], seen?: string) {
  if (seen === undefined) return
  const goods = new Map<string, Set<string>>()
  for (const { wid, gid, goods_attr } of lines) {
    const documents = awaitedIn(records, wid, goods_attr).join('、')
    if (documents) goods.set(documents, (goods.get(documents) ?? new Set()).add(records.need(GoodsItems, gid).goods_name))
  }
  const told = [...goods].map(([documents, names]) => `${goodsCalled([...names])}有${documents}还没入库`)
  const awaited = told.join('；')
  if (!awaited || awaited === seen) return
  askFirst(`${awaited}。如果就是这批货，请不要再开入库单，否则会入库两次。仍要提交吗？`, { awaited })
}
