// A form is a record, its checks in order, and its save. `app/pickers/form.demo.vue` is one to start from.
import { reactive, ref } from 'vue'
import { type AfterSave, isStored, useAfterSave } from '@/app/controls/form/after-save'
import { type Check, type Marks, type Summary, useChecks } from '@/app/controls/form/checks'
import { useSubmitGuard } from '@/app/controls/form/submit-guard'
import type { Query } from '@/app/platform/page-stack'
import { EDITED_SINCE, type ReplyEnvelope } from '@/contract/envelope'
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

/**
 * A page that adds or changes one record. Nothing is saved before the record has arrived, nor twice.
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
  const marks = useChecks(() => checks?.(form) ?? [], settings)
  const drawing = ref(0)

  function fill(stored?: NonNullable<T>) {
    const empty = blank(query)
    Object.assign(form, empty, stored !== undefined && { ...sameNamed(empty, stored), ...from?.(stored) })
    marks.clear()
  }

  /** Back to the record as it came, or to a blank form; `kept` is set over that. */
  function reset(kept: Partial<F> = {}) {
    fill(record.value)
    Object.assign(form, kept)
    drawing.value++
    if (!locked.value) renew()
  }

  const { submit, locked, renew } = useSubmitGuard()
  const afterSave = useAfterSave()
  const save = () =>
    submit(async () => {
      if (arrival.state !== 'ready' || !marks.pass()) return false
      const reply = await send(form, { id, record: record.value, query })
      if (!reply) return false
      const then = typeof after === 'function' ? after(reply) : after
      if (isStored(reply, then)) saved?.(reply)
      else if (reply.msg === EDITED_SINCE) void load()
      return afterSave(reply, then) && !then.stay
    })

  const page: FormState = reactive({ arrival, marks, locked, drawing, save })
  return { form, page, record, id, query, load, reset, save, locked }
}
