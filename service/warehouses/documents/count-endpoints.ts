// Stock-taking. A count stands beside the stock that the keeper saw, and passing it books the difference that it found, not the
// counted figure: goods may have moved since.
import { DECISION } from '@/contract/books'
import { REFUSED, type ReplyEnvelope } from '@/contract/envelope'
import { farPrices } from '@/contract/far-prices'
import { isSameBatch, lacksBatch } from '@/contract/goods'
import { addNumbers, lineAmount, yuan } from '@/contract/money'
import { type StockSince, StockTakingLine, type StockTakingRecord } from '@/contract/warehouses'
import type { Bill } from '@/service/books/bills'
import { clock } from '@/service/core/clock'
import { days, done, endpoint, found, rows, writing, type WritingCall } from '@/service/core/endpoints'
import { day, type Field, id, refuse, text } from '@/service/core/fields'
import { nextNumber } from '@/service/core/numbers'
import { paging } from '@/service/core/paging'
import { revisionOf } from '@/service/core/revisions'
import type { Records } from '@/service/core/store'
import { batchWith, heldOfBatch, leftOfBatch, leftUnbatched, unnamedIn } from '../../books/batches'
import { awaitedIn, batchNumbered, calledIn, moveStock, putInBatch, worthOf } from '../../books/stock'
import { GoodsItems, purchasePrice, Variants } from '../../books/tables/goods'
import { GoodsLots, type StockMovement, StockMovements, StockRows, type StoredStock } from '../../books/tables/stock'
import { usualPrices } from '../../books/usual-prices'
import { namesOf, ofGoods } from '../names'
import { auditFilter, decision, eachLine, figureOf, goodsList, stockRowNamed, WRITER_OR_REVIEWER } from './lines'
import { type Count, Counts, surplusOf } from './tables'
import { findUnbatched, unbatchedStill, unnamedFor } from './unbatched'

type Sent = Record<(typeof StockTakingLine)[number], string>
const countedGoods = goodsList(StockTakingLine, 'stock_id')
/** A line may end after its price. An app that was opened before an upgrade may lack `on_books`: it counts all batches, whichever it names. */
const countLines: Field<Sent[]> = (value, name) => {
  const whole = (line: string) => line + '_'.repeat(Math.max(0, StockTakingLine.length - line.split('_').length))
  const lines = countedGoods(typeof value === 'string' ? value.split(',').map(whole).join() : value, name)
  return lines.map((line) => (line.on_books ? line : { ...line, lot_number: '' }))
}

/** What the books say of the goods that were counted: of the batch that the keeper names, else of all that lies there. */
const onBooks = (records: Records, row: StoredStock, lot_number: string) =>
  lot_number ? { goods_number: leftOfBatch(records, row, lot_number), reviewed_number: heldOfBatch(records, row, lot_number) } : row

/** From when to when goods moved after a movement that the keeper knew of. */
function movedAfter(records: Records, { id: stock_id }: StoredStock, known: number, lot_number: string) {
  const ofBatch = ({ batches }: StockMovement) =>
    batches.some(({ lot_id }) => isSameBatch(records.get(GoodsLots, lot_id)?.goods_lot_number ?? '', lot_number))
  const moves = records.find(StockMovements, { where: { stock_id, id: { above: known } }, order: ['id'] })
  const times = moves.filter((move) => move.quantity && (!lot_number || ofBatch(move))).map(({ add_time }) => add_time.slice(5, 16))
  return [...new Set([times[0], times.at(-1)])].filter(Boolean).join('到')
}

type CountedLine = Sent & { row: StoredStock }

/**
 * Only the keeper knows whether he counted before the goods moved or after, so he looks at these lines once more; and at goods that he
 * misses, or has too many of, while a document waits that may have taken them off the shelf, or put them there.
 */
