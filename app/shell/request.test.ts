import { expect, test } from 'vitest'
import { askName } from '@/app/controls/record/sheet-form'
import { replaceDevice, storage } from '@/app/platform/device'
import { dialogs, modal } from '@/app/platform/dialogs'
import { navigateBack, pages, pressBack, setAside, takeUp, topPage } from '@/app/platform/page-stack'
import { find, modalText, openApp, path, seen, settle, tap, toastText, type } from '@/app/testing/app'
import { hashPassword } from '@/service/core/passwords'
import { Accounts } from '@/service/core/session'
import { named } from '@/service/testing/people'
import { askService, SIGN_IN_PAGE, Unanswered } from './request'
import { goOn, takeOver, userStore } from './store'

type Stubs = Awaited<ReturnType<typeof openApp>>['stubs']
/** The next request to this endpoint is carried out, and its answer gets lost. */
const loseAnswer = (stubs: Stubs, path: string) => {
  stubs[path] = (_, answer) => {
    answer()
    delete stubs[path]
    throw new Error('lost')
  }
}

test('what a failing service or a gateway sends is no reply, and one message tells of a lost network', async () => {
  await openApp()
  for (const answer of [
    { status: 502, body: '<html>Bad gateway</html>' },
    { status: 500, body: { status: 1, msg: '', data: '' } },
    { status: 200, body: { statusCode: '404' } },
    { status: 200, body: [] },
  ]) {
    dialogs.toast = undefined
    replaceDevice({ post: async () => answer })
    await expect(askService('/api/custom/pay')).rejects.toThrow(Unanswered)
    expect(toastText()).toBe('很抱歉，服务器请求失败，请联系技术人员处理')
  }
  // Some networks answer everything with a page of their own.
  for (const post of [() => Promise.reject(new Error('offline')), async () => ({ status: 200, body: '<html>欢迎使用无线网络</html>' })]) {
    replaceDevice({ post })
    await Promise.allSettled([askService('/api/custom/pay'), askService('/api/order/add')])
    await settle()
    expect(dialogs.modals).toHaveLength(1)
    await tap('确定')
  }
})

test('whoever is writing something is not told to leave it for a list that did not come', async () => {
  const { open, stubs } = await openApp()
  stubs['/api/admin/role_list'] = () => Promise.reject(new Error('lost'))
  for (const [typed, told] of [
    ['', '请退出重新进入'],
    ['要换新货架', '填写的内容还在'],
  ] as const) {
    await open('pages7-business/add-customer-admin-process/add-customer-admin-process', { customer_id: 1 })
    await type('这次拜访谈了什么', typed)
    await askService('/api/admin/role_list').catch(() => {})
    await settle()
    expect(modalText()).toContain(told)
    await tap('确定')
  }
})

test('a sign-in that has ended leads to the sign-in page once, free of marks; a late answer to it disturbs no later one', async () => {
  const { stubs, service, restart } = await openApp()
  const ended = { status: -2, msg: '请重新登录', data: '' }
  let answerLate = () => {}
  stubs['/api/order/get_list'] = () => new Promise((resolve) => (answerLate = () => resolve(ended)))
  const late = expect(askService('/api/order/get_list')).rejects.toThrow(Unanswered)
  stubs['/api/supplier/change_login'] = stubs['/api/custom/pay'] = () => ended
  await tap('切换店铺')
  await tap('永顺食品城东店')
  expect([path(), dialogs.masks]).toEqual(['pages/index/login/login', []])
  const page = topPage()
  void askService('/api/custom/pay')
  await settle()
  expect(topPage()).toBe(page)

  const token = storage.get('app_token')
  takeOver(service.handle('/api/index/login', { user_name: 'admin', password: 'password' }).data as never)
  expect(storage.get('app_token')).not.toBe(token)
  await restart('pages/index/new-home')
  answerLate()
  await late
  expect(path()).toBe('pages/index/new-home')
})

test('a form that was open when the sign-in ended is sent once the same person is back; nobody else finds it', async () => {
  const { service, ask, open } = await openApp()
  const paid = () => ask('/api/custom/arrears_log', { customer_id: 1, limit: 50 }).data as { price: string }[]
  const before = paid().length
  const { records, user_id } = named(service, '刘芳')
  records.change(Accounts, user_id, { password: hashPassword('password') })
  storage.set('agreement_read', 1)
  const signIn = async (name: string) => {
    await type('请输入账号', name)
    await type('请输入密码', 'password')
    await tap('登录')
  }
  const payAfterTheEnd = async () => {
    await open('pages7-business/business_management/customer_management/customer_pay/customer_pay?customer_id=1')
    await type('0.00', '10')
    await tap('现金')
    service.sessions.close(storage.get('app_token')!)
    await tap('确认')
    expect([path(), seen()]).toEqual(['pages/index/login/login', expect.not.stringContaining('现金')])
  }
  await payAfterTheEnd()
  await signIn('admin')
  expect([toastText(), paid().length]).toEqual(['付款成功', before + 1])

  await payAfterTheEnd()
  await signIn('刘芳')
  expect([path(), pages.aside, paid().length]).toEqual(['pages/index/new-home', [], before + 1])
})

