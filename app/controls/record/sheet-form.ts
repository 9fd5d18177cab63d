// Forms too small for a page of their own.
import { reactive, ref } from 'vue'
import { type AfterSave, tellOutcome } from '@/app/controls/form/after-save'
import { type Check, type Marks, type Summary, useChecks } from '@/app/controls/form/checks'
import { useSubmitGuard } from '@/app/controls/form/submit-guard'
import { askThenSend, toast } from '@/app/platform/dialogs'
import { readAgain } from '@/app/platform/page-stack'
import { isEditedSince, type ReplyEnvelope } from '@/contract/envelope'
import { sameNamed } from './record-form'

interface SheetSettings<F, D> extends Pick<AfterSave, 'stored' | 'message'> {
  blank: () => F
  checks?: (form: F) => Check[]
  summary?: Summary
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
  close(): void
  save(): Promise<void>
}

/**
 * A few rows in a sheet over a list. `open()` starts blank, `open(row)` with the row's fields of the same names.
 *
 *   const { form, sheet, open } = useSheetForm({ blank: () => ({ id: '', name: '' }), send: (form) => askService(…, form), saved: list.reset })
 *
 *   <FormSheet :title="form.id ? '修改单位' : '新增单位'" :sheet="sheet"><TextRow v-model="form.name" label="名称" /></FormSheet>
 */
export function useSheetForm<F extends object, D = unknown>(settings: SheetSettings<F, D>) {
  const { blank, checks, send, saved } = settings
  const form = reactive(blank()) as F
  const marks = useChecks(() => checks?.(form) ?? [], settings)
  const show = ref(false)
  const drawing = ref(0)
  const { submit, locked, renew } = useSubmitGuard()
  let sending = false
  /** The last sending got no answer, and may be stored. */
  let unanswered = false

  function open(row: { [K in keyof F]?: unknown } = {}) {
    // The answer that is on its way belongs to the fields as they are.
    if (sending) return toast('正在处理，请勿重复点击')
    Object.assign(form, blank(), sameNamed(blank(), row))
    marks.clear()
    renew()
    drawing.value++
    show.value = true
  }
  function close() {
    show.value = false
    if (!unanswered || sending) return
    unanswered = false
    readAgain()
  }

  const save = () =>
    submit(async () => {
      if (!marks.pass()) return false
      sending = unanswered = true
      const reply = await send(form).finally(() => (sending = false))
      unanswered = false
      if (!reply || !tellOutcome(reply, settings)) {
        // What was opened is out of date: the page under the sheet shows it anew.
        if (reply && isEditedSince(reply)) close()
        else if (reply) marks.refused(reply)
        return false
      }
      close()
      saved?.(reply)
      return true
    })

  const sheet: SheetState = reactive({ marks, show, locked, drawing, close, save })
  return { form, sheet, open }
}

interface NameQuestion extends Pick<AfterSave, 'stored' | 'message'> {
  title: string
  placeholder: string
  /** the name so far */
  text?: string
  /** told when none was typed; else the placeholder is */
  missing?: string
  confirmText?: string
  send: (name: string) => Promise<ReplyEnvelope>
}

/** Adds or renames what has only a name: asks until the service takes it or the user turns back. True when it is stored. */
export function askName(question: NameQuestion): Promise<boolean> {
  const { title, placeholder, text, missing = placeholder, confirmText } = question
  const send = async (typed: string) => tellOutcome(await question.send(typed.trim().replace(/\s+/g, ' ')), question)
  const check = (typed: string) => !typed.trim() && missing
  return askThenSend({ title, input: placeholder, text, confirmText, line: true, check }, send)
}
