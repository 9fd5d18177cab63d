// A form is a record, its checks in order, and its save. `app/pickers/form.demo.vue` is one to start from.
import { inject, nextTick, reactive, ref } from 'vue'
import { type AfterSave, isStored, tellOutcome, useAfterSave } from '@/app/controls/form/after-save'
import { type Check, type Marks, type Summary, useChecks } from '@/app/controls/form/checks'
import { useSubmitGuard } from '@/app/controls/form/submit-guard'
import { modal } from '@/app/platform/dialogs'
import { PAGE, type Query, topPage } from '@/app/platform/page-stack'
import { isEditedSince, REFUSED, type ReplyEnvelope, type Reviewed } from '@/contract/envelope'
import { markBothChanged } from './both-changed'
import { merge, same } from './merge'
import { type RecordSettings, type RecordState, useArrival } from './record'

export interface FormSettings<F, T, D> extends RecordSettings<T> {
  /** A form that adds and changes: while adding, `key` and `ask` are left aside. */
  adding?: boolean
  /** the fields of a new record */
  blank: (query: Query) => F
  /** Fields take the value of the same name in the record, as the text or number that they are when blank. This gives the others. */
  from?: (record: NonNullable<T>) => Partial<NoInfer<F>>
  /** `['名称', form.name, '请输入名称']`; they run once the pictures have arrived */
  checks?: (form: F) => Check[]
  /** the message for all failed checks, in place of the first one's own */
  summary?: Summary
  /** a row is checked as soon as it is left */
  eager?: boolean
  /** Nothing in place of a reply leaves the form as it is: the user has turned back from a last question. */
  send: (form: F, opened: { id: string; record?: NonNullable<T>; query: Query }) => Promise<ReplyEnvelope<D> | undefined>
  /** which statuses mean stored, the message, and where the user goes then */
  after?: AfterSave | ((reply: ReplyEnvelope<D>) => AfterSave)
  /** runs as soon as the record is stored */
  saved?: (reply: ReplyEnvelope<D>) => unknown
}

/** What `FormPage` draws. */
export interface FormState {
  arrival: RecordState
  marks: Marks
  readonly locked: boolean
  /** counts the resets: fields that read their value only once are drawn anew */
  readonly drawing: number
  save(): Promise<void>
}

/** The fields of `blank` that the record has as well, with its values. */
export function sameNamed<F extends object>(blank: F, record: unknown): Partial<F> {
  const stored = Object(record) as Record<string, unknown>
  const taken = (empty: unknown, value: unknown) => {
    if (typeof empty === 'string') return String(value ?? '')
    if (typeof empty === 'number') return Number(value) || 0
    if (typeof empty === 'boolean') return !!Number(value)
    // a copy, so that a reset finds the record as it came
    return value && typeof value === 'object' ? (JSON.parse(JSON.stringify(value)) as unknown) : empty
  }
  const shared = Object.entries(blank).filter(([name]) => name in stored)
  return Object.fromEntries(shared.map(([name, empty]) => [name, taken(empty, stored[name])])) as Partial<F>
}

const copy = <T>(value: T): T => JSON.parse(JSON.stringify(value)) as T

/**
 * A page that adds or changes one record. Nothing is saved before the record has arrived, nor twice. What a colleague has changed
 * since then stays: the form takes it over, keeps what was typed, and is saved once that was looked at.
 *
 *   const { form, page } = useRecordForm({
 *     adding,
 *     key: 'id',
 *     ask: (id) => askService('/api/notice/car_info', { id }),
 *     blank: () => ({ name: '', seats: '' }),
 *     checks: ({ name }) => [['车名', name, '请输入车名']],
 *     send: (form, { id }) => askService('/api/notice/car_add_edit', { ...form, id }),
 *   })
 *
 *   <FormPage title="车辆" :page="page"><div class="card"><TextRow v-model="form.name" label="车名" required /></div></FormPage>
 */
