/*
 * Signs people in by user name or phone number with a password, and signs them out by closing the
 * session of the token they send.
 */
import { done, endpoint, found, openEndpoint } from '../core/endpoints'
import { refuse, required, text } from '../core/fields'
import { Accounts, isPassword, signInRecord } from '../core/session'

export default {
  '/api/index/login': openEndpoint(
    { user_name: required(text(), '账号'), password: required(text(), '密码') },
    ({ user_name, password }, { service }) => {
      // A person can have accounts in several companies, so all matches are tried and the first
      // enabled one whose password fits is taken. A wrong name, a wrong password and a disabled
      // account get the same answer.
      const named = service.store.everywhere().find(Accounts, { where: { any: [{ user_name }, { mobile_phone: user_name }] } })
      const account = named.find((each) => each.is_enabled && isPassword(password, each.password))
      return account ? found(signInRecord(service.store, account.user_id)) : refuse('账号或密码不正确')
    },
  ),

  '/api/supplier/login_out': endpoint({ app_token: text() }, ({ app_token }, { service }) => {
    service.sessions.close(app_token)
    return done('已退出登录')
  }),
}
