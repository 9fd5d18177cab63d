/*
 * Checks notices, feedback, quick replies, agents, members' messages and the chat page against a
 * sample company. Most steps go through the endpoints as a staff member would call them. What the
 * platform or a member does comes from the helpers in outside, and a few tests look into the
 * records directly. Each test builds its own company, so counts in one do not depend on another.
 */
import { expect, test } from 'vitest'
import { Customers } from '../books/tables/parties'
import { serve } from '../core/server'
import { Accounts } from '../core/session'
import { Members } from '../members/tables'
import { colleague, named, owner } from '../testing/people'
import { sampleService } from '../testing/sample-company'
import { answerFeedback, leaveMessage, postNotice } from './outside'
import { Notices } from './tables'

/**
 * The pattern needs at least one character, so a refusal without a message fails the test.
 */
const REFUSED = { status: -1, msg: expect.stringMatching(/./) }
const LETTER = { title: '国庆', content: '<p>放假</p>' }

/**
 * The owner's call is spread into the result, so ask and records act for the owner. The colleague
 * has fewer rights, and the stranger stands outside this company.
 */
function company() {
  const service = sampleService()
  const admin = owner(service)
  return { admin, other: colleague(service), stranger: named(service, 'admin城东'), ...admin }
}
/**
 * The two figures are read through the home endpoint, which also covers the counting in
 * figures.ts.
 */
const unread = ({ ask }: ReturnType<typeof owner>, figure: 'plat_notice' | 'my_notice') =>
  Number(ask('/api/supplier/get_info').data[figure])

test('from a new type to notice, feedback, reading, quick reply and agent', () => {
  const { ask, admin, other } = company()
  expect(ask('/api/notice/add_delete_type', { type_name: '促销' }).status).toBe(0)
  const types = ask('/api/notice/get_type')
  expect(types.status).toBe(1)
  const type = types.data.find(({ type_name }) => type_name === '促销')!.id

  const notice = { ...LETTER, type, send_to: 'user', appendix: [] }
  // The same notice is sent twice. Both calls succeed, but the next line finds one record.
  for (const _ of [1, 2]) expect(ask('/api/notice/add', notice).status).toBe(1)
  expect(ask('/api/notice/get_send_list', { page: 1 }).data.filter(({ title }) => title === '国庆')).toHaveLength(1)

  // Sent to the platform, the same letter becomes feedback, and without replies it shows as
  // unanswered.
  ask('/api/notice/add', { ...notice, title: '建议', send_to: 'admin' })
  expect(ask('/api/notice/notice_feeback', { page: 1, limit: 10 }).data[0]).toMatchObject({ title: '建议', back: '未回复' })

  const { id } = ask('/api/notice/get_list', { page: 1 }).data.find(({ is_read }) => is_read === 0)!
  // Both counts are taken before the opening, to show that a read mark lowers the reader's figure
  // and leaves the colleague's alone.
  const [mine, theirs] = [unread(admin, 'plat_notice'), unread(other, 'plat_notice')]
  // The second opening must not count again: from 3 unread the figure goes to 2 and stays there.
  for (const _ of [1, 2]) {
    ask('/api/notice/notice_info', { id })
    expect(unread(admin, 'plat_notice')).toBe(mine - 1)
  }
  expect(unread(other, 'plat_notice')).toBe(theirs)

  // No type_id is sent, which is allowed: a quick reply may have no type.
  ask('/api/notice/quick_reply_add', { title: '你好', content: '<p>您好</p>', sort: 0, is_show: 1 })
  expect(ask('/api/notice/quick_reply', { page: 1, limit: 10 }).data).toContainEqual(expect.objectContaining({ title: '你好' }))
  ask('/api/admin/kefu_add', { is_online: '1', user_id: other.user_id, nickname: '小陈', type: '1' })
  expect(ask('/api/admin/kefu_list').data[0]).toMatchObject({ nickname: '小陈', type_desc: '销售', user_name: other.user_name })
})

