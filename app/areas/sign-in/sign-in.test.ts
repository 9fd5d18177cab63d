import { expect, test, vi } from 'vitest'
import { paths as customersPaths } from '@/app/areas/customers/paths'
import { modalText, openApp, path, seen, settle, tap, toastText, type } from '@/app/testing/app'
import { replaceDevice, storage } from '@/app/platform/device'
import { address, topPage } from '@/app/platform/page-stack'
import { askService } from '@/app/shell/request'
import { enter } from '@/app/start'
import { hashPassword } from '@/service/core/passwords'
import { Accounts } from '@/service/core/session'
import { named } from '@/service/testing/people'
import { PASSWORD } from '@/service/testing/sample-company'

const LINKED = 'pages-sys-config/setting-index'
const MOBILE = '13512345678'

test('a company signs up, its founder sets a password and signs in', async () => {
  const { service, open, requests, ask } = await openApp(undefined, { signedIn: false })
  const textedCode = () => /\d{6}/.exec(service.outbox.at(-1)!.text)![0]
  await tap('注册申请')
  await tap('立即提交')
  expect(toastText()).toBe('请阅读勾选同意用户注册协议')
  await tap('已阅读并同意')
  await type('请输入公司全称', '百味食品商行')
  await type('请输入手机号', '12345678901')
  await tap('发送验证码')
  expect(toastText()).toBe('手机号格式不对')
  await type('请输入手机号', MOBILE)
  await tap('发送验证码')
  await tap('180s再获取')
  expect(requests.filter(({ path }) => path.endsWith('send_msg_code'))).toHaveLength(1)
  await type('请输入验证码', '000000')
  await tap('立即提交')
  expect(toastText()).toBe('请填写必填项')
  const jpeg = new File([new Uint8Array([0xff, 0xd8, 0xff, 0])], 'licence.jpg')
  replaceDevice({ takePictures: async () => [jpeg] })
  storage.set('app_token', 'left over from a former sign-in')
  await tap('添加图片')
  await tap('立即提交')
  expect(toastText()).toBe('验证码不正确')
  await type('请输入验证码', textedCode())
  await tap('立即提交')
  expect(toastText()).toBe('上传成功，请等待短信通知申请结果')
  expect(service.outbox.at(-1)!.text).toContain('百味食品商行已开通')

  await open('pages-register/retrieve-pwd/retrieve-pwd')
  await type('请输入电话号码', MOBILE)
  expect(seen()).toContain('百味食品商行')
  await type('请输入电话号码', '1359999')
  expect(seen()).not.toContain('百味食品商行')
  await type('请输入电话号码', MOBILE)
  await tap('发送验证码')
  const another = { user_name: MOBILE, supplier_id: 1, password: 'new password', code: textedCode() }
  expect(service.handle('/api/index/retrieve_pwd', another)).toMatchObject({ status: -1, msg: '该手机号在所选公司没有账号' })
  await type('请输入验证码', textedCode())
  await type('请设置新密码', 'new password')
  await tap('返回')
  expect(modalText()).toBe('还没有保存，要离开吗？')
  await tap('继续填写')
  await type('请再次输入新密码', 'other')
  await tap('提交')
  expect(toastText()).toBe('两次密码不匹配')
  await type('请再次输入新密码', 'new password')
  await tap('提交')
  expect(toastText()).toBe('密码已修改，请重新登录')

  await open('pages/index/login/login')
  await type('请输入账号', MOBILE)
  await type('请输入密码', 'new password')
  await tap('登录')
  await tap('同意并登录')
  expect(path()).toBe('pages/index/new-home')
  expect(seen()).toContain('百味食品商行')

  // Another shop of the same founder.
  vi.setSystemTime(Date.now() + 120_000)
  service.handle('/api/index/send_msg_code', { mobile_phone: MOBILE })
  const shop = { company_name: '百味二店', contacts_phone: MOBILE, code: textedCode(), zhizhao: '/uploads/a.jpg' }
  expect(service.handle('/api/index/register', shop).status).toBe(1)
  expect(ask('/api/supplier/supplier_list').data).toMatchObject([{ supplier_name: '百味二店' }])
  vi.useRealTimers()
})

test('a link that is opened while nobody is signed in opens after the sign-in', async () => {
  await openApp(`${LINKED}?from=a%26b`, { signedIn: false })
  expect(path()).toBe('pages/index/login/login')
  await type('请输入账号', 'admin')
  await type('请输入密码', PASSWORD)
  await tap('登录')
  await tap('同意并登录')
  expect([path(), topPage()!.query]).toEqual([LINKED, { from: 'a&b' }])
})

test.each([
  ['the same person', 'admin', customersPaths.payment],
  ['nobody else', '刘芳', 'pages/index/new-home'],
])('a sign-in page that is loaded anew still leads %s to the page that was open when the sign-in ended', async (_, name, opened) => {
  const { open, service } = await openApp()
  const { records, user_id } = named(service, '刘芳')
  records.change(Accounts, user_id, { password: hashPassword(PASSWORD) })
  await open(customersPaths.payment, { customer_id: 1 })
  storage.set('agreement_read', 1)
  service.sessions.close(storage.get('app_token')!)
  void askService('/api/order/get_list')
  await settle()
  const { path: signIn, query } = topPage()!
  expect(signIn).toBe('pages/index/login/login')
  await enter(address(signIn, query))
  await settle()
  await type('请输入账号', name)
  await type('请输入密码', PASSWORD)
  await tap('登录')
  expect(path()).toBe(opened)
})

test('people of one name in two companies never get into the other one', async () => {
  const { service } = await openApp(undefined, { signedIn: false })
  const password = hashPassword('123456')
  const add = (company: number, mobile_phone: string) =>
    service.store.company(company).add(Accounts, {
      user_name: '王伟',
      mobile_phone,
      password,
      is_enabled: 1,
      depart_id: 0,
      role_id: 0,
      headimg: '',
      add_time: '',
    })
  const enter = (user_name: string) => service.handle('/api/index/login', { user_name, password: '123456' })
  add(1, '13611112222')
  expect(enter('王伟').data).toMatchObject({ supplier_id: 1 })
  add(2, '13611113333')
  expect(enter('王伟')).toMatchObject({ status: -1, msg: '有多个同名账号，请用手机号登录' })
  expect(enter('13611112222').data).toMatchObject({ supplier_id: 1 })
})

test('the account switch changes to the other shop everywhere, and sign-out leaves nothing', async () => {
  const { open, ask, stubs, service } = await openApp()
  const SWITCH = '/api/supplier/change_login'
  await open('pages13-personal/cutover_acount/cutover_acount')
  stubs[SWITCH] = () => ({ status: 0, msg: '稍后再试', data: {} })
  await tap('admin城东')
  expect([path(), toastText()]).toEqual(['pages13-personal/cutover_acount/cutover_acount', '稍后再试'])
  stubs[SWITCH] = (sent) => ({ ...service.handle(SWITCH, sent), status: 0 })
  await tap('admin城东')
  await settle()
  expect(path()).toBe('pages/index/index')
  expect([storage.get('login_status'), storage.get('login_account_now')]).toEqual([1, 'admin城东'])
  expect(ask('/api/supplier/get_info').data).toMatchObject({ supplier_name: '永顺食品城东店' })
  expect(ask('/api/supplier/change_login', { user_id: 2 }).status).toBe(-1)

  await open('pages-sys-config/setting-index')
  await tap('退出登录')
  expect(modalText()).toBe('是否退出登录')
  await tap('确定')
  expect([path(), storage.get('app_token')]).toEqual(['pages/index/login/login', undefined])
})
