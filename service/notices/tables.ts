import type { CustomerServiceAgent, FeedbackReply, MemberMessage, QuickReply, SendTo } from '@/contract/notices'
import { kind } from '../core/store'

export interface StoredNotice {
  id: number
  /** from the platform to all staff, from the platform to one of them, or written by one of them */
  source: 'platform' | 'personal' | 'staff'
  /** who wrote it, or whom a personal one is for; 0 for all staff */
  user_id: number
  send_to: SendTo
  title: string
  content: string
  file_url: string | null
  add_time: string
  title_url?: string
  type_ids?: number[]
  /** none means all customers */
  customer_ids?: number[]
  /** the addresses of its pictures */
  appendix?: string[]
  replies?: FeedbackReply[]
}
export const Notices = kind<StoredNotice>('notices')({
  label: '通知',
  long: ['content'],
  columns: { source: 'text', user_id: 'whole', send_to: 'text', add_time: 'text' },
  indexes: [['source', 'user_id']],
})

export const ReadMarks = kind<{ id: number; user_id: number; notice_id: number }>('notice_read_marks')({
  columns: { user_id: 'whole', notice_id: 'whole' },
  indexes: [['user_id', 'notice_id']],
})

export const NoticeTypes = kind<{ id: number; type_name: string }>('notice_types')({
  label: '消息类型',
  named: 'type_name',
  columns: { type_name: 'text' },
})

export const QuickReplyTypes = kind<{ type_id: number; type_name: string }>('quick_reply_types')({ id: 'type_id', label: '类型' })

export type StoredQuickReply = Omit<QuickReply, 'type_name'>
export const QuickReplies = kind<StoredQuickReply>('quick_replies')({
  label: '快捷回复',
  long: ['content'],
  columns: { sort: 'whole' },
  indexes: [['sort']],
})

export const MemberMessages = kind<Omit<MemberMessage, 'status'> & { user_id: number; msg_status: number }>('member_messages')({
  label: '留言',
  columns: { msg_type: 'whole', msg_status: 'whole' },
  indexes: [['msg_type'], ['msg_status']],
})

export type StoredAgent = Omit<CustomerServiceAgent, 'user_name' | 'type_desc'>
export const ServiceAgents = kind<StoredAgent>('service_agents')({ label: '客服', columns: { user_id: 'whole' }, indexes: [['user_id']] })
