export const paths = {
  menu: 'pages19-platform-message/index',
  messages: 'pages12-message/message_management/message_management',
  feedback: 'pages19-platform-message/notice-notice-feeback/notice-notice-feeback',
  addFeedback: 'pages19-platform-message/add-notice-notice-feeback/add-notice-notice-feeback',
  addQuickReply: 'pages-notice/notice-quick-reply-add/notice-quick-reply-add',
  personal: 'pages19-platform-message/get-my-list/get-my-list',
  sent: 'pages19-platform-message/ps-list/ps-sendList',
  add: 'pages19-platform-message/ps-white/ps-white',
  platform: 'pages19-platform-message/ps-list/ps-list',
}