function changedSince(records: Records, lines: CountedLine[]): ReplyEnvelope<StockSince[]> | undefined {
  const changed = lines.flatMap(({ row, quantity, lot_number, ...seen }, at) => {
    const { id, moved = 0 } = row
    const { goods_number, reviewed_number } = onBooks(records, row, lot_number)
    const unbatched = leftUnbatched(records, row, unnamedIn(records, row, lot_number))
    const moved_at = Number(seen.moved) ? movedAfter(records, row, Number(seen.moved), lot_number) : ''
    const hasMoved =
      // Of a batch, too, as many may have left as came back, and the keeper has counted in between.
      (!!seen.moved && Number(seen.moved) !== moved && (!lot_number || !!moved_at)) ||
      (!!seen.on_books && Number(seen.on_books) !== goods_number) ||
      // Whoever finds more of a batch has counted goods without one.
      (!!lot_number && !!seen.unbatched && Number(quantity) > goods_number && Number(seen.unbatched) !== unbatched)
    const isHeld = !!seen.held && Number(seen.held) < reviewed_number && Number(quantity) < goods_number
    // A return that finance has not passed may lie on the shelf for days. Whoever misses goods has not counted what is only ordered.
    const misses = Number(quantity) < goods_number
    const waiting = seen.moved && Number(quantity) !== goods_number ? awaitedIn(records, row.wid, row.goods_attr, misses) : []
    const isAwaited = waiting.some((document) => !seen.awaited.split('、').includes(document))
    const whole = { goods_number: row.goods_number, reviewed_number: row.reviewed_number }
    if (!hasMoved && !isHeld && !isAwaited) return []
    const since = { at, id, goods_number, reviewed_number, moved, moved_at, awaited: waiting.join('、'), unbatched, whole }
    return { name: `“${[calledIn(records, row), lot_number].filter(Boolean).join(' ')}”`, isAwaited, since }
  })
  if (!changed[0]) return
  const told = (isAwaited: boolean, what: string) => {
    const names = changed.filter((line) => line.isAwaited === isAwaited).map(({ name }) => name)
    return names.length ? names.join('、') + what : []
  }
  const why = [told(false, '的库存刚刚有变动'), told(true, '有单据还没入库')].flat().join('，')
  return { status: REFUSED, msg: `${why}，请核对盘点数量后再提交`, data: changed.map(({ since }) => since) }
}

/** A batch is counted once, and so is a stock row as a whole: what two counts find of the same goods would be booked twice. */
const overlaps = (one = '', other = '') => !one || !other || isSameBatch(one, other)

/** Missing goods of a batch are written off from it, so it must hold as many. */
function compareBatch(records: Records, count: Count) {
  const { stock_id, lot_number, stock_number, goods_number } = count
  if (!lot_number) return
  const row = records.need(StockRows, stock_id)
  if (stock_number < goods_number) batchWith(records, row, lot_number, addNumbers(goods_number, -stock_number))
  findUnbatched(records, row, count)
}

/** The price as the form fills it in: whoever leaves it says nothing of what the goods are worth. */
const untouched = (records: Records, { gid, goods_attr }: StoredStock) =>
  yuan(purchasePrice(records.need(GoodsItems, gid), records.get(Variants, goods_attr)))

/** What the difference is worth: missing goods leave at the row's average, and so do more enter unless they were given a price. */
function worthOfSurplus(records: Records, count: Count) {
  const surplus = surplusOf(count)
  if (count.value !== undefined) return count.value
  if (surplus > 0 && count.price) return lineAmount(surplus, count.price)
  const row = records.get(StockRows, count.stock_id)
  return row ? worthOf(records, row, surplus) : 0
}

/** Whether goods came or went since the count was entered. One of an earlier version knows only how many there were. */
function hasMoved(records: Records, { stock_id, moved, goods_number, lot_number }: Count) {
  const row = records.get(StockRows, stock_id)
  return row?.moved !== moved || (!lot_number && row?.goods_number !== goods_number)
}

