import { expect, test } from 'vitest'
import { find, modalText, openApp, path, seen, settle, tap, toastText, type } from '@/app/testing/app'
import { paths } from './paths'

test('a bank account is added from its tab and deleted there', async () => {
  await openApp(paths.accounts)
  await tap('网银')
  await tap('添加网银账号')
  await type('请输入网银银行', '建设银行')
  await type('请输入网银支行', '福田支行')
  await tap('保存')
  expect(toastText()).toBe('网银户名 网银账号不能为空')
  await type('请输入网银户名', '永顺')
  await type('请输入网银账号', '62170001')
  await tap('保存')
  await settle(1000)
  expect([path(), seen()]).toEqual([paths.accounts, expect.stringContaining('不可用')])

  await tap('删除', find('建设银行').closest('article')!)
  await tap('确定')
  expect(seen()).not.toContain('建设银行')
})

test('an account that is saved untouched stays as it was', async () => {
  const { ask, open } = await openApp()
  const stored = () => ask('/api/finance/get_pay_info', { pay_type: 'weixin' }).data
  const before = stored()
  await open(paths.editWeixin, { pay_id: 14 })
  await tap('保存')
  expect([toastText(), stored()]).toEqual(['保存成功', before])
  await settle(1000)
  expect([path(), find('微信').closest('button')!.getAttribute('aria-selected')]).toEqual([paths.accounts, 'true'])
})

test('a refused agent keeps what was typed, and staff are imported by ticking or all at once', async () => {
  const { stubs, ask } = await openApp(paths.agents)
  const agents = () => ask('/api/finance/agent_list', { limit: 200 }).data.length
  const before = agents()
  stubs['/api/finance/agent_add_edit'] = () => ({ status: -1, msg: '不能添加', data: '' })
  await tap('添加经办人')
  await type('请输入名称', '老周')
  await tap('确定')
  expect([toastText(), (find('请输入名称') as HTMLInputElement).value]).toEqual(['不能添加', '老周'])
  await tap('取消')
  await tap('离开')

  await tap('从管理员导入')
  await tap('选择导入现有管理员为经办人')
  await tap('导入')
  expect(toastText()).toBe('请先选择管理员')
  await tap('吴磊')
  stubs['/api/admin/agent_insert_batch'] = (_, answer) => {
    delete stubs['/api/admin/agent_insert_batch']
    answer()
    throw new Error('lost')
  }
  await tap('导入(1)')
  await tap('确定')
  await tap('关闭')
  expect(modalText()).toContain('可能已经保存')
  await tap('离开')
  expect([agents(), document.querySelector('article')!.textContent]).toEqual([before + 1, expect.stringContaining('吴磊')])

  await tap('从管理员导入')
  await tap('全部导入现有管理员为经办人')
  await tap('确定')
  // Whoever was an agent before is not there twice.
  const named = ask('/api/finance/agent_list', { limit: 200 }).data.map(({ agent_name }) => agent_name)
  const staff = ask('/api/admin/admin_list', { page: '0' }).data.map(({ user_name }) => user_name)
  expect(staff.map((name) => named.filter((each) => each === name).length)).toEqual(staff.map(() => 1))
})

test('petty cash shows what was just added, and a recharge takes nothing', async () => {
  const { open, requests } = await openApp(paths.pettyCash)
  await tap('增加备用金', document.querySelector('.foot')!)
  await type('请输入金额', '200.5')
  await tap('确定')
  expect(seen()).toContain('+¥200.50')

  await open(paths.recharge)
  const asked = requests.length
  await tap('提交')
  expect([toastText(), requests.length]).toEqual(['暂未开通在线充值', asked])
})

test('petty cash that was added shows, also where the sheet was closed before its answer got lost', async () => {
  const { stubs } = await openApp(paths.pettyCash)
  let lose = (_: Error) => {}
  stubs['/api/finance/petty_cash_add'] = (_, answer) => {
    answer()
    return new Promise((_, reject) => (lose = reject))
  }
  await tap('增加备用金', document.querySelector('.foot')!)
  await type('请输入金额', '200.5')
  await tap('确定')
  await tap('关闭')
  await tap('离开')
  lose(new Error('lost'))
  await settle()
  // Whoever filled it in anew would book it twice.
  expect([modalText(), seen()]).toEqual([expect.stringContaining('可能已经保存，请先核对'), expect.stringContaining('+¥200.50')])
})
