/*
 * Tests notices, feedback, quick replies and agents through the running app. The outcome is read
 * from the page, from the requests that were sent and from the service itself. Where a test needs
 * certain customers or types, `stubs` supplies them before the composer is opened.
 */
import { expect, test } from 'vitest'
import { supplierWorkbench } from '@/app/shell/store'
import { navigateBack } from '@/app/platform/page-stack'
import { find, modalText, openApp, path, seen, settle, tap, toastText, type } from '@/app/testing/app'
import { postNotice } from '@/service/notices/outside'
import { owner } from '@/service/testing/people'
import { paths } from './paths'

const ADD = '/api/notice/add'
/**
 * Goes back one page and waits until the page below has caught up.
 */
async function back() {
  navigateBack()
  await settle()
}

test('a platform notice is read, its file opened, and only its counter falls', async () => {
  const { service, open, opened } = await openApp()
  postNotice(owner(service), { title: '停电', content: '<p>周三上午</p>', file: { name: '安排.txt', content: Buffer.from('9点') } })
  await open(paths.menu)
  // Copies of the two numbers as they stand before reading; the store goes on changing.
  const { no_read_message_num, no_read_message_num_2 } = supplierWorkbench
  await tap('平台通知')
  // Opening the platform notices must leave the other counter alone.
  expect(supplierWorkbench.no_read_message_num_2).toBe(no_read_message_num_2)
  await tap('停电')
  expect(seen()).toMatch(/管理员收.*周三上午.*安排.txt/s)
  await tap('预览')
  // The file opens some time after the tap, so the check is repeated until it has.
  await expect.poll(() => opened).toHaveLength(1)
  await back()
  expect(find('停电').closest('article')!.textContent).toContain('已读')
  await back()
  // One notice was read, so its counter is lower by exactly 1.
  expect(supplierWorkbench.no_read_message_num).toBe(no_read_message_num - 1)
})

test('customers are ticked one by one, whatever their names and the search', async () => {
  const { stubs, requests, open } = await openApp(paths.sent)
  // Two customers share a name, and the third has brackets that would upset a search which took
  // its text for a pattern.
  const names = ['张记', '张记', '李 (总店)']
  stubs['/api/custom/get_customer_list'] = () => ({ status: 1, msg: '', data: names.map((name, at) => ({ name, customer_id: at + 1 })) })
  await open(paths.add)
  // The refusals come one at a time: first for the title, then for the type.
  await tap('提交')
  expect(toastText()).toBe('请填写标题')
  await type('请输入标题', '盘点停送')
  await tap('提交')
  expect(toastText()).toBe('请至少选择一个消息类型')
  await tap('请选择消息类型')
  await tap('配送安排')
  await tap('确定 1')

  await tap('不选则发送到全体')
  await tap('张记')
  await type('搜索抄送用户', '李(')
  await settle(500)
  await tap('李 (总店)')
  await tap('确定 2')
  await tap('提交')
  await tap('确定')
  // The ids are the positions counted from 1. The tapped 张记 is the second of the two and 李 the
  // third, which gives `2,3`; ticking by name would have mixed up the first two.
  expect(requests.filter(({ path }) => path === ADD)).toMatchObject([{ body: { user_id: '2,3', send_to: 'user', appendix: [] } }])
  expect(toastText()).toBe('已保存。客户接入商城后才能看到')
  expect(path()).toBe(paths.sent)
  expect(seen()).toContain('盘点停送')
})