function countRows(records: Records, counts: Count[]): StockTakingRecord[] {
  const { goods, warehouse } = namesOf(records, counts)
  return counts.map((count) => {
    const { id, order_sn, wid, goods_number, stock_number, note, user_name, add_time, audit_time } = count
    const { goods_name, goods_thumb, goods_attr_name, unit } = goods(count)
    const difference = surplusOf(count)
    const value = worthOfSurplus(records, count)
    const price = yuan(difference ? value / difference : lineAmount(1, count.price))
    return {
      id,
      order_sn,
      goods_name,
      goods_thumb,
      goods_attr_name,
      unit,
      wid,
      w_name: warehouse(wid),
      goods_number,
      stock_number,
      difference,
      reviewed_number: count.reviewed_number ?? 0,
      lot_number: count.lot_number ?? '',
      unbatched: count.unbatched ?? 0,
      price,
      difference_price: yuan(value),
      far_prices: difference > 0 && count.price ? farPrices([{ goods_name, unit, price, ...usualPrices(records, count, 1) }]) : '',
      note,
      user_name,
      add_time,
      audit_status: count.status,
      audit_time,
      revision: revisionOf(Counts, count),
    }
  })
}

function numbered({ records, about }: WritingCall, order_sn: string): Count {
  about(order_sn)
  return records.first(Counts, { order_sn }) ?? refuse('没有找到盘点记录')
}

