// A form is a record, its checks in order, and its save. `app/pickers/form.demo.vue` is one to start from.
import { reactive } from 'vue'
import { type AfterSave, isStored, useAfterSave } from '@/app/controls/form/after-save'
import type { Marks } from '@/app/controls/form/checks'
import type { Unsaved } from '@/app/controls/form/leave-question'
import { useSubmitGuard } from '@/app/controls/form/submit-guard'
import { confirm } from '@/app/platform/dialogs'
import type { Query } from '@/app/platform/page-stack'
import { readAfterSave } from '@/app/platform/save-keys'
import { isEditedSince, type ReplyEnvelope } from '@/contract/envelope'
import { type FieldSettings, useEditedFields } from './edited-fields'
import { type RecordSettings, type RecordState, useArrival } from './record'

export interface FormSettings<F, T, D> extends RecordSettings<T>, FieldSettings<F, T> {
  /** A form that adds and changes: while adding, `key` and `ask` are left aside. */
  adding?: boolean
  /** the fields of a new record */
  blank: (query: Query) => F
  /** A last question before it is sent, such as what becomes of money that moves. A tap asks it once. */
  asks?: (form: F, record?: NonNullable<T>) => string | false | undefined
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
  /** somebody puts a finger on it */
  touch(): void
  /** whether anything was typed or chosen since it was opened, and is not stored, or perhaps not */
  unsaved(): Unsaved
  save(): Promise<void>
}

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
  const { adding, blank, asks, send, after = {}, saved } = settings
  const { page: arrival, record, id, query, load } = useArrival<T>(adding ? {} : settings, (stored) => fill(stored))
  const fields = useEditedFields<F, T>(
    () => blank(query),
    () => arrival,
    settings,
  )
  const { form, marks, drawing, fill, touch, isTyped, sendAsRead, catchUp } = fields

  /** Back to the record as it came, or to a blank form; `kept` is set over that. */
  function reset(kept: Partial<F> = {}) {
    fill(record.value)
    Object.assign(form, kept)
    drawing.value++
    if (!locked.value) renew()
  }

  const { submit, locked, unsaved, renew } = useSubmitGuard(() => arrival.asRead)
  const afterSave = useAfterSave()
  const save = () =>
    submit(async () => {
      if (arrival.state !== 'ready' || !marks.pass()) return false
      let agreed: string | false | undefined
      const reply = await sendAsRead(async () => {
        const question = asks?.(form, record.value)
        if (question && question !== agreed && !(await confirm(question))) return
        agreed = question
        return send(form, { id, record: record.value, query })
      })
      if (!reply) return false
      const then = typeof after === 'function' ? after(reply) : after
      if (isStored(reply, then)) saved?.(reply)
      else if (isEditedSince(reply)) return catchUp('decision')
      else marks.refused(reply)
      const stored = afterSave(reply, then)
      if (!then.stay) return stored
      // Until the record has come anew, nobody goes on in the form, such as to another day.
      if (stored) await readAfterSave(fields.stored)
      return false
    })

  const page: FormState = reactive({ arrival, marks, locked, drawing, touch, unsaved: () => unsaved(isTyped()), save })
  return { form, page, record, id, query, load, reset, save, locked }
}
