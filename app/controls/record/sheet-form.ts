// Forms too small for a page of their own.
import { inject, reactive, ref, shallowReactive } from 'vue'
import { type AfterSave, tellOutcome } from '@/app/controls/form/after-save'
import type { Marks } from '@/app/controls/form/checks'
import type { Unsaved } from '@/app/controls/form/leave-question'
import { useSubmitGuard } from '@/app/controls/form/submit-guard'
import { askThenSend, toast } from '@/app/platform/dialogs'
import { PAGE } from '@/app/platform/page-stack'
import { readAfterSave } from '@/app/platform/save-keys'
import { type Source, sourceOf } from '@/app/shell/source'
import { isEditedSince, REFUSED, type ReplyEnvelope } from '@/contract/envelope'
import { type FieldSettings, useEditedFields } from './edited-fields'
import { GONE, type RecordState } from './record'

interface SheetSettings<F, T, D> extends FieldSettings<F, T>, Pick<AfterSave, 'stored' | 'message'> {
  blank: () => F
  /** Nothing in place of a reply leaves the sheet as it is: the user has turned back from a last question. */
  send: (form: F) => Promise<ReplyEnvelope<D> | undefined>
  /** runs when the record is stored and the sheet closes */
  saved?: (reply: ReplyEnvelope<D>) => unknown
}

/** What `FormSheet` draws. */
export interface SheetState {
  marks: Marks
  readonly show: boolean
  readonly locked: boolean
  readonly drawing: number
  touch(): void
  unsaved(): Unsaved
  close(): void
  save(): Promise<void>
}

/**
 * A few rows in a sheet over a list. `open()` starts blank, `open(row)` with the row's fields of the same names; a second argument
 * gives fields that are not the record's. What a colleague has changed since the row was read stays, as on a page of its own.
 *
 *   const { form, sheet, open } = useSheetForm({ blank: () => ({ id: '', name: '' }), send: (form) => askService(…, form), saved: list.reset })
 *
 *   <FormSheet :title="form.id ? '修改单位' : '新增单位'" :sheet="sheet"><TextRow v-model="form.name" label="名称" /></FormSheet>
 */
export function useSheetForm<F extends object, T = { [K in keyof F]?: unknown }, D = unknown>(settings: SheetSettings<F, T, D>) {
  const { send, saved } = settings
  const page = inject(PAGE, undefined)
  const show = ref(false)
  let given: Partial<F> = {}
  let source: Source<T> | undefined
  const opened = shallowReactive<Pick<RecordState<NonNullable<T>>, 'record' | 'asRead' | 'load'>>({ load })
  const { form, marks, drawing, fill, touch, isTyped, sendAsRead } = useEditedFields<F, T>(
    () => ({ ...settings.blank(), ...given }),
    () => opened,
    settings,
    () => show.value,
  )
  const { submit, locked, unsaved, renew } = useSubmitGuard(
    () => opened.asRead,
    () => show.value,
  )
  let sending = false

  function take(record?: T) {
    source = sourceOf(record)
    opened.asRead = source?.asRead()
    opened.record = record ?? undefined
    fill(opened.record)
  }

  async function load() {
    const record = await source!.again()
    if (record && record !== opened.record) take(record)
    else tellOutcome({ status: REFUSED, msg: GONE })
  }

  function open(record?: T, others: Partial<F> = {}) {
    // The answer that is on its way belongs to the fields as they are.
    if (sending) return toast('正在处理，请勿重复点击')
    given = others
    take(record)
    renew()
    drawing.value++
    show.value = true
  }

  const close = () => void (show.value = false)

  const save = () =>
    submit(async () => {
      if (!marks.pass()) return false
      sending = true
      const reply = await sendAsRead(() => send(form)).finally(() => (sending = false))
      if (!reply || !tellOutcome(reply, settings, page, show.value)) {
        // What was opened is out of date: the page under the sheet shows it anew.
        if (reply && isEditedSince(reply)) close()
        else if (reply) marks.refused(reply)
        return false
      }
      close()
      void readAfterSave(() => saved?.(reply))
      return true
    })

  const sheet: SheetState = reactive({ marks, show, locked, drawing, touch, unsaved: () => unsaved(isTyped()), close, save })
  return { form, sheet, open }
}

interface NameQuestion extends Pick<AfterSave, 'stored' | 'message'> {
  title: string
  /** what follows from it */
  content?: string
  placeholder: string
  /** the name so far, and what colleagues have made of it by then: `...valueOf(row, ({ name }) => name)` */
  text?: string
  now?: () => Promise<string | undefined>
  /** told when none was typed; else the placeholder is */
  missing?: string
  confirmText?: string
  send: (name: string) => Promise<ReplyEnvelope>
}

/** Adds or renames what has only a name: asks until the service takes it or the user turns back. True when it is stored. */
export function askName(question: NameQuestion): Promise<boolean> {
  const { title, content, placeholder, text, now, missing = placeholder, confirmText } = question
  const send = async (typed: string) => tellOutcome(await question.send(typed.trim().replace(/\s+/g, ' ')), question)
  const check = (typed: string) => !typed.trim() && missing
  return askThenSend({ title, content, input: placeholder, text, now, confirmText, line: true, check }, send)
}
