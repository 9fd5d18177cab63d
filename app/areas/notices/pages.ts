/*
 * Ties each notice path to its screen. One list serves the personal, platform, sent and feedback
 * boxes, told apart by `box`. One composer writes both notices and feedback, the latter with
 * `feedback` set. Quick replies and agents each have a single form, where `adding` marks a new
 * record and the plain component edits an existing one.
 */
import { type PageTable, screenWith } from '@/app/platform/page-stack'
import { paths } from './paths'

const list = () => import('./notices/NoticeListPage.vue')
const composer = () => import('./composer/NoticeComposer.vue')
const quickReplyForm = () => import('./quick-replies/QuickReplyForm.vue')
const agentForm = () => import('./agents/AgentForm.vue')

export default {
  [paths.menu]: () => import('./notices/NoticeHub.vue'),
  [paths.personal]: screenWith(list, { box: 'personal' }),
  [paths.platform]: screenWith(list, { box: 'platform' }),
  [paths.sent]: screenWith(list, { box: 'sent' }),
  [paths.details]: () => import('./notices/NoticeDetails.vue'),
  [paths.add]: composer,

  [paths.feedback]: screenWith(list, { box: 'feedback' }),
  [paths.feedbackDetails]: () => import('./notices/FeedbackDetails.vue'),
  [paths.addFeedback]: screenWith(composer, { feedback: true }),

  [paths.messages]: () => import('./messages/MessageHub.vue'),
  [paths.chat]: () => import('./messages/ChatPage.vue'),
  [paths.memberMessages]: () => import('./messages/MemberMessageList.vue'),

  [paths.quickReplies]: () => import('./quick-replies/QuickReplyList.vue'),
  [paths.addQuickReply]: screenWith(quickReplyForm, { adding: true }),
  [paths.editQuickReply]: quickReplyForm,

  [paths.agents]: () => import('./agents/AgentList.vue'),
  [paths.addAgent]: screenWith(agentForm, { adding: true }),
  [paths.editAgent]: agentForm,
} satisfies PageTable
