/*
 * Lets staff read the notices they receive, send notices to customers or feedback to the platform,
 * and manage message types. The conditions from boxesOf decide both what a list holds and what may
 * be opened, so the two agree. Opening a received notice stores a read mark for that reader, which
 * the lists then report as is_read. Feedback is an ordinary staff notice sent to the platform, and
 * its replies are kept on the same record.
 */
import { FEEDBACK_STATE, type Notice, NOTICE_PICTURES, SEND_TO } from '@/contract/notices'
import { Customers } from '../books/tables/parties'
import { clock } from '../core/clock'
import { type Call, days, done, endpoint, found, rows, writing, writingOnce } from '../core/endpoints'
import { day, id, ids, ignored, longText, oneOf, refuse, required, text, texts } from '../core/fields'
import { paging, type Slice } from '../core/paging'
import { refuseUnknown } from '../core/references'
import { demand } from '../core/rights'
import { boxesOf } from './boxes'
import { Notices, NoticeTypes, ReadMarks, type StoredNotice } from './tables'

const TARGETS = Object.values(SEND_TO)

/**
 * Picks the fields a list may show, so that customer_ids, type_ids and replies stay out of the
 * answer.
 */
const listed = ({ id, title, add_time, file_url }: StoredNotice): Notice => ({ id, title, add_time, file_url })

const opened = (notice: StoredNotice) => ({
  ...listed(notice),
  content: notice.content,
  send_to: notice.send_to,
  appendix: notice.appendix ?? [],
})

/**
 * The result is a count used as a flag: 0 or 1, since notice_info adds no second mark for the same
 * reader.
 */
const isRead = ({ records, account: { user_id } }: Call, notice_id: number) => records.count(ReadMarks, { user_id, notice_id })

/**
 * Spreading false adds nothing, so platform entries go out without notice_id and content.
 */
const received = (call: Call, box: 'platform' | 'personal', page: Slice) =>
  call.records.find(Notices, { where: boxesOf(call)[box], ...page }).map((notice): Notice => ({
    ...listed(notice),
    is_read: isRead(call, notice.id),
    ...(box === 'personal' && { notice_id: notice.id, content: notice.content }),
  }))

export default {
  '/api/notice/get_list': endpoint('anyone', { page: paging() }, ({ page }, call) => rows(received(call, 'platform', page))),

  '/api/notice/get_my_list': endpoint('anyone', { page: paging() }, ({ page }, call) => rows(received(call, 'personal', page))),

  '/api/notice/get_send_list': endpoint(
    'anyone',
    { page: paging(), send_to: oneOf(['', ...TARGETS], '发送对象') },
    ({ page, send_to }, call) =>
      rows(call.records.find(Notices, { where: { ...boxesOf(call).sent, send_to: send_to || undefined }, ...page }).map(listed)),
  ),

  // The read mark is the reader's own affair, and no deed for the log.
  '/api/notice/notice_info': endpoint('anyone', { id: id('通知') }, ({ id }, call) => {
    const { records, account } = call
    // The notice must match at least one of the caller's boxes. One that belongs to a colleague
    // gets the same refusal as an id that does not exist.
    const notice = records.first(Notices, { id, any: Object.values(boxesOf(call)) }) ?? refuse('没有找到通知')
    // Notices written by staff get no mark. The isRead check keeps a second opening from adding
    // another.
    if (notice.source !== 'staff' && !isRead(call, id)) records.add(ReadMarks, { user_id: account.user_id, notice_id: id })
    return found(opened(notice))
  }),

  '/api/notice/add': writingOnce(
    'anyone',
    ({ send_to }) => (send_to === SEND_TO.platform ? '提交反馈' : '发送通知'),
    {
      title: required(text('标题', { max: 100 }), '标题'),
      title_url: text('标题链接'),
      type: ids('消息类型'),
      content: longText('消息正文'),
      send_to: oneOf(TARGETS, '发送对象'),
      user_id: ids('客户'),
      appendix: texts('图片'),
    },
    ({ type: type_ids, user_id: customers, ...letter }, call) => {
      // Every check comes before records.add, so a refused letter leaves nothing stored.
      const { records, account } = call
      const toCustomers = letter.send_to === SEND_TO.customers
      // The endpoint is open to anyone because all staff may send feedback. The right to write to
      // customers therefore has to be demanded here.
      if (toCustomers) demand(call, 'office.write')
      if (toCustomers && !type_ids.length) refuse('请至少选择一个消息类型')
      if (letter.appendix.length > NOTICE_PICTURES) refuse(`图片不能超过${NOTICE_PICTURES}张`)
      // Customers sent along with a letter to another target are dropped, not stored.
      const customer_ids = toCustomers ? customers : []
      // An id of 0 would pass for a customer and reach nobody.
      if (customer_ids.includes(0)) refuse('没有找到客户')
      refuseUnknown(records, Customers, '客户', customer_ids)
      // Types are optional for feedback, but any that are sent must exist.
      refuseUnknown(records, NoticeTypes, '消息类型', type_ids)
      // The first picture doubles as file_url, and a letter without pictures gets null. An empty
      // customer_ids on a letter to customers means that none were singled out.
      const { id } = records.add(Notices, {
        ...letter,
        source: 'staff',
        user_id: account.user_id,
        type_ids,
        customer_ids,
        file_url: letter.appendix[0] || null,
        add_time: clock.now(),
      })
      return done(toCustomers ? '已保存。客户接入商城后才能看到' : '已保存', 1, { id })
    },
  ),

  '/api/notice/notice_feeback': endpoint(
    'anyone',
    { page: paging(), start_date: day('开始日期'), end_date: day('结束日期'), type: ignored },
    ({ page, start_date, end_date }, call) =>
      rows(
        call.records
          .find(Notices, { where: { ...boxesOf(call).feedback, add_time: days(start_date, end_date) }, ...page })
          .map((notice): Notice => ({ ...listed(notice), back: FEEDBACK_STATE[notice.replies?.length ? 'answered' : 'open'] })),
      ),
  ),

  '/api/notice/notice_feeback_info': endpoint('anyone', { id: id('反馈') }, ({ id }, call) => {
    // The feedback box holds the caller's own letters to the platform, so a colleague's feedback
    // is refused as not found.
    const feedback = call.records.first(Notices, { id, ...boxesOf(call).feedback }) ?? refuse('没有找到反馈')
    // The replies field is absent until the first answer, hence the empty list.
    return found({ ...opened(feedback), replies: feedback.replies ?? [] })
  }),

  '/api/notice/get_type': endpoint('anyone', {}, (_, { records }) =>
    rows(records.find(NoticeTypes, { order: ['id'] }).map((type) => ({ ...type, supplier_id: records.company }))),
  ),

  // Its callers count only status 0 as success.
  '/api/notice/add_delete_type': writing(
    'office.write',
    ({ id }) => (id ? '删除消息类型' : '新增消息类型'),
    { id: id('消息类型'), type_name: text('类型名称', { max: 20 }) },
    ({ id, type_name }, { records }) => {
      // An id means deletion, and type_name is then ignored. Without an id the call adds a type,
      // whose name must be present and not yet in use.
      if (id) return records.remove(NoticeTypes, id) ? done('删除成功', 0, { id }) : refuse('没有找到消息类型')
      if (!type_name) refuse('类型名称不能为空')
      if (records.first(NoticeTypes, { type_name })) refuse('该类型已存在')
      return done('添加成功', 0, { id: records.add(NoticeTypes, { type_name }).id })
    },
  ),
}
