/*
 * Names nine of the notice pages; the detail pages are not among them.
 */
import { paths } from './paths'

export default [
  paths.menu,
  paths.messages,
  paths.feedback,
  paths.addFeedback,
  paths.addQuickReply,
  paths.personal,
  paths.sent,
  paths.add,
  paths.platform,
]
