// Notices and feedback, quick replies, members' messages and the customer-service agents.
import type { States } from './states'

/** Whom a notice goes to. What goes to the platform's administrators is feedback. */
export const SEND_TO = { customers: 'user', platform: 'admin' } as const
export type SendTo = (typeof SEND_TO)[keyof typeof SEND_TO]

export const NOTICE_PICTURES = 3

export const READ_TAGS: States = { 0: { name: '未读', tone: 'wait' }, 1: { name: '已读', tone: 'off' } }

export const FEEDBACK_STATE = { open: '未回复', answered: '已回复' } as const

/** A row of any list of notices. */
export interface Notice {
  id: number
  title: string
  add_time: string
  /** the attached file, or the first of the pictures */
  file_url: string | null
  /** of those that were received */
  is_read?: number
  /** of personal ones */
  notice_id?: number
  content?: string
  /** of feedback: one of `FEEDBACK_STATE` */
  back?: string
}

export interface FeedbackReply {
  title: string
  add_time: string
  user_name: string
  file_url: string
  content: string
}

export interface QuickReply {
  id: number
  title: string
  /** 0 for none */
  type_id: number
  type_name: string
  content: string
  sort: number
  is_show: number
}
export const SHOWN_TAGS: States = { 1: { name: '显示', tone: 'good' }, 0: { name: '不显示', tone: 'off' } }

export const MESSAGE_KINDS: Record<number, string> = { 1: '留言', 2: '投诉', 3: '询问', 4: '售后', 5: '求购' }
export const MESSAGE_STATE = { unread: 1, read: 2 } as const
export const MESSAGE_STATES: Record<number, string> = { [MESSAGE_STATE.unread]: '未读', [MESSAGE_STATE.read]: '已读' }

export interface MemberMessage {
  id: number
  user_name: string
  msg_title: string
  msg_content: string
  msg_type: number
  /** a name of `MESSAGE_STATES` */
  status: string
  add_time: string
}

export const SERVICE_KINDS: Record<string, string> = { 1: '销售', 2: '积分', 3: '租赁', 4: '折旧', 5: '人才' }
export const PRESENCE_TAGS: States = { 1: { name: '在线', tone: 'good' }, 0: { name: '离线', tone: 'off' } }

export interface CustomerServiceAgent {
  id: number
  user_id: number
  user_name: string
  nickname: string
  /** a code of `SERVICE_KINDS` */
  type: string
  type_desc: string
  avatar: string
  is_online: number
}