test('a new type is added on the spot; with everybody unticked the notice goes to all, and says so', async () => {
  const { stubs, requests, open } = await openApp(paths.menu)
  stubs['/api/custom/get_customer_list'] = () => ({ status: 1, msg: '', data: [{ name: '张记', customer_id: 1 }] })
  await open(paths.add)
  await type('请输入标题', '放假')
  await tap('请选择消息类型')
  await tap('新增类型')
  await type('请输入类型名称', '节假日')
  await tap('确定')
  await tap('节假日')
  // The added type was ticked by its own tap, so the button counts 1.
  await tap('确定 1')
  await tap('不选则发送到全体')
  await tap('全选')
  // 全选 ticked the only customer and this tap unticks it again, so nobody is left.
  await tap('张记')
  await tap('提交')
  await tap('确定')
  // An empty `user_id` stands for everybody, which is why the message has to say so.
  expect(requests.find(({ path }) => path === ADD)!.body.user_id).toBe('')
  expect(toastText()).toContain('没有选择抄送用户，将默认发送到全体')
  expect(path()).toBe(paths.menu)
})

test('who has no types to choose from still writes to the platform; of thousands of customers only the first are drawn', async () => {
  const { stubs, requests, open } = await openApp(paths.menu)
  const data = Array.from({ length: 3000 }, (_, at) => ({ name: `第${at + 1}家`, customer_id: at + 1 }))
  stubs['/api/custom/get_customer_list'] = () => ({ status: 1, msg: '', data })
  // No types at all: the choice cannot be demanded of somebody who has none to choose from.
  stubs['/api/notice/get_type'] = () => ({ status: 0, msg: '', data: [] })
  await open(paths.add)
  await tap('不选则发送到全体')
  expect(seen()).not.toContain('第3000家')
  // The last customer is not drawn at first, but the search must still reach it.
  await type('搜索抄送用户', '3000')
  await settle(500)
  await tap('第3000家')
  await tap('确定 1')

  await type('请输入标题', '打不开报表')
  await tap('管理员')
  await tap('提交')
  await tap('确定')
  // A notice to the platform goes without the customer ticked earlier: `user_id` is empty again.
  expect(requests.filter(({ path }) => path === ADD)).toMatchObject([{ body: { send_to: 'admin', type: '', user_id: '' } }])
})

test('feedback needs only a title and waits for its reply', async () => {
  await openApp(paths.feedback)
  await tap('发送通知')
  await tap('清空')
  await type('请输入标题', '字太小')
  await tap('提交')
  await tap('确定')
  expect(find('字太小').closest('article')!.textContent).toContain('未回复')
  await tap('字太小')
  expect(seen()).toContain('来自于：自定义用户')
})

test('a quick reply without text is asked about; one saved untouched stays as it is', async () => {
  const { ask } = await openApp(paths.quickReplies)
  await tap('新增快捷回复')
  await type('（必填）', '稍等')
  await tap('提交')
  // An empty text only raises a question, and confirming it saves the reply.
  expect(modalText()).toContain('你可能忘了保存')
  await tap('确定')
  const before = ask('/api/notice/quick_reply').data
  // The new reply comes first in the list, with the values it gets when only a title is typed.
  expect(before[0]).toMatchObject({ title: '稍等', sort: 0, is_show: 1, type_id: 0 })

  await tap('春节暂停接单')
  await tap('提交')
  expect(path()).toBe(paths.quickReplies)
  expect(ask('/api/notice/quick_reply').data).toEqual(before)
})

test('an agent is named, saved untouched and deleted', async () => {
  const { ask } = await openApp(paths.agents)
  await tap('添加')
  await type('请输入名称', '小李')
  await tap('提交')
  // A name alone is not enough; an administrator has to be chosen too.
  expect(toastText()).toBe('请填写必填项')
  await tap('请选择管理员')
  await tap('何文斌')
  await tap('确定')
  await tap('提交')
  await settle(1000)
  const before = ask('/api/admin/kefu_list').data
  expect(before[0]).toMatchObject({ nickname: '小李', user_name: '何文斌', type: '1', is_online: 0 })

  await tap('小李')
  await tap('提交')
  await settle(1000)
  // Saving the agent untouched must leave the whole list as it was, online state included.
  expect(ask('/api/admin/kefu_list').data).toEqual(before)
  // The button is looked for inside the agent's own article, so that no other agent is deleted.
  await tap('删除', find('小李').closest('article')!)
  await tap('确定')
  expect(seen()).not.toContain('小李')
})