export default {
  '/api/warehouse/stock_list': endpoint(
    'stock.read',
    {
      page: paging(),
      wid: id(),
      audit_status: auditFilter,
      goods_attr_name: text(),
      goods_name: text(),
      start_time: day('开始时间'),
      end_time: day('结束时间'),
    },
    ({ page, wid, audit_status: status, goods_attr_name, goods_name, start_time, end_time }, { records }) => {
      const where = { status, wid: wid || undefined, ...ofGoods(goods_name, goods_attr_name), add_time: days(start_time, end_time) }
      return rows(countRows(records, records.find(Counts, { where, ...page })))
    },
  ),

  '/api/warehouse/stock_info': endpoint('stock.read', { id: id() }, (sent, { records }) => {
    const count = records.need(Counts, sent.id)
    const row = countRows(records, [count])[0]!
    const shelf = records.get(StockRows, count.stock_id)
    const stock_now = shelf ? onBooks(records, shelf, row.lot_number).goods_number : 0
    return found({ ...row, stock_now, has_moved: hasMoved(records, count), check_number: row.stock_number, check_remark: row.note })
  }),

  '/api/warehouse/add_stock': writing('stock.write', '新增盘点', { goods_list: countLines }, (sent, call) => {
    const { records } = call
    const lines: CountedLine[] = []
    eachLine(sent.goods_list, (line) => {
      const row = stockRowNamed(records, line.stock_id)
      if (lines.some((other) => other.row.id === row.id && overlaps(other.lot_number, line.lot_number)))
        refuse('这次盘点里已有同样的商品，请合并成一行，或各自选择批次号')
      const waiting = records
        .find(Counts, { where: { stock_id: row.id, status: DECISION.waits } })
        .find((count) => overlaps(count.lot_number, line.lot_number) || (count.unbatched && lacksBatch(line.lot_number)))
      if (waiting && !overlaps(waiting.lot_number, line.lot_number))
        refuse(`${waiting.order_sn}把没有批次号的商品算作${waiting.lot_number}的。请移除这一行，等那条记录审核后再盘点`)
      if (waiting) refuse(`已有未审核的盘点${waiting.order_sn}。请移除这一行，到“库存盘点”里修改那条记录`)
      lines.push({ ...line, row })
    })
    const changed = changedSince(records, lines)
    if (changed) return changed
    const counts = eachLine(lines, ({ row, note, lot_number, ...line }) => {
      const { id: stock_id, wid, gid, goods_attr, moved } = row
      const { goods_number, reviewed_number } = onBooks(records, row, lot_number)
      return records.add(Counts, {
        order_sn: nextNumber(records, 'PD'),
        status: DECISION.waits,
        stock_id,
        wid,
        gid,
        goods_attr,
        goods_number,
        reviewed_number,
        moved,
        lot_number,
        stock_number: figureOf(line.quantity, '盘点数量'),
        price: !line.price || Number(line.price) === Number(untouched(records, row)) ? 0 : figureOf(line.price, '单价'),
        note,
        user_name: call.account.user_name,
        add_time: clock.now(),
        audit_time: '',
      })
    })
    eachLine(counts, (count) => compareBatch(records, count))
    const numbers = counts.map(({ order_sn }) => order_sn)
    call.about(numbers.length > 1 ? `${numbers[0]} ~ ${numbers.at(-1)}` : numbers[0]!)
    return done('已提交，审核通过后调整库存', 0, [] as StockSince[])
  }),

  '/api/warehouse/edit_stock': writing(
    WRITER_OR_REVIEWER,
    '修改盘点记录',
    { id: id(), check_number: text('盘点的库存'), check_remark: text('盘点备注') },
    (sent, { records, about }) => {
      const count = records.need(Counts, sent.id)
      if (count.status !== DECISION.waits) refuse('该盘点记录已经审核过，不能修改')
      const stock_number = figureOf(sent.check_number, '盘点的库存')
      // Nobody can say whether another figure was counted before the goods moved or after.
      if (stock_number !== count.stock_number && hasMoved(records, count))
        refuse('盘点后该商品有进出，不能改数量，请删除这条记录后重新盘点')
      // A new count asks whether these are the goods that he adds.
      const adds = stock_number > Math.max(count.stock_number, count.goods_number)
      const awaited = adds && awaitedIn(records, count.wid, count.goods_attr).join('、')
      if (awaited) refuse(`${awaited}还没入库，它的商品不要计入。确实多出来的，请删除这条记录后重新盘点`)
      const edited = records.edit(Counts, sent.id, { stock_number, note: sent.check_remark })!
      if (stock_number !== count.stock_number) compareBatch(records, edited)
      about(count.order_sn)
      return done('修改成功', 0)
    },
  ),

  '/api/warehouse/examine_stock': writing(
    'stock.review',
    ({ audit_status }) => (audit_status === '1' ? '审核盘点' : '拒绝盘点'),
    { order_sn: text(), audit_status: decision },
    ({ order_sn, audit_status }, call) => {
      const count = numbered(call, order_sn)
      if (count.status !== DECISION.waits) refuse('该盘点记录已经审核过')
      const passes = audit_status === '1'
      const { stock_id, lot_number = '' } = count
      const row = call.records.need(StockRows, stock_id)
      const quantity = surplusOf(count)
      if (passes && onBooks(call.records, row, lot_number).goods_number < -quantity)
        refuse('盘点后该商品又有出库，剩下的比盘亏的少，请拒绝这条记录后重新盘点')
      if (passes) putInBatch(call.records, row, lot_number, unbatchedStill(call.records, count), unnamedFor(call.records, row, count))
      const bill: Bill = { kind: 'count', id: count.id, sn: order_sn }
      const worth = worthOfSurplus(call.records, count)
      const found = () => ({
        value: worth,
        of: count.price ? undefined : [],
        lot_id: lot_number ? batchNumbered(call.records, count, lot_number) : 0,
      })
      const move = { stock_id, quantity, ...(quantity > 0 ? found() : { lot_number }) }
      const value = passes && quantity ? moveStock(call, bill, move).value : worth
      call.records.change(Counts, count.id, { value, status: passes ? DECISION.passed : DECISION.refused, audit_time: clock.now() })
      return done(passes ? '已通过' : '已拒绝', 0)
    },
  ),

  '/api/warehouse/del_stock': writing(WRITER_OR_REVIEWER, '删除盘点记录', { order_sn: text() }, ({ order_sn }, call) => {
    const { id, status } = numbered(call, order_sn)
    if (status === DECISION.passed) refuse('已通过的盘点记录不能删除')
    call.records.remove(Counts, id)
    return done('删除成功', 0)
  }),
}
