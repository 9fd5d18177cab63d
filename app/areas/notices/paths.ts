/**
 * Keeps the page paths of the notices area, so that other code can use short keys. The strings
 * follow no common scheme: they start from several roots, `sent` lies in the same folder as
 * `platform`, and feedback is spelled `feeback`. They are identifiers, so tidying one here would
 * change the address under which its page is reached.
 */
export const paths = {
  menu: 'pages19-platform-message/index',
  personal: 'pages19-platform-message/get-my-list/get-my-list',
  platform: 'pages19-platform-message/ps-list/ps-list',
  sent: 'pages19-platform-message/ps-list/ps-sendList',
  details: 'pages19-platform-message/ps-message/ps-message',
  add: 'pages19-platform-message/ps-white/ps-white',

  feedback: 'pages19-platform-message/notice-notice-feeback/notice-notice-feeback',
  feedbackDetails: 'pages19-platform-message/notice-notice-feeback-detail/notice-notice-feeback-detail',
  addFeedback: 'pages19-platform-message/add-notice-notice-feeback/add-notice-notice-feeback',

  messages: 'pages12-message/message_management/message_management',
  chat: 'pages12-message/message_management/write_message_management/write_message_management',
  memberMessages: 'pages-member/custom-message-list/custom-message-list',

  quickReplies: 'pages-notice/notice-quick-reply/notice-quick-reply',
  addQuickReply: 'pages-notice/notice-quick-reply-add/notice-quick-reply-add',
  editQuickReply: 'pages-notice/notice-quick-reply-edit/notice-quick-reply-edit',

  agents: 'pages-administrative-customer-service/customer-service-list/customer-service-list',
  addAgent: 'pages-administrative-customer-service/customer-service-adds/customer-service-adds',
  editAgent: 'pages-administrative-customer-service/customer-service-edit/customer-service-edit',
}