test('a notice opens only for whoever sent or received it', () => {
  const { admin, other, stranger } = company()
  // The notice goes to the colleague, so even the owner may not open it.
  const personal = postNotice(admin, LETTER, other.user_id).id
  const feedback = other.ask('/api/notice/add', { ...LETTER, send_to: 'admin' }).data.id
  for (const id of [personal, feedback]) {
    expect(admin.ask('/api/notice/notice_info', { id })).toMatchObject(REFUSED)
    expect(admin.ask('/api/notice/notice_feeback_info', { id })).toMatchObject(REFUSED)
  }
  // Without a user_id the notice is for all staff of the company, and the stranger is not among
  // them.
  expect(stranger.ask('/api/notice/notice_info', { id: postNotice(admin, LETTER).id })).toMatchObject(REFUSED)

  expect(unread(other, 'my_notice')).toBe(1)
  // This opening sets the read mark that the next two expectations rely on.
  expect(other.ask('/api/notice/notice_info', { id: personal }).data).toMatchObject({ ...LETTER, file_url: null })
  expect(other.ask('/api/notice/get_my_list').data).toMatchObject([{ notice_id: personal, is_read: 1 }])
  expect(unread(other, 'my_notice')).toBe(0)

  // A reply without a file stores an empty file_url, while a notice without one stores null.
  answerFeedback(admin, feedback, { title: '收到', content: '' })
  expect(other.ask('/api/notice/notice_feeback').data).toMatchObject([{ back: '已回复' }])
  expect(other.ask('/api/notice/notice_feeback_info', { id: feedback }).data.replies).toMatchObject([{ title: '收到', file_url: '' }])
})

test('a notice to customers needs the right, a type, and customers of this company', () => {
  const { ask, other, records } = company()
  const { customer_id } = records.first(Customers)!
  const notice = { ...LETTER, send_to: 'user', type: ask('/api/notice/get_type').data[0]!.id }
  const before = records.count(Notices)
  // The colleague lacks office.write, which a letter to customers demands.
  expect(other.ask('/api/notice/add', notice)).toMatchObject(REFUSED)
  // The faults in turn: a blank title, no type, an unknown type, one unknown customer beside a
  // known one, and four pictures, since the string spreads into four entries.
  for (const fault of [{ title: ' ' }, { type: '' }, { type: 9999 }, { user_id: `${customer_id},99999` }, { appendix: [...'abcd'] }])
    expect(ask('/api/notice/add', { ...notice, ...fault })).toMatchObject(REFUSED)
  // An equal count shows that no refused letter was stored.
  expect(records.count(Notices)).toBe(before)

  ask('/api/notice/add', { ...notice, user_id: customer_id, appendix: ['/a.jpg', '/b.jpg'] })
  // first has no condition here and is expected to return the notice just added.
  expect(records.first(Notices)).toMatchObject({ customer_ids: [customer_id], file_url: '/a.jpg', appendix: ['/a.jpg', '/b.jpg'] })
})

test('an account in use is an agent once', () => {
  const { ask, admin, other, stranger, records } = company()
  const agent = { is_online: '1', user_id: other.user_id, nickname: '小陈', type: '1' }
  const { id } = ask('/api/admin/kefu_add', agent).data
  const second = ask('/api/admin/kefu_add', { ...agent, user_id: admin.user_id }).data.id
  // The faults in turn: a second agent for the same account, another agent moved to that account,
  // and an account from outside the company.
  for (const fault of [{ nickname: '老陈' }, { id: second }, { user_id: stranger.user_id }])
    expect(ask('/api/admin/kefu_add', { ...agent, ...fault })).toMatchObject(REFUSED)

  records.change(Accounts, other.user_id, { is_enabled: 0 })
  // The account is closed by now, but user_id is unchanged, so the agent can still be set offline.
  expect(ask('/api/admin/kefu_add', { ...agent, id, is_online: '0' }).status).toBe(1)
  expect(ask('/api/admin/kefu_del', { id }).status).toBe(1)
  // With the agent deleted this is a new one, so the closed account is checked and refused.
  expect(ask('/api/admin/kefu_add', { ...agent, nickname: '老陈' }).msg).toBe('该管理员已停用')
})

test("members' messages are found by kind and state", () => {
  const { ask, admin, records } = company()
  const { id } = leaveMessage(admin, records.first(Members)!, { msg_type: 2, msg_title: '晚到', msg_content: '等了一上午' })
  // True if the new message is in the filtered list and shown as unread.
  const has = (filter: object) => ask('/api/custom/message_list', filter).data.some((row) => row.id === id && row.status === '未读')
  // The message has kind 2 and is unread, so it passes with no filter and with its own values, and
  // drops out for kind 1 or state 2.
  expect([{}, { msg_type: '2', msg_status: '1' }, { msg_type: '1' }, { msg_status: '2' }].map(has)).toEqual([true, true, false, false])
})

test('the chat page checks token and account', async () => {
  const { service, user_id, app_token, other } = company()
  const server = await serve(service, { app: '', appSettings: {} })
  const open = (user: number, token: string) => server.inject(`/api/chat/index_mobile/user_id/${user}/app_token/${token}`)
  expect((await open(user_id, app_token)).body).toContain('会话功能尚未接入')
  // A wrong token gives 401. A valid token with another person's user_id gives 400.
  expect((await open(user_id, 'x')).statusCode).toBe(401)
  expect((await open(other.user_id, app_token)).statusCode).toBe(400)
})
