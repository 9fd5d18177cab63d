// The fields of a form over the record that they change. What a colleague has changed since it was read stays: the form takes it
// over, keeps what was typed, and is saved once that was looked at.
import { inject, nextTick, reactive, ref } from 'vue'
import { tellOutcome } from '@/app/controls/form/after-save'
import { type Check, type Summary, useChecks } from '@/app/controls/form/checks'
import { modal } from '@/app/platform/dialogs'
import { onFillIn, PAGE, runStep, topPage } from '@/app/platform/page-stack'
import { REFUSED, type ReplyEnvelope, type Reviewed } from '@/contract/envelope'
import { markBothChanged } from './both-changed'
import { merge, same, type Together } from './merge'
import type { Closable, RecordState } from './record'

export interface FieldSettings<F, T> {
  /** Fields take the value of the same name in the record, as the text or number that they are when blank. This gives the others. */
  from?: (record: NonNullable<T>) => Partial<NoInfer<F>>
  /** the fields that are one value, for when a colleague changes the record as well: `[['province', 'city']]` */
  together?: Together
  /** saving makes something out of the record, and does so as well where nothing was typed */
  acts?: boolean
  /**
   * What is part of the save beside the fields: why the record has come back from its reviewers, such as "已拒绝：价格太低", or which money
   * will be paid. Where that changes while the form stands open, it is sent again only once that was read.
   */
  tells?: (record: NonNullable<T>) => string | false | undefined
  /** `['名称', form.name, '请输入名称']`; they run once the pictures have arrived. What is `kept` as it was stored need not hold. */
  checks?: (form: F, kept: (field: keyof F) => boolean) => Check[]
  /** the message for all failed checks, in place of the first one's own */
  summary?: Summary
  /** a row is checked as soon as it is left */
  eager?: boolean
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
 * For what the page itself fills into its forms while somebody may be at them, such as a usual warehouse that arrives late, or what was
 * stored elsewhere: nobody has typed that.
 */
export function useFillIn() {
  const page = inject(PAGE, undefined)
  return (change: () => void) => {
    const forms = runStep(page, 'fillIn') as (() => void)[]
    change()
    // Fields that follow others do so by then.
    void nextTick(() => forms.forEach((know) => know()))
  }
}

const copy = <T>(value: T): T => JSON.parse(JSON.stringify(value)) as T

/** `source` is the record, read again by its `load`, which hands it to `fill`. `inSight` is false once the form was closed. */
export function useEditedFields<F extends object, T>(
  blank: () => F,
  source: () => Pick<RecordState<NonNullable<T>>, 'record' | 'asRead' | 'load'>,
  settings: FieldSettings<F, T>,
  inSight = () => true,
) {
  const { from, checks, together, acts, tells } = settings
  const form = reactive(blank()) as F
  /** the fields as they came */
  let read = copy(form) as F
  /** what stood there when the record was read again */
  let typed = form
  /** the fields as this person found them */
  let found: F | undefined
  const own = inject(PAGE, undefined)
  const kept = (field: keyof F) => source().record !== undefined && same(form[field], read[field])
  const marks = useChecks(() => checks?.(form, kept) ?? [], settings)
  const drawing = ref(0)

  function fill(stored?: NonNullable<T>) {
    const empty = blank()
    typed = { ...form }
    Object.assign(form, empty, stored !== undefined && { ...sameNamed(empty, stored), ...from?.(stored) })
    read = copy(form) as F
    if (found) found = read
    marks.clear()
  }

  const touch = () => void (found ??= copy(form) as F)
  const isTyped = () => !!found && !same(found, form)
  onFillIn(() => {
    const wasTyped = isTyped()
    return () => {
      if (found && !wasTyped) found = copy(form) as F
    }
  })

  /**
   * Reads the record again under what was typed. False when somebody should look at the form before it is sent: it says why.
   * What changes by itself, such as a balance, and what this person has changed elsewhere need no look; nor does anything where
   * nobody has typed.
   */
  async function catchUp(reason: 'edit' | 'decision' | 'stored'): Promise<boolean> {
    const [before, known, untouched] = [source().record, read, !acts && !isTyped()]
    await source().load()
    const { record } = source()
    if (record === before) return false
    const versions = { read: known, now: copy(read), typed }
    // What the page itself puts into the form for a record comes first.
    await nextTick()
    const unsure: unknown[] = []
    const mine = merge(versions, { wins: 'typed', together, unsure: (line) => unsure.push(line.goods_name ?? line.name ?? line.order_sn) })
    const theirs = merge(versions, { wins: 'now', together })
    const [was, is] = [before, record].map((each) => (each as Partial<Reviewed> | undefined)?.revision)
    const [told, telling] = [before, record].map((each) => (each && tells?.(each)) || '')
    const isKnown = (was && was === is) || (same(mine, versions.typed) && same(mine, theirs)) || (untouched && !telling)
    const news = telling !== told && telling
    // Nobody has to check a record that is closed: sent again, it is refused with the reason.
    const { closed } = record as Closable
    if (reason === 'stored' || (reason === 'edit' && (closed || (isKnown && !news)))) {
      Object.assign(form, mine)
      return true
    }
    const changed = { status: REFUSED, msg: '同事刚刚改过，请重新打开再改' }
    if ((own && own !== topPage()) || !inSight()) return tellOutcome(changed, {}, own, inSight())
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
    const merged = unsure.length ? `“${unsure.join('”“')}”一人移除、一人修改` : both ? '两人都改过的以您填的为准' : '改动已并入本页'
    const content = [news, !(news && isKnown) && `同事刚刚改过，${merged}`].filter(Boolean).join('。')
    void modal({ title: '还没有保存', content: `${content}，请核对后再保存`, cancel: false, confirmText: '去核对' })
    return false
  }

  /** Sends until the fields are about the record as it is. No reply comes back where somebody should look at them first. */
  async function sendAsRead<D>(send: () => Promise<ReplyEnvelope<D> | undefined>) {
    let reply = await send()
    for (let times = 1; reply && 'readBefore' in reply; times++) {
      if (!(await catchUp('edit'))) return
      // Some answers never come twice alike.
      if (times === 3) source().asRead = undefined
      reply = await send()
    }
    return reply
  }

  /** The record is as the form has left it, and the next save is about that. */
  async function stored() {
    found = read = copy(form) as F
    if (source().asRead) await catchUp('stored')
  }

  return { form, marks, drawing, fill, touch, isTyped, catchUp, sendAsRead, stored }
}
