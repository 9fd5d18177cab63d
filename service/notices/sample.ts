/*
 * Fills the sample company with notices, feedback, quick replies, members' messages and agents.
 * What staff do goes through the endpoints, so their checks apply, while letters from the platform
 * and from members come from the helpers in outside. Dates are set by running a step some days
 * back.
 */
import { MESSAGE_STATE, SEND_TO } from '@/contract/notices'
import type { Sample } from '../core/sample'
import { Members } from '../members/tables'
import furnishing from './furnishing'
import { answerFeedback, leaveMessage, postNotice } from './outside'

/**
 * Members must exist first, because make takes the senders of the messages from them.
 */
export const needs = ['members']

/**
 * Each paragraph is wrapped in its own p element and the results are joined without a gap.
 */
const letter = (title: string, ...paragraphs: string[]) => ({ title, content: paragraphs.map((text) => `<p>${text}</p>`).join('') })
const file = (name: string, text: string) => ({ name, content: Buffer.from(text) })

function receive(sample: Sample) {
  // The rest holds the letter and an optional user_id. Without one the notice goes to all staff.
  const post = (days: number, ...notice: [Parameters<typeof postNotice>[1], number?]) =>
    sample.daysAgo(days, 9, () => postNotice(sample, ...notice))
  const { user_id } = sample.account
  const read = [
    post(21, letter('欢迎使用', '开单、发货、收款都可以在手机上完成。', '使用中遇到问题，请通过“意见反馈”告诉我们。')),
    post(12, letter('店铺资料审核通过', '您提交的营业执照和食品经营许可证已审核通过。'), user_id),
  ]
  // The two oldest notices are opened and so count as read. Those posted below stay unread.
  for (const { id } of read) sample.ask('/api/notice/notice_info', { id })
  post(4, {
    ...letter('关于开展食品安全自查的通知', '请各商户在本月底前对照附件完成自查。', '临期商品须单独存放，过期商品立即下架。'),
    file: file('食品安全自查表.txt', '1. 进货票据齐全\n2. 冷库温度每日记录\n3. 临期商品单独存放\n'),
  })
  post(1, letter('系统维护通知', '本周日凌晨2:00至3:00进行系统维护，期间商城暂停下单。'))
  post(1, letter('食品经营许可证即将到期', '您店铺的食品经营许可证将在60天后到期，请及时办理延续并更新店铺资料。'), user_id)
  post(2, letter('请完善个人资料', '请上传头像，方便客户认出您。'), sample.as('李想').account.user_id)
}

function write(sample: Sample) {
  // Three types are created but two names are bound, as no letter uses the third.
  const [delivery, prices] = ['配送安排', '价格调整', '新品到货'].map(
    (type_name) => sample.ask('/api/notice/add_delete_type', { type_name }).id,
  )
  // Feedback passes undefined as its type, which the endpoint accepts for letters to the platform.
  const send = (days: number, send_to: string, type: number | undefined, text: ReturnType<typeof letter>) =>
    sample.daysAgo(days, 10, () => sample.ask('/api/notice/add', { ...text, send_to, type })).id

  const answered = send(9, SEND_TO.platform, undefined, letter('对账单怎样发给客户', '月底有食堂要书面对账单，请问在哪里导出？'))
  sample.daysAgo(8, 14, () =>
    answerFeedback(sample, answered, {
      ...letter('回复：对账单怎样发给客户', '您好，步骤见附件，如有疑问请再联系我们。'),
      file: file('对账步骤.txt', '1. 选择客户和起止日期\n2. 核对单据\n3. 发给客户确认\n'),
    }),
  )
  send(6, SEND_TO.customers, prices, letter('食用油价格调整', '因厂家调价，下月1日起5升装食用油每桶上调2元，本月订单仍按原价。'))
  send(3, SEND_TO.platform, undefined, letter('希望增加语音开单', '业务员在店里腾不出手，希望能说一句话就加好商品。'))
  send(2, SEND_TO.customers, delivery, letter('下单时间提醒', '当天16:00前下单，次日上午送达；16:00后的订单顺延至次日下午。'))
}

/**
 * Columns are type, title, text and is_show. The last reply is hidden.
 */
const QUICK_REPLIES = [
  ['问候', '欢迎光临', '您好，这里是永顺食品批发，请问需要点什么？', 1],
  ['配送', '送货时间', '当天16:00前下单，次日上午送达。', 1],
  ['售后', '破损处理', '请拍照发给我们，下次送货时为您更换。', 1],
  ['订货', '春节暂停接单', '除夕至初三暂停接单，初四恢复。', 0],
] as const

/**
 * The first column is msg_type. Position matters too, as it sets a message's date and whether it
 * is read.
 */
const MESSAGES = [
  [1, '送货请走后门', '前门在修路，这周送货请走后巷，到了打电话。'],
  [4, '大米有一袋破了', '昨天送的大米有一袋封口裂开，麻烦下次带一袋来换。'],
  [3, '能开专票吗', '我们单位报销要增值税专用发票，请问需要提供什么资料？'],
  [2, '送货晚了两个小时', '说好九点到，十一点才来，耽误了午市备菜。'],
  [5, '求购高筋面粉', '每月大约要40袋25公斤装的，有货请报个价。'],
] as const

const AGENTS = [
  ['王海燕', '会员客服小王', '2', '0'],
  ['周敏', '订货客服小周', '1', '1'],
] as const

export function make(sample: Sample) {
  receive(sample)
  write(sample)

  sample.furnish(furnishing)
  const types = sample.ask('/api/notice/reply_type_list')
  QUICK_REPLIES.forEach(([type, title, text, is_show], at) => {
    const { type_id } = types.find(({ type_name }) => type_name === type)!
    sample.ask('/api/notice/quick_reply_add', { ...letter(title, text), type_id, sort: at + 1, is_show })
  })

  // Each message takes its own member, so at least five are needed.
  const members = sample.records.find(Members, { order: ['id'], limit: MESSAGES.length })
  // With five messages the first lies 5 days back and the last 1 day. Indexes 0 to 2 are stored as
  // read, 3 and 4 as unread.
  MESSAGES.forEach(([msg_type, msg_title, msg_content], at) =>
    sample.daysAgo(MESSAGES.length - at, 11 + at, () =>
      leaveMessage(sample, members[at]!, { msg_type, msg_title, msg_content }, at < 3 ? MESSAGE_STATE.read : MESSAGE_STATE.unread),
    ),
  )

  // Each name must be a different enabled account, or kefu_add refuses it.
  for (const [name, nickname, type, is_online] of AGENTS)
    sample.ask('/api/admin/kefu_add', { user_id: sample.as(name).account.user_id, nickname, type, is_online })
}
