// @vitest-environment node
// People write, decide, ship, take back, pay and undo every kind of document in no order at all, tap twice, and often type figures
// that make no sense. Whatever was accepted, the books must say the same as the documents. `SEEDS=30` tries more such months.
import { expect, test } from 'vitest'
import { clock } from '@/service/core/clock'
import { Refusal } from '@/service/core/fields'
import { asStored } from '@/service/sales-returns/fixture'
import { StockDocuments, StockLines } from '@/service/warehouses/documents/tables'
import { balancesOf, faultsInBooks } from '../../books/check/check-books'
import { buying } from './buying'
import { type Firm, openFirm } from './firm'
import { keeping } from './keeping'
import { paying } from './paying'
import { checkReadings } from './readings'
import { removing } from './removing'
import { selling } from './selling'

/**
 * `FROM` shifts the seeds, so `FROM=10 SEEDS=2` runs 11 and 12; where `SEEDS` is unset or no
 * number, three are run.
 */
const SEEDS = Array.from({ length: Number(process.env.SEEDS) || 3 }, (_, at) => at + 1 + (Number(process.env.FROM) || 0))
const STEPS = 2500
/** A step takes a quarter of an hour, so the month turns on the way. */
const [START, PACE] = [new Date(2026, 0, 18).getTime(), 15 * 60_000]

type Request = [path: string, fields: object]
type Sent = Record<string, unknown>

/** What takes a step back, where it is one that can be taken back. */
const UNDOS: Record<string, (sent: Sent, firm: Firm) => Request[]> = {
  'order/confirm_back': ({ id }) => [
    ['order/offline_order_apply', { id }],
    ['finance/confirm_back_apply', { id, audit_status: '0' }],
  ],
  'beginning/beginning_sale_audit': ({ id }, { records }) => [
    ['beginning/beginning_order_apply', { order_id: id }],
    ['finance/confirm_beginning_apply', { id, audit_status: '1' }],
    ['beginning/beginning_sale_add', asStored(records, Number(id))],
  ],
  'order/cash_form_audit': ({ id }) => [['order/rollback_cash_form', { id }]],
  'finance/pay_form_audit': ({ id }) => [['finance/rollback_pay_form', { id }]],
  'supplier_purchase/instorage': ({ id }) => [['finance/instorage_audit', { id, status: '-1' }]],
  'repair/in_storage_audit': ({ order_sn }) => [['repair/del_repair_instorage', { order_sn }]],
  'warehouse/picking_add': (_, { records }) => {
    // The request holds no id of the document it made, so this leans on `first` giving the newest
    // one. It may have two lines, and both must go back for the balances to match.
    const lines = records.find(StockLines, { where: { document_id: records.first(StockDocuments)!.id } })
    return [['warehouse/picking_back', { id: lines.map(({ id }) => id) }]]
  },
  'warehouse/allot_add': (_, { records }) => {
    // The order matters: the transfer is passed, rolled back and only then deleted. Two of the
    // requests want line ids, the rollback wants the number of the document.
    const { id: document_id, order_sn } = records.first(StockDocuments)!
    const id = records.find(StockLines, { where: { document_id } }).map((line) => line.id)
    return [
      ['warehouse/allot_audit', { id }],
      ['warehouse/allot_rollback', { order_sn }],
      ['warehouse/allot_del', { id }],
    ]
  },
}

/**
 * Kept outside the runs so that it adds up over the seeds for the last test. A step that was tried
 * but refused stands here with 0.
 */
const succeeded = new Map<string, number>()

test.each(SEEDS)('whatever people do, the books agree with the documents (seed %i)', (seed) => {
  const firm = clock.at(START, () => openFirm(seed))
  const { service, records, app_token, pick } = firm
  const steps = { ...selling(firm), ...buying(firm), ...keeping(firm), ...paying(firm), ...removing(firm) }
  // Each seed has its own favourite steps.
  const names = Object.keys(steps).flatMap((name) => Array<string>(pick(1, 1, 2, 5)).fill(name))
  // Only accepted requests are told; a failure shows the last twelve of them and what was being
  // checked.
  const story: string[] = []
  let saves = 0
  const told = (what: string) => [...story.slice(-12), what].join('\n')

  // Sends one request straight to the service and says whether it was accepted. A negative status
  // is an ordinary refusal, but a reply with a `statusCode` fails the test.
  function ask(path: string, fields: object, key?: string) {
    const reply = service.handle(`/api/${path}`, { app_token, ...fields }, { key })
    if (reply.status >= 0) story.push(`${path} ${JSON.stringify(fields)}`)
    expect(reply, `${path} ${JSON.stringify(fields)}`).not.toHaveProperty('statusCode')
    return reply.status >= 0
  }

  // Tries one step and gives something truthy where it was accepted. A name with a slash only
  // yields fields to send; any other does its work itself, and gets no repeat or undo.
  function take(name: string) {
    if (!name.includes('/'))
      try {
        // The refusal has to leave the transaction before it is caught, else the requests already
        // done in this step would stay.
        service.store.transaction(steps[name]!)
        return story.push(name)
      } catch (error) {
        if (error instanceof Refusal) return false
        throw error
      }
    // The fields are rolled once and kept: a repeat must send the very same ones, and an undo
    // reads its ids from them.
    const fields = steps[name]!() as Sent
    // The app gives each save a key; other callers may do without.
    const key = ++saves % 4 ? String(saves) : undefined
    const sequel = pick('none', 'none', 'repeat', 'undo')
    // Balances are read ahead only where a sequel may need them, so about half of the refusals are
    // compared too.
    const before = sequel === 'none' ? undefined : balancesOf(records)
    if (!ask(name, fields, key)) {
      if (before) expect(balancesOf(records), told(`${name} was refused`)).toEqual(before)
      return false
    }
    if (sequel === 'repeat') {
      const after = balancesOf(records)
      // The second answer does not matter, with the same key or without one: it may be accepted or
      // refused, as long as no balance moves.
      ask(name, fields, key)
      expect(balancesOf(records), told('the last request came twice')).toEqual(after)
    }
    // `every` stops at the first refused request, and then nothing is compared, since the step is
    // not wholly undone. Steps without an entry in `UNDOS` end here as well.
    if (sequel === 'undo' && UNDOS[name]?.(fields, firm).every((request) => ask(...request)))
      expect(balancesOf(records), told('the last step was undone')).toEqual(before)
    return true
  }

  // 2500 quarters of an hour are just over 26 days, so a run goes from 18 January to 13 February.
  for (let step = 1; step <= STEPS; step++)
    clock.at(START + step * PACE, () => {
      const name = pick(...names)
      succeeded.set(name, (succeeded.get(name) ?? 0) + (take(name) ? 1 : 0))
      // The whole books are checked 20 times in a run, the readings twice, after steps 1250 and
      // 2500.
      if (step % 125 === 0) expect(faultsInBooks(service), told(`after step ${step}`)).toEqual([])
      if (step % 1250 === 0) checkReadings(firm)
    })
  service.close()
})

// Has to stand after the runs, which fill the counts. A step that is refused every time would
// prove nothing, so its name is listed here.
test('every kind of step has succeeded', () => {
  expect([...succeeded].filter(([, times]) => !times)).toEqual([])
})