test('a question waits with what was typed, and is closed as soon as somebody else is there, before their first page has come', async () => {
  await openApp()
  void askName({ title: '部门', placeholder: '请输入部门名称', send: () => askService('/api/supplier/get_info') })
  await settle()
  await type('请输入部门名称', '仓储')
  const typed = () => dialogs.modals.map(({ text }) => text)
  await setAside(SIGN_IN_PAGE)
  expect(typed()).toEqual([])
  await goOn(userStore.user_info.user_id)
  expect(typed()).toEqual(['仓储'])

  let isAnswered = false
  void modal({ content: '网络异常', cancel: false }).then(() => (isAnswered = true))
  await setAside(SIGN_IN_PAGE)
  void goOn(0)
  expect([pages.aside, takeUp(), typed()]).toEqual([[], false, []])
  await settle()
  expect(isAnswered).toBe(true)
})

test('a save whose answer got lost is booked once, whatever was typed since; the next one is a booking of its own', async () => {
  const { stubs, ask, restart } = await openApp()
  const paid = () => (ask('/api/custom/arrears_log', { customer_id: 1, limit: 50 }).data as { price: string }[]).map(({ price }) => price)
  const PAY = '/api/custom/pay'
  const before = paid().length
  const latest = () => paid().slice(0, paid().length - before)
  const pay = async (price: string) => {
    await restart('pages7-business/business_management/customer_management/customer_pay/customer_pay?customer_id=1')
    await type('0.00', price)
    await tap('现金')
    await tap('确认')
  }
  const lose = () => loseAnswer(stubs, PAY)

  lose()
  await pay('10')
  expect(modalText()).toContain('请在本页再提交一次')
  await tap('确定')
  await tap('确认')
  expect([toastText(), latest()]).toEqual(['付款成功', ['-10.00']])
  // Filled in alike, within the same minute.
  await pay('10')
  expect(latest()).toEqual(['-10.00', '-10.00'])

  lose()
  await pay('20')
  await tap('确定')
  await type('0.00', '30')
  await tap('确认')
  expect(modalText()).toContain('之后的改动没有保存')
  await tap('知道了')
  await settle(1900)
  expect([latest(), path()]).toEqual([
    ['-20.00', '-10.00', '-10.00'],
    'pages7-business/business_management/customer_management/customer_management',
  ])
})

test('what was agreed to is asked once: a payment whose answer got lost after that is told as done', async () => {
  const { stubs, ask, restart } = await openApp()
  const paid = () => (ask('/api/custom/arrears_log', { customer_id: 1, limit: 50 }).data as { price: string }[]).length
  const before = paid()
  await restart('pages7-business/business_management/customer_management/customer_pay/customer_pay?customer_id=1')
  await type('0.00', '900000')
  await tap('确认')
  expect([toastText(), modalText()]).toEqual(['请选择付款方式', undefined])
  await tap('现金')
  await tap('确认')
  expect(modalText()).toContain('仍要登记吗？')
  loseAnswer(stubs, '/api/custom/pay')
  replaceDevice({ networkType: async () => 'none' })
  await tap('确定')
  expect([modalText(), paid()]).toEqual([expect.stringContaining('请在本页再提交一次'), before + 1])
  await tap('确定')
  pressBack()
  await settle()
  expect(modalText()).toContain('可能已经保存')
  await tap('继续填写')
  await tap('确认')
  expect([toastText(), modalText(), paid()]).toEqual(['付款成功', undefined, before + 1])
})

test('a form that asks a last question before it sends is still the same form when it is sent again', async () => {
  const { stubs, service } = await openApp('pages19-platform-message/add-notice-notice-feeback/add-notice-notice-feeback')
  const written = () => service.store.statement(`SELECT id FROM notices`).all().length
  const before = written()
  const send = async (title: string) => {
    await type('标题', title)
    await tap('提交')
    await tap('确定')
  }
  loseAnswer(stubs, '/api/notice/add')
  await send('打印太慢')
  await tap('确定')
  await send('打印很慢')
  expect([written() - before, modalText()]).toEqual([1, expect.stringContaining('之后的改动没有保存')])
})

test('a sheet that is opened anew is another form, also after an answer got lost', async () => {
  const { stubs, ask } = await openApp('pages7-business/business_management/dealer_group/dealer_group')
  loseAnswer(stubs, '/api/dealer/add_edit_cat')
  const add = async (name: string) => {
    await tap('新建分组', document.querySelector('.foot')!)
    await type('分组名称', name)
    await tap('保存')
  }
  await add('华南')
  await tap('确定')
  await tap('关闭')
  await tap('离开')
  expect(seen()).toContain('华南')
  await add('华北')
  expect(JSON.stringify(ask('/api/dealer/cat_list'))).toMatch(/华南.*华北|华北.*华南/)
})

