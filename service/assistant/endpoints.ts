import { clock } from '../core/clock'
import { endpoint, found, pageOf, rows } from '../core/endpoints'
import { required, text, whole } from '../core/fields'
import { workbenchFigures } from '../home/figures'
import { answer } from './answers'
import { ChatMessages } from './tables'

export default {
  '/api/index/ai_reply': endpoint({ content: required(text('问题'), '问题'), leads: whole() }, ({ content, leads }, call) => {
    const { records, account } = call
    const say = (type: 0 | 1, said: string) =>
      records.add(ChatMessages, { user_id: account.user_id, type, content: said, add_time: clock.now() })
    say(1, content)
    return found(say(0, answer(content, workbenchFigures(call), leads > 0)))
  }),

  /** The newest page first; within it the messages stand in their order. */
  '/api/index/ai_chat_log': endpoint({ page: whole() }, ({ page }, { records, account }) =>
    rows(records.find(ChatMessages, { where: { user_id: account.user_id }, ...pageOf(page, 20) }).toReversed()),
  ),
}
