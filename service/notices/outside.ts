// What the platform's administrators and the members do. Only the sample company and tests call this.
import { type MemberMessage, MESSAGE_STATE, SEND_TO } from '@/contract/notices'
import { clock } from '../core/clock'
import type { Call } from '../core/endpoints'
import type { SentFile } from '../core/fields'
import type { Member } from '../members/tables'
import { MemberMessages, Notices } from './tables'

interface Letter {
  title: string
  content: string
  file?: SentFile
}

/** To all staff of the company, or to the one with this `user_id`. */
export const postNotice = ({ records, service }: Call, { file, ...letter }: Letter, user_id = 0) =>
  records.add(Notices, {
    ...letter,
    source: user_id ? 'personal' : 'platform',
    user_id,
    send_to: SEND_TO.platform,
    file_url: file ? service.documents.keep(file) : null,
    add_time: clock.now(),
  })

export function answerFeedback({ records, service }: Call, id: number, { file, ...letter }: Letter, user_name = '平台客服') {
  const { replies = [] } = records.need(Notices, id)
  const reply = { ...letter, user_name, file_url: file ? service.documents.keep(file) : '', add_time: clock.now() }
  records.change(Notices, id, { replies: [...replies, reply] })
}

export const leaveMessage = (
  { records }: Call,
  { user_id, user_name }: Member,
  message: Pick<MemberMessage, 'msg_type' | 'msg_title' | 'msg_content'>,
  msg_status: number = MESSAGE_STATE.unread,
) => records.add(MemberMessages, { ...message, user_id, user_name, msg_status, add_time: clock.now() })
