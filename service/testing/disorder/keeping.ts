// The documents of the warehouses.
import { DECISION } from '@/contract/books'
import { addNumbers } from '@/contract/money'
import { type ReplyEnvelope, rowsOf } from '@/contract/envelope'
import type { StockSince } from '@/contract/warehouses'
import { StockRows } from '@/service/books/tables/stock'
import { refuse } from '@/service/core/fields'
import { StockIns } from '@/service/repairs/tables'
import { Counts, StockDocuments, type StockLine, StockLines, surplusOf } from '@/service/warehouses/documents/tables'
import type { Firm, Steps } from './firm'

/**
 * Most entries only roll the fields of a request, which the test then sends. The three steps of
 * counting share `form` and do their work themselves, so they refuse by throwing.
 */
export function keeping(firm: Firm): Steps {
  const { records, warehouses, rows, pick, some, lines, quantity, price, batchNumber } = firm
  // Kind and condition go into one test, which `some` now and then drops altogether. So a line of
  // another kind may come out, or an empty record whose `id` is undefined.
  const line = (of: StockLine['kind'], fits: (line: StockLine) => unknown = () => true) =>
    some(StockLines, (each) => each.kind === of && fits(each))
  const waits = ({ status }: { status: number }) => !status
  const stockIn = () => some(StockIns, ({ audit_status }) => !audit_status).order_sn
  const anyBatch = (row: Firm['rows'][number]) => pick('', '', batchNumber(row))
  // Looks for a line that has no batch yet, was not taken back, and whose stock row has a numbered
  // batch to offer.
  function laterBatch(kind: StockLine['kind']) {
    // The line may be empty or lie on a row that was not there at the opening, hence the first row
    // as a stand-by. Each call draws anew, so the number sent may be another batch of that row
    // than the one tested.
    const numberFor = ({ stock_id }: Partial<StockLine>) => batchNumber(rows.find((row) => row.id === stock_id) ?? rows[0]!)
    const found = line(kind, (each) => !each.lot_number && !each.is_back && numberFor(each))
    return { id: found.id, log_list: `${numberFor(found)}_1` }
  }

  /** Somebody counts with a form that he had opened before; the others go on meanwhile. */
  let form: { id: number; moved: number; found?: number; lost: number } | undefined

  return {
    'a form for counting is opened'() {
      // `moved` is remembered as it stood at the opening; sent along later, it lets the service
      // see that goods have moved since.
      const { id, moved = 0 } = records.get(StockRows, pick(...rows).id) ?? refuse('仓库已经删除')
      // A new form replaces one still open. Without `found` it cannot be entered yet.
      form = { id, moved, lost: 0 }
    },
    'the shelf is counted'() {
      const row = records.get(StockRows, form?.id ?? 0) ?? refuse('没有盘点')
      // A negative loss is a surplus: -2 on a stock of 10 finds 12. The minimum keeps the shelf
      // from going below zero: with 0.5 in stock and a loss of 3, only 0.5 is lost and 0 found.
      form!.lost = Math.min(row.goods_number, pick(-2, 0, 1, 3))
      form!.found = addNumbers(row.goods_number, -form!.lost)
    },
    'the count is entered, and made anew where goods have moved since the form was opened'() {
      // This keeps the order: opened, counted, entered. Steps of other people may fall between any
      // two of them.
      const { id, moved, found = 0, lost } = form?.found === undefined ? refuse('没有盘点') : form
      // The figure found goes second and `moved` sixth in the text of the line.
      const enter = (...count: [found: number, moved: number]) => {
        const goods_list = [id, count[0], '', '', '', count[1], ''].join('_')
        return firm.service.handle('/api/warehouse/add_stock', { app_token: firm.app_token, goods_list }) as ReplyEnvelope<StockSince[]>
      }
      const first = enter(found, moved)
      // A row in the answer means that the count was not taken and tells the stock of now. Say 10
      // were in stock, 3 lost and 7 found, then 4 were sold: the stock is 6, so 3 is entered and 3
      // are still missing.
      const [now] = rowsOf(first)
      const reply = now ? enter(addNumbers(now.goods_number, -lost), now.moved) : first
      // Throws before the form is cleared, so a refused count can be entered again later.
      if (reply.status < 0) refuse(reply.msg)
      // Relies on `first` giving the count just made. The surplus is turned round because `lost`
      // is positive where goods are missing.
      const missing = -surplusOf(records.first(Counts)!)
      if (missing !== lost) throw new Error(`${lost} are missing on the shelf, the count says ${missing}`)
      form = undefined
    },
    'warehouse/add_stock': () => ({ goods_list: lines(() => [pick(...rows).id, pick(quantity(), 0, 20, 30.5), '', pick(price(), '')]) }),
    'warehouse/edit_stock': () => ({ id: some(Counts, waits).id, check_number: pick(quantity(), 25) }),
    'warehouse/examine_stock': () => ({ order_sn: some(Counts, waits).order_sn, audit_status: pick('1', '1', '-1') }),
    'warehouse/del_stock': () => ({ order_sn: some(Counts).order_sn }),

    'warehouse/direct_add': () => ({
      goods_list: lines(() => {
        // Warehouse, goods and variant come from one row, so they fit together and only the
        // figures may be senseless.
        const { wid, gid, goods_attr } = pick(...rows)
        return [wid, gid, goods_attr, quantity(), '', '', '', pick('个', '箱'), price(), pick('', 'P1')]
      }),
    }),
    'warehouse/direct_audit': () => ({ id: line('warehousing', waits).id, audit_status: pick('1', '1', '1', '-1') }),

    'warehouse/direct_price': () => ({ id: line('warehousing', ({ status }) => status === 1).id, price: price() }),

    'warehouse/turn': () => ({ id: pick(...rows).id, to_wid: pick(...warehouses), to_number: quantity() }),
    'warehouse/allot_add': () => ({
      goods_list: lines(() => {
        // The row is kept because the batch must be drawn from it. The target is free and may be
        // the warehouse the goods already lie in.
        const row = pick(...rows)
        return [row.id, '', quantity(), pick(...warehouses), anyBatch(row), '']
      }),
    }),
    'warehouse/allot_audit': () => ({ id: line('transfer', ({ status }) => status !== DECISION.passed).id }),
    'warehouse/allot_rollback': () => ({ order_sn: some(StockDocuments, ({ kind }) => kind === 'transfer').order_sn }),
    'warehouse/allot_del': () => ({ id: pick(0, line('transfer').id) }),
    'warehouse/allot_lot_add': () => laterBatch('transfer'),

    'warehouse/picking_add': () => ({
      picking_id: firm.clerk.user_id,
      goods_list: lines(() => {
        // Here the quantity comes second, while a transfer has it third.
        const row = pick(...rows)
        return [row.id, quantity(), '', anyBatch(row)]
      }),
    }),
    'warehouse/picking_back': () => ({ id: line('picking').id }),
    'warehouse/picking_del': () => ({ id: pick(0, line('picking').id) }),
    'warehouse/picking_lot_add': () => laterBatch('picking'),

    'repair/add_repair_instorage': () => {
      // The rows run by warehouse in order of id, so the last ones belong to the repair warehouse,
      // which was opened last.
      const { gid: goods_id, goods_attr, wid: w_id } = pick(...rows.slice(-3))
      const figures = { goods_number: quantity(), product_ratio: pick(1, 12), shop_price: 20, cost_price: pick(price(), '') }
      // Now and then the number of a waiting document is sent along, so that new goods meet one
      // that exists already.
      return { goods_list: [{ goods_id, goods_attr, w_id, ...figures }], audit_status: pick('0', '1'), order_sn: pick('', '', stockIn()) }
    },
    'repair/in_storage_audit': () => ({ order_sn: stockIn() }),
    'repair/del_repair_instorage': () => ({ order_sn: pick('', some(StockIns).order_sn) }),
  }
}
