// Messages that live above the pages, so that they can be shown and awaited from anywhere.
import { type Component, shallowReactive } from 'vue'
import { fetchPart } from './late'

export interface ModalRequest {
  title?: string
  content?: string
  /** false leaves only the confirm button */
  cancel?: boolean
  confirmText?: string
  cancelText?: string
  /** a third answer, which loses something: it stands in red above the others, which are where people tap by habit */
  losingText?: string
  /** a text field under the content; its placeholder */
  input?: string
  /** the text that the field starts with */
  text?: string
  /** the field takes a short text, such as a name, or a number: it is ready to be typed over */
  line?: boolean
  decimal?: boolean
  /** Why what was typed cannot be taken. The question stays, and the field is marked until that changes. */
  check?: (text: string) => string | false | undefined
  /**
   * Sends what was typed. The dialog stays until this resolves with true, so that nothing has to be typed again after a refusal or
   * without an answer.
   */
  send?: (text: string) => Promise<boolean>
}

interface ModalAnswer {
  /** with `send`: whether it was stored */
  confirm: boolean
  text: string
  /** by the third answer */
  loses?: boolean
}

const TURNED_BACK: ModalAnswer = { confirm: false, text: '' }

interface Waiting<R, A> {
  request: R
  answer: (answer: A) => void
}

interface Asked extends Waiting<ModalRequest, ModalAnswer> {
  /** confirming it loses or refuses something */
  danger: boolean
  /** what stands in the field */
  text: string
  wrong: string
  sending: boolean
  /** somebody has turned back, perhaps while it was sent */
  readonly closed: boolean
}

interface Cover {
  component: Component
  given: object
  end: (answer?: unknown) => void
}

export const dialogs = shallowReactive({
  covers: [] as Cover[],
  toast: undefined as { message: string; icon?: 'success' | 'fail' } | undefined,
  /** the first one shows, the others wait for it */
  modals: [] as Asked[],
  sheet: undefined as Waiting<string[], number> | undefined,
  masks: [] as { text: string; blocks: boolean; over: unknown }[],
  /** the page under the dialogs */
  page: undefined as unknown,
})

let toastEnd: ReturnType<typeof setTimeout> | undefined

/** What reading takes, for each sign of a message. */
const MS_A_SIGN = 120
/** Whoever has more than that to read, and perhaps to do, closes it himself. */
const LONGEST = 60

/** A short message that goes by itself, but never before it can be read: many say what to do next. */
export function toast(message: string, { ms = 2000, icon }: { ms?: number; icon?: 'success' | 'fail' } = {}) {
  clearTimeout(toastEnd)
  dialogs.toast = undefined
  if (message.length > LONGEST) return void modal({ content: message, cancel: false, confirmText: '知道了' })
  dialogs.toast = message ? { message, icon } : undefined
  toastEnd = setTimeout(() => (dialogs.toast = undefined), Math.max(ms, message.length * MS_A_SIGN))
}

let dangerous = false

/** Does what loses or refuses something: the question that it starts with is confirmed in red. */
export function inRed<T>(deed: () => T): T {
  dangerous = true
  try {
    return deed()
  } finally {
    dangerous = false
  }
}

/** Asks or tells; resolves when the user has answered. Several follow one another. */
export function modal(request: ModalRequest): Promise<ModalAnswer> {
  return new Promise((resolve) => {
    const close = () => (dialogs.modals = dialogs.modals.filter((each) => each !== asked))
    const asked: Asked = shallowReactive({
      request,
      danger: dangerous && request.cancel !== false,
      text: request.text ?? '',
      wrong: '',
      sending: false,
      get closed() {
        return !dialogs.modals.includes(asked)
      },
      async answer(answer: ModalAnswer) {
        if (asked.sending) return answer.confirm || close()
        asked.wrong = (answer.confirm && request.check?.(answer.text)) || ''
        if (asked.wrong) return toast(asked.wrong)
        if (!answer.confirm || !request.send) {
          close()
          return resolve(answer)
        }
        asked.sending = true
        let stored = false
        try {
          stored = await request.send(answer.text)
        } finally {
          asked.sending = false
          // Whoever turned back meanwhile has closed it already.
          if (stored) close()
          if (!dialogs.modals.includes(asked)) resolve({ ...answer, confirm: stored })
        }
      },
    })
    // What is told while a question stays comes before it.
    const at = request.send ? -1 : dialogs.modals.findIndex((each) => each.request.send)
    const before = at < 0 ? dialogs.modals : dialogs.modals.slice(0, at)
    dialogs.modals = [...before, asked, ...dialogs.modals.slice(before.length)]
  })
}

