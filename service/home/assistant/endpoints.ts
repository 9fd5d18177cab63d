/*
 * Runs the assistant's chat. A question is stored, answered from the workbench figures of the same
 * call, and the answer is stored behind it, so the log holds both sides. Both routes work under
 * the account of the call: nobody reads another user's messages.
 */
import { clock } from '@/service/core/clock'
import { endpoint, found, rows } from '@/service/core/endpoints'
import { id, required, text, whole } from '@/service/core/fields'
import { workbenchFigures } from '../figures'
import { answer } from './answers'
import { debtOfNamed } from './debts'
import { reviewsFor, TO_DO } from './reviews'
import { ChatMessages } from './tables'

export default {
  '/api/index/ai_reply': endpoint('anyone', { content: required(text('问题'), '问题'), leads: whole() }, ({ content, leads }, call) => {
    const { records, account } = call
    const say = (type: 0 | 1, said: string) =>
      records.add(ChatMessages, { user_id: account.user_id, type, content: said, add_time: clock.now() })
    const { id: question_id } = say(1, content)
    // The review lists are counted only for a question about pending work; the empty text makes
    // answer leave that part out.
    const known = { leads: leads > 0, debt: debtOfNamed(records, content), reviews: TO_DO.test(content) ? reviewsFor(call) : '' }
    const said = answer(content, workbenchFigures(call), known)
    return found({ ...say(0, said), question_id })
  }),

  /** The last messages, or the last ones before a given one, in their order. */
  '/api/index/ai_chat_log': endpoint('anyone', { before: id() }, ({ before }, { records, account }) => {
    // A before of 0 becomes undefined and sets no bound, which gives the latest 20.
    const where = { user_id: account.user_id, id: { below: before || undefined } }
    return rows(records.find(ChatMessages, { where, limit: 20 }).reverse())
  }),
}
