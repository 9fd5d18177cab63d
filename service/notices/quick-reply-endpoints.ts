/*
 * Keeps the prepared answers that staff can send, with their types. Replies are listed by
 * ascending sort, and those with equal sort run from the highest id down. The stored reply holds a
 * type_id, and the type's name is looked up for each answer, so a renamed type shows at once.
 */
import type { QuickReply } from '@/contract/notices'
import { addOrEdit, type Call, done, endpoint, found, rows, writing, writingOnce } from '../core/endpoints'
import { flag, id, longText, required, text, whole } from '../core/fields'
import { paging } from '../core/paging'
import { QuickReplies, QuickReplyTypes, type StoredQuickReply } from './tables'

/**
 * A reply without a type, or whose type is gone, gets an empty type_name.
 */
const shown = ({ records }: Call, reply: StoredQuickReply): QuickReply => ({
  ...reply,
  type_name: records.get(QuickReplyTypes, reply.type_id)?.type_name ?? '',
})

export default {
  '/api/notice/reply_type_list': endpoint('office.read', {}, (_, { records }) => rows(records.find(QuickReplyTypes, { order: ['id'] }))),

  '/api/notice/quick_reply': endpoint('office.read', { page: paging() }, ({ page }, call) =>
    rows(call.records.find(QuickReplies, { order: ['sort', '-id'], ...page }).map((reply) => shown(call, reply))),
  ),

  '/api/notice/quick_reply_info': endpoint('office.read', { id: id('快捷回复') }, ({ id }, call) =>
    found(shown(call, call.records.need(QuickReplies, id))),
  ),

  '/api/notice/quick_reply_add': writingOnce(
    'office.write',
    addOrEdit('快捷回复'),
    {
      id: id('快捷回复'),
      title: required(text('标题', { max: 100 }), '标题'),
      type_id: id('类型'),
      content: longText('消息正文'),
      sort: whole('排序'),
      is_show: flag,
    },
    ({ id, ...reply }, { records }) => {
      // A type_id of 0 means no type and skips the check. Any other must exist before the reply is
      // saved.
      if (reply.type_id) records.need(QuickReplyTypes, reply.type_id)
      return done('保存成功', 1, { id: records.save(QuickReplies, id, reply).id })
    },
  ),

  '/api/notice/quick_reply_remove': writing('office.write', '删除快捷回复', { id: id('快捷回复') }, ({ id }, { records }) => {
    // An unknown id is refused by need before anything is removed.
    records.remove(QuickReplies, records.need(QuickReplies, id).id)
    return done('删除成功')
  }),
}
