import { isMobile } from '@/contract/phone'
import { clock } from '../core/clock'
import { done, found, openEndpoint } from '../core/endpoints'
import { type Field, id, refuse, required, text } from '../core/fields'
import { newPassword } from '../core/passwords'
import { Accounts, Companies } from '../core/session'
import { openCompany } from './companies'
import { Applications } from './tables'
import { isCode, sendCode, useCode } from './texted-codes'
import { forgetWrong } from './wrong-passwords'

const mobile: Field<string> = (value, name) => {
  const read = text('手机号')(value, name)
  return isMobile(read) ? read : refuse('请输入有效的手机号')
}

const licence: Field<string> = (value) =>
  typeof value === 'string' && /^\/uploads\/\w+\.\w+$/.test(value) ? value : refuse('请上传营业执照')

export default {
  '/api/index/send_msg_code': openEndpoint({ mobile_phone: mobile }, ({ mobile_phone }, { service }) => {
    sendCode(service, mobile_phone, '注册')
    return done('验证码已发送')
  }),

  '/api/index/register': openEndpoint(
    {
      company_name: required(text('公司全称', { max: 60 }), '公司全称'),
      tel: text('公司电话', { max: 30 }),
      contacts_phone: mobile,
      code: required(text(), '验证码'),
      contacts_name: text('联系人', { max: 30 }),
      zhizhao: licence,
    },
    ({ code, ...application }, { service, records }) => {
      const { company_name, contacts_phone, contacts_name } = application
      if (records.count(Applications, { company_name })) refuse('该公司已经注册')
      useCode(service, contacts_phone, '注册', code)
      // The code has shown whose number it is: a founder can switch between all own shops. Colleagues there may bear it too.
      const proved = { mobile_phone: contacts_phone, phone_proved: { above: '' }, role_id: 0 }
      const founder = service.store.everywhere().first(Accounts, proved)
      const supplier_id = openCompany(service.store, company_name, {
        user_name: contacts_name || contacts_phone,
        mobile_phone: contacts_phone,
        person: founder?.person,
      })
      records.add(Applications, { ...application, supplier_id, add_time: clock.now() })
      service.sendText(contacts_phone, `${company_name}已开通。请在登录页点“忘记密码”设置密码，然后用手机号登录。`)
      return done('成功')
    },
  ),

  '/api/index/select_supplier': openEndpoint({ mobile_phone: mobile }, ({ mobile_phone }, { service, records }) => {
    const accounts = service.store.everywhere().find(Accounts, { where: { mobile_phone, is_enabled: 1 }, order: ['id'] })
    const companies = new Set(accounts.map(({ company }) => company))
    return found([...companies].map((supplier_id) => ({ supplier_id, supplier_name: records.get(Companies, supplier_id)!.supplier_name })))
  }),

  '/api/index/forget_password_code': openEndpoint({ mobile_phone: mobile }, ({ mobile_phone }, { service }) => {
    // A number without an account gets the same answer, but no text.
    if (service.store.everywhere().count(Accounts, { mobile_phone, is_enabled: 1 })) sendCode(service, mobile_phone, '重置密码')
    return done('验证码已发送')
  }),

  '/api/index/retrieve_pwd': openEndpoint(
    {
      user_name: mobile,
      supplier_id: required(id(), '所属公司'),
      password: newPassword('新密码', {
        deserves: ({ user_name, code }, service) => isCode(service, mobile(user_name, ''), '重置密码', text()(code, '')),
      }),
      code: required(text(), '验证码'),
    },
    ({ user_name, supplier_id, password, code }, { service }) => {
      const records = service.store.company(supplier_id)
      const accounts = records.find(Accounts, { where: { mobile_phone: user_name, is_enabled: 1 } })
      if (!accounts.length) refuse('该手机号在所选公司没有账号')
      useCode(service, user_name, '重置密码', code)
      for (const account of accounts) {
        records.change(Accounts, account.user_id, { password: password.hash, phone_proved: clock.now() })
        service.sessions.closeAll(account)
        forgetWrong(service, account.user_id)
      }
      return done('密码已修改，请重新登录')
    },
  ),
}