test('a sheet that was sent as it opened, and got no answer, is not left unasked; the list then shows what became of it', async () => {
  const { stubs } = await openApp('pages7-business/business_management/offline_order/offline_order?tab=3')
  const order = () => find('潮江春酒楼').closest('article')!
  await tap('收款', order())
  loseAnswer(stubs, '/api/order/add_edit_cash_form')
  await tap('确认收款')
  await tap('确定')
  await tap('关闭')
  expect(modalText()).toContain('可能已经保存')
  await tap('离开')
  expect(order().textContent).toContain('收款单待审核')
})

test('whoever is about to leave while a save is under way learns first what became of it', async () => {
  const { stubs } = await openApp('pages7-business/business_management/dealer_group/dealer_group')
  let end = (_: unknown) => {}
  stubs['/api/dealer/add_edit_cat'] = () => new Promise((resolve) => (end = resolve))
  async function leaveMeanwhile(answer: () => unknown) {
    await tap('保存')
    await tap('关闭')
    expect(modalText()).toContain('可能已经保存')
    end(answer())
    await settle()
    return (find('请输入分组名称') as HTMLInputElement).value
  }
  await tap('新建分组', document.querySelector('.foot')!)
  await type('分组名称', '华南')
  expect(await leaveMeanwhile(() => ({ status: -1, msg: '名称已存在' }))).toBe('华南')
  expect([modalText(), toastText()]).toEqual([undefined, '名称已存在'])
  expect(await leaveMeanwhile(() => Promise.reject(new Error('lost')))).toBe('华南')
  expect(modalText()).toContain('填写的内容还在')
  await tap('确定')
})

test('whoever left a sheet before its answer got lost is not told to send it again', async () => {
  const { stubs } = await openApp('pages7-business/business_management/dealer_group/dealer_group')
  let lose = () => {}
  stubs['/api/dealer/add_edit_cat'] = (_, answer) =>
    new Promise((_, reject) => {
      // A slow line brings it to the service only by then.
      lose = () => {
        answer()
        reject(new Error('lost'))
      }
    })
  await tap('新建分组', document.querySelector('.foot')!)
  await type('分组名称', '华南')
  await tap('保存')
  await tap('关闭')
  await tap('离开')
  lose()
  await settle()
  expect([modalText(), seen()]).toEqual([expect.stringContaining('可能已经保存'), expect.stringContaining('华南')])
  await tap('确定')
})

test('whoever left a sheet before it was refused reads what was not stored', async () => {
  const { stubs } = await openApp('pages7-business/business_management/dealer_group/dealer_group')
  let refuse = (_: unknown) => {}
  stubs['/api/dealer/add_edit_cat'] = () => new Promise((resolve) => (refuse = resolve))
  await tap('新建分组', document.querySelector('.foot')!)
  await type('分组名称', '华南')
  await tap('保存')
  await tap('关闭')
  await tap('离开')
  refuse({ status: -1, msg: '名称已存在' })
  await settle()
  expect(modalText()).toBe('经销商分组：名称已存在')
})

test('a payment or decision whose answer got lost shows in the lists, and is told as done where it is sent again', async () => {
  const { stubs, open } = await openApp('pages7-business/business_management/supplier_management/supplier_management')
  const card = (name: string) => find(name).closest('article')!
  loseAnswer(stubs, '/api/suppliers/pay')
  await tap('付款', card('北大荒杂粮直供站'))
  await type('0.00', '100')
  await tap('现金')
  await tap('确认')
  await tap('确定')
  navigateBack()
  await settle()
  expect(card('北大荒杂粮直供站').textContent).toContain('2,250.00')

  await open('pages6-beginning/beginning_management/opening_payable/opening_payable')
  const LIST = '/api/beginning/beginning_pay_list'
  const pass = async () => {
    await tap('通过', card('清泉饮料有限公司'))
    await tap('确定')
  }
  loseAnswer(stubs, '/api/beginning/beginning_pay_audit')
  stubs[LIST] = () => Promise.reject(new Error('offline'))
  await pass()
  await tap('确定')
  delete stubs[LIST]
  await pass()
  expect(toastText()).toBe('通过成功')
  expect(seen()).not.toContain('清泉饮料有限公司')

  await open('page-integrate-finance/finance-order-audit/finance-order-audit')
  loseAnswer(stubs, '/api/finance/offline_audit')
  await tap('拒绝', card('西丽晨光便利店'))
  await type('请输入备注', '价格太低')
  await tap('确定')
  await tap('确定')
  await tap('取消')
  expect(seen()).not.toContain('西丽晨光便利店')
})