/** True when the user confirmed. */
export const confirm = async (content: string, title = '提示') => (await modal({ title, content })).confirm

/** what was typed and sent in vain, by page and question */
const unheard = new WeakMap<object, Map<string, string>>()

interface Question extends ModalRequest {
  /** The record that it is about. What was sent about it in vain, such as the reason for a refusal, then stands there again. */
  about?: string | number
  /** Reads again what the field started with. Where somebody has changed that since, the user hears of it before it is replaced. */
  now?: () => Promise<string | undefined>
}

/** Asks, then sends the answer. A question with a field stays until that is stored. True when it is. */
export async function askThenSend({ now, about, ...question }: Question, send: (typed: string) => Promise<boolean>): Promise<boolean> {
  if (question.input === undefined) return (await modal(question)).confirm && send('')
  const page = Object(dialogs.page) as object
  const inVain = unheard.get(page) ?? new Map<string, string>()
  unheard.set(page, inVain)
  const key = `${question.title} ${question.input} ${about}`
  let known = question.text
  async function sendKnown(typed: string) {
    if (about !== undefined) inVain.set(key, typed)
    if (!now) return send(typed)
    // What was only looked at is not put back.
    if (typed === known) return true
    const present = await now()
    // The service may write a figure otherwise: 7 as 7.00.
    const isTyped = present === typed || (question.decimal && Number(present) === Number(typed))
    if (present === undefined || present === known || isTyped) return send(typed)
    known = present
    const content = `同事刚刚改成了“${present}”。要换成“${typed}”，请再提交一次`
    void modal({ title: '还没有保存', content, cancel: false, confirmText: '知道了' })
    return false
  }
  const { confirm } = await modal({ ...question, text: inVain.get(key) ?? question.text, send: sendKnown })
  if (confirm) inVain.delete(key)
  return confirm
}

/** Offers a few choices at the foot of the screen; resolves with the position of the chosen one, or -1. */
export function choose(choices: string[]): Promise<number> {
  dialogs.sheet?.answer(-1)
  return new Promise((resolve) => {
    dialogs.sheet = {
      request: choices,
      answer(answer) {
        dialogs.sheet = undefined
        resolve(answer)
      },
    }
  })
}

/**
 * Shows a mark over the page that is in sight, until the returned function is called. It blocks touches unless told otherwise,
 * and no other page than this one, unless it is about the whole app.
 */
export function loading(text = '加载中', { blocks = true, wholeApp = false } = {}): () => void {
  const mask = { text, blocks, over: wholeApp ? undefined : dialogs.page }
  dialogs.masks = [...dialogs.masks, mask]
  return () => (dialogs.masks = dialogs.masks.filter((each) => each !== mask))
}

/**
 * Covers the whole screen, as picture viewer and scanner do, until the component emits `end` with its answer. Undefined
 * when the user turned back.
 */
export async function cover<A>(load: () => Promise<{ default: Component }>, given: object = {}): Promise<A | undefined> {
  const component = await fetchPart(load)
  if (!component) return
  return new Promise((resolve) => {
    const shown: Cover = {
      component,
      given,
      end(answer) {
        dialogs.covers = dialogs.covers.filter((each) => each !== shown)
        resolve(answer as A)
      },
    }
    dialogs.covers = [...dialogs.covers, shown]
  })
}

/** The wish to go back closes what lies above the pages first. */
export function uncover(): boolean {
  const [asked] = dialogs.modals
  const covering = dialogs.covers.at(-1)
  if (asked) asked.answer(TURNED_BACK)
  else if (dialogs.sheet) dialogs.sheet.answer(-1)
  else if (covering) covering.end()
  else return false
  return true
}

/** Closes everything that waits for an answer: the pages that asked are gone. */
export function closeDialogs() {
  dialogs.masks = []
  dialogs.sheet?.answer(-1)
  for (const shown of dialogs.covers) shown.end()
  for (const waiting of dialogs.modals) waiting.answer(TURNED_BACK)
}