export function useRecordForm<F extends object, T = never, D = unknown>(settings: FormSettings<F, T, D>) {
  const { adding, blank, from, checks, send, after = {}, saved } = settings
  const { page: arrival, record, id, query, load } = useArrival<T>(adding ? {} : settings, fill)
  const form = reactive(blank(query)) as F
  /** the fields as they came */
  let read = copy(form) as F
  /** what stood there when the record was read again */
  let typed = form
  const own = inject(PAGE, undefined)
  const marks = useChecks(() => checks?.(form) ?? [], settings)
  const drawing = ref(0)

  function fill(stored?: NonNullable<T>) {
    const empty = blank(query)
    typed = { ...form }
    Object.assign(form, empty, stored !== undefined && { ...sameNamed(empty, stored), ...from?.(stored) })
    read = copy(form) as F
    marks.clear()
  }

  /**
   * Reads the record again under what was typed. False when somebody should look at the form before it is sent: it says why.
   * What changes by itself, such as a balance, and what this person has changed elsewhere need no look.
   */
  async function catchUp(reason: 'edit' | 'decision' | 'stored'): Promise<boolean> {
    const [before, known] = [record.value, read]
    await load()
    if (record.value === before) return false
    const versions = { read: known, now: copy(read), typed }
    // What the page itself puts into the form for a record comes first.
    await nextTick()
    const unsure: unknown[] = []
    const mine = merge(versions, 'typed', (line) => unsure.push(line.goods_name ?? line.name))
    const theirs = merge(versions, 'now')
    const [was, is] = [before, record.value].map((each) => (each as Partial<Reviewed> | undefined)?.revision)
    const isKnown = (was && was === is) || (same(mine, versions.typed) && same(mine, theirs))
    if (reason === 'stored' || (reason === 'edit' && isKnown)) {
      Object.assign(form, mine)
      return true
    }
    if (own && own !== topPage()) return tellOutcome({ status: REFUSED, msg: '同事刚刚改过，请重新打开再改' }, {}, own)
    drawing.value++
    const draw = async (fields: F) => {
      Object.assign(form, fields)
      await nextTick()
    }
    const mark = async () => {
      await draw(theirs)
      return markBothChanged(own?.element, () => draw(mine))
    }
    const both = !same(mine, theirs)
    if (!(await mark()) && both) {
      marks.unfold()
      await mark()
    }
    const told = unsure.length ? `“${unsure.join('”“')}”一人移除、一人修改` : both ? '两人都改过的以您填的为准' : '改动已并入本页'
    void modal({ title: '还没有保存', content: `同事刚刚改过，${told}，请核对后再保存`, cancel: false, confirmText: '去核对' })
    return false
  }

  /** Back to the record as it came, or to a blank form; `kept` is set over that. */
  function reset(kept: Partial<F> = {}) {
    fill(record.value)
    Object.assign(form, kept)
    drawing.value++
    if (!locked.value) renew()
  }

  const { submit, locked, renew } = useSubmitGuard(() => arrival.asRead)
  const afterSave = useAfterSave()
  const save = () =>
    submit(async () => {
      if (arrival.state !== 'ready' || !marks.pass()) return false
      const request = () => send(form, { id, record: record.value, query })
      let reply = await request()
      for (let times = 1; reply && 'readBefore' in reply; times++) {
        if (!(await catchUp('edit'))) return false
        // Some answers never come twice alike.
        if (times === 3) arrival.asRead = undefined
        reply = await request()
      }
      if (!reply) return false
      const then = typeof after === 'function' ? after(reply) : after
      if (isStored(reply, then)) saved?.(reply)
      else if (isEditedSince(reply)) return catchUp('decision')
      else marks.refused(reply)
      const stored = afterSave(reply, then)
      if (!then.stay) return stored
      if (stored && arrival.asRead) {
        // The next save is about the record as this one left it.
        read = copy(form) as F
        void catchUp('stored')
      }
      return false
    })

  const page: FormState = reactive({ arrival, marks, locked, drawing, save })
  return { form, page, record, id, query, load, reset, save, locked }
}
