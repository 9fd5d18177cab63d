import { expect, test } from 'vitest'
import { modalText, openApp, path, seen, settle, tap, toastText, type } from '@/app/testing/app'
import { checkBooks } from '@/service/books/check/check-books'
import { paths } from './paths'

test('an opening receivable is entered, passed, and found among the passed', async () => {
  const { ask, service } = await openApp(paths.receivables)
  ask('/api/custom/add_edit', { name: '搬家前的老客户' })
  await tap('添加期初应收款')
  await tap('确定')
  expect(toastText()).toBe('还没选客户呢~')
  for (const step of ['点击选择客户', '搬家前的老客户', '确定', '确定']) await tap(step)
  expect([path(), toastText()]).toEqual([paths.addReceivable, '请输入金额，不能为0'])
  await type('请输入金额', '３００。５')
  await tap('确定')
  await settle(1500)
  expect([path(), seen()]).toEqual([paths.receivables, expect.stringMatching(/搬家前的老客户\s*¥300\.50/)])

  await tap('通过', document.querySelector('.document-card')!)
  expect(modalText()).toBe('确定要通过？')
  await tap('确定')
  expect(toastText()).toBe('通过成功')
  await tap('已通过')
  expect(seen()).toMatch(/搬家前的老客户.*审核员\s*admin/s)
  checkBooks(service)
})

test('an opening payable that is sent twice is entered once, and waits in front', async () => {
  const { ask } = await openApp(paths.payables)
  const { suppliers_name } = ask('/api/suppliers/get_list').data[0]!
  const waiting = () => ask('/api/beginning/beginning_pay_list', { status: 0, limit: 50 }).data.length
  const before = waiting()
  for (const step of ['已通过', '添加期初应付款', '点击选择供货商', suppliers_name, '确定']) await tap(step)
  await type('请输入金额', '80.55')
  for (const step of ['确定', '确定']) await tap(step)
  await settle(1500)
  expect([path(), waiting(), seen()]).toEqual([paths.payables, before + 1, expect.stringContaining('¥80.55')])
})

test('an adjustment shows its file and is decided by the endpoint of its side', async () => {
  const { requests } = await openApp(paths.adjustments)
  await tap('拒绝', document.querySelector('.document-card')!)
  await tap('确定')
  expect(JSON.stringify(requests)).toContain('beginning_pay_audit_confirm')
  await tap('查看附件')
  expect([path(), seen()]).toEqual([paths.attachment, expect.stringContaining('潮江春酒楼对账单.txt')])
})

test('a kind of counterpart brings its first party, and taking it back lifts both', async () => {
  const { ask, requests } = await openApp(paths.warranties)
  await tap('筛选')
  await tap('供货商')
  const { suppliers_id } = ask('/api/suppliers/get_list').data[0]!
  expect(requests.at(-1)!.body).toMatchObject({ contact_name: '1', contact_id: suppliers_id })
  await tap('客户')
  const { customer_id } = ask('/api/custom/get_customer_list', { page: '1' }).data[0]!
  expect(requests.at(-1)!.body).toMatchObject({ contact_name: '2', contact_id: customer_id })
  await tap('清空筛选条件')
  expect(requests.at(-1)!.body).toMatchObject({ contact_name: '', contact_id: '' })
})
