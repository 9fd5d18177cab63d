/*
 * Lets somebody who is not signed in open a company or set a new password, on the strength of a
 * code texted to their phone. One request makes the code for a number and a purpose, so a code for
 * signing up resets no password. The request that brings it back first counts as a try, then has
 * its fields read, and does its work inside withCode, which uses the code up only when that work
 * succeeds. For a reset, select_supplier tells beforehand in which companies the number has an
 * account to claim.
 */
import { isMobile } from '@/contract/phone'
import { clock } from '../core/clock'
import { done, found, openEndpoint } from '../core/endpoints'
import { type Field, id, nameText, refuse, required, text } from '../core/fields'
import { newPassword } from '../core/passwords'
import { Accounts, Companies } from '../core/session'
import { isTaken, openCompany } from './companies'
import { accountsToClaim, endSignIns, proved } from './identity'
import { Applications } from './tables'
import { countTry, mayTry, sendCode, withCode } from './texted-codes'
import { forgetWrong } from './wrong-passwords'

/**
 * The try counters run before the fields are read, so they call this themselves on the raw value.
 */
const mobile: Field<string> = (value, name) => {
  const read = text('手机号')(value, name)
  return isMobile(read) ? read : refuse('请输入有效的手机号')
}

/**
 * Only a plain file name directly under /uploads/ passes: /uploads/a.png does, /uploads/x/a.png
 * and /uploads/a.b.png do not.
 */
const licence: Field<string> = (value) =>
  typeof value === 'string' && /^\/uploads\/\w+\.\w+$/.test(value) ? value : refuse('请上传营业执照')

/** The code stands in the service's own list of texts, so that its keeper hands it out. */
const CODE_MADE = '验证码已生成，请向系统管理员索取'

export default {
  '/api/index/send_msg_code': openEndpoint({ mobile_phone: mobile }, ({ mobile_phone }, call) => {
    sendCode(call, mobile_phone, '注册')
    return done(CODE_MADE)
  }),

  '/api/index/register': openEndpoint(
    {
      company_name: required(nameText('公司全称', { max: 60 }), '公司全称'),
      tel: text('公司电话', { max: 30 }),
      contacts_phone: mobile,
      code: required(text(), '验证码'),
      contacts_name: text('联系人', { max: 30 }),
      zhizhao: licence,
    },
    ({ code, ...application }, call) => {
      const { company_name, contacts_phone, contacts_name } = application
      return withCode(call, contacts_phone, '注册', code, () => {
        const { records, service } = call
        // Looked up only once the code has matched. A refusal here leaves the code unspent, so a
        // corrected name can be sent with the same one.
        if (records.count(Applications, { company_name }) || isTaken(service.store, company_name))
          refuse('该公司已经注册。请用手机号登录，或点“忘记密码”')
        const founder = { user_name: contacts_name || contacts_phone, mobile_phone: contacts_phone }
        const supplier_id = openCompany(service.store, company_name, founder)
        records.add(Applications, { ...application, supplier_id, add_time: clock.now() })
        service.sendText(contacts_phone, `${company_name}已开通。请在登录页点“忘记密码”设置密码，然后用手机号登录。`)
        return done('成功')
      })
    },
    ({ contacts_phone }, caller) => countTry(caller, mobile(contacts_phone, ''), '注册'),
  ),

  '/api/index/select_supplier': openEndpoint({ mobile_phone: mobile }, ({ mobile_phone }, { service, records }) => {
    // A number may have several accounts in one company, which is still offered once.
    const companies = new Set(accountsToClaim(service.store.everywhere(), mobile_phone).map(({ company }) => company))
    return found([...companies].map((supplier_id) => ({ supplier_id, supplier_name: records.get(Companies, supplier_id)!.supplier_name })))
  }),

  // A number without an account gets the same answer, but no text.
  '/api/index/forget_password_code': openEndpoint({ mobile_phone: mobile }, ({ mobile_phone }, call) => {
    sendCode(call, mobile_phone, '重置密码')
    return done(CODE_MADE)
  }),

  '/api/index/retrieve_pwd': openEndpoint(
    {
      user_name: mobile,
      supplier_id: required(id(), '所属公司'),
      // Hashed for wrong codes too, or the time that it takes would tell the right one.
      password: newPassword('新密码', { deserves: ({ user_name }, caller) => mayTry(caller, mobile(user_name, ''), '重置密码') }),
      code: required(text(), '验证码'),
    },
    ({ user_name, supplier_id, password, code }, call) => {
      const { service } = call
      const records = service.store.company(supplier_id)
      const [named] = accountsToClaim(records, user_name)
      // Refused before the code is compared, so the answer is the same for a right and a wrong
      // one.
      if (!named) return refuse('该手机号在所选公司没有账号')
      return withCode(call, user_name, '重置密码', code, () => {
        const account = records.change(Accounts, named.user_id, {
          password: password.hashFor(named.user_name, user_name),
          ...proved(user_name),
        })!
        endSignIns(service, account)
        // Without this, wrong tries made before the reset could still pause the sign-in with the
        // new password.
        forgetWrong(call, account.user_id)
        return done('密码已修改，请重新登录')
      })
    },
    ({ user_name }, caller) => countTry(caller, mobile(user_name, ''), '重置密码'),
  ),
}
