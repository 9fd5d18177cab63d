// A save without an answer may have been stored all the same. So when it is sent again it bears the key of the first time, by
// which the service knows it. Any answer, a refusal too, ends that: what is sent next has a new key, even if it is filled in alike.
import { type Page, topPage } from './page-stack'

export interface Sending {
  path: string
  content: string
  key: string
  underway: number
  /** what the service asked about it first, as the user has read and agreed to it: sent again untouched, it is the same save */
  agreed: object
}

/** Whatever saves: a form, or a question that stays. The form of an edit says how it had read the record. */
export interface SavedForm {
  asRead?: string
  /** it was left meanwhile, with what stood in it */
  closed?: boolean
}

/** What has no answer yet, by the form that it was sent from, or by the page where it was sent outside of any form. */
const unanswered = new WeakMap<object, Set<Sending>>()
const nowhere = {}

/** What whoever left such a form reads about it: filled in anew, it might be booked twice. */
export const MAYBE_STORED = '可能已经保存，请先核对，没有保存再重新填写'

/** Whether something that was sent from this form has no answer yet. */
export const isUnanswered = (form: SavedForm) => !!unanswered.get(form)?.size

/** the saves that are running, the latest last */
let saves: { form?: SavedForm; page?: Page }[] = []

/** Whatever is sent while `save` runs belongs to that form, so that it is known again when the form was changed meanwhile. */
export async function savedFrom<T>(form: SavedForm | undefined, save: () => Promise<T>): Promise<T> {
  const mine = { form, page: topPage() }
  saves.push(mine)
  try {
    return await save()
  } finally {
    saves = saves.filter((each) => each !== mine)
  }
}

/** What is only read anew after a save belongs to no form: where that is lost, the save is not. */
export const readAfterSave = (read: () => unknown) => savedFrom(undefined, async () => read())

/** The form whose save sends something now. */
export const savingForm = () => saves.filter(({ page }) => page === topPage()).at(-1)?.form

/** `crypto.randomUUID` is missing where the app is opened over plain http. */
const randomKey = () => Array.from(crypto.getRandomValues(new Uint8Array(16)), (byte) => byte.toString(16).padStart(2, '0')).join('')

/** Sends a request with its key. `send` rejects when there is no usable answer. */
export async function withKey<T>(path: string, content: string, send: (sending: Sending) => Promise<T>): Promise<T> {
  const form = savingForm()
  const from = form ?? topPage() ?? nowhere
  const sent = unanswered.get(from) ?? new Set()
  unanswered.set(from, sent)
  const same = [...sent].filter((each) => each.path === path)
  const again = same.find((each) => each.content === content) ?? (form && same.find(({ underway }) => !underway))
  const mine = again ?? { path, content, key: randomKey(), underway: 0, agreed: {} }
  if (mine.content !== content) Object.assign(mine, { content, agreed: {} })
  mine.underway++
  sent.add(mine)
  try {
    const answer = await send(mine)
    sent.delete(mine)
    return answer
  } finally {
    mine.underway--
  }
}
