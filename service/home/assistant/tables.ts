/*
 * Stores the assistant's conversations, one row per message, indexed by the user they belong to.
 */
import { kind } from '@/service/core/store'

export interface ChatMessage {
  id: number
  user_id: number
  /** 1 asked by the user, 0 answered */
  type: 0 | 1
  /** Markdown */
  content: string
  add_time: string
}
export const ChatMessages = kind<ChatMessage>('chat_messages')({ columns: { user_id: 'whole' }, indexes: [['user_id']] })
