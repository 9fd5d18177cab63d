import { toString as qrCode } from 'qrcode'
import { done, endpoint, found, openEndpoint, writing } from '../core/endpoints'
import { id, refuse, required, text } from '../core/fields'
import { triedPassword } from '../core/passwords'
import type { Service } from '../core/service'
import { Accounts, Companies, signInRecord } from '../core/session'
import { isPaused, wrongPasswords } from './wrong-passwords'

const signInName = required(text('账号'), '账号')

/** The accounts that a name may mean. One person may have several shops: the one last used comes first. */
function accountsNamed(service: Service, name: string) {
  if (isPaused(service, name)) refuse('密码错误次数过多，请一分钟后再试')
  const everywhere = service.store.everywhere()
  return [
    ...everywhere.find(Accounts, { where: { mobile_phone: name, is_enabled: 1 } }),
    ...everywhere.find(Accounts, { where: { user_name: name, mobile_phone: { not: name }, is_enabled: 1 } }),
  ].sort((one, other) => (other.last_login ?? '').localeCompare(one.last_login ?? ''))
}

export default {
  '/api/index/login': openEndpoint(
    {
      user_name: signInName,
      password: triedPassword(({ user_name }, service) => accountsNamed(service, signInName(user_name, '')).map((each) => each.password)),
    },
    ({ user_name, password }, { service }) => {
      const fitting = accountsNamed(service, user_name).filter((account) => password.fits(account.password))
      const account = fitting.find(({ mobile_phone }) => mobile_phone === user_name)
      if (account) return found(signInRecord(service.store, account.user_id))
      const [named, ...others] = fitting
      if (!named) {
        wrongPasswords.set(service, user_name, (wrongPasswords.get(service, user_name) ?? 0) + 1)
        return refuse('账号或密码不正确')
      }
      // Two companies may have people of one name, and even of one password. Neither may see the other's company.
      if (others.some(({ person }) => person !== named.person)) refuse('有多个同名账号，请用手机号登录')
      return found(signInRecord(service.store, named.user_id))
    },
  ),

  '/api/supplier/login_out': writing('anyone', '退出登录', { app_token: text() }, ({ app_token }, { service }) => {
    service.sessions.close(app_token)
    return done('已退出登录')
  }),

  '/api/supplier/supplier_list': endpoint('anyone', {}, (_, { account, service }) => {
    const linked = service.store.everywhere().find(Accounts, { where: { person: account.person, is_enabled: 1 }, order: ['id'] })
    return found(
      linked
        .filter(({ user_id }) => user_id !== account.user_id)
        .map((each) => ({
          user_id: each.user_id,
          user_name: each.user_name,
          supplier_name: service.store.company(0).get(Companies, each.company)!.supplier_name,
        })),
    )
  }),

  // The former token stays valid: requests that carry it may be on their way.
  '/api/supplier/change_login': endpoint('anyone', { user_id: required(id(), '账号') }, ({ user_id }, { account, service }) => {
    const wanted = service.store.everywhere().get(Accounts, user_id)
    if (!wanted?.is_enabled || wanted.person !== account.person) return refuse('不能切换到该账号')
    return found(signInRecord(service.store, user_id))
  }),

  /** The code leads a new company to the sign-up page. */
  '/api/supplier/create_qrcode': endpoint('anyone', {}, (_, { origin }) => {
    let drawing = ''
    qrCode(`${origin}/#/pages-register/register/register`, { type: 'svg', margin: 2 }, (_error, svg) => (drawing = svg))
    return found(`data:image/svg+xml;base64,${Buffer.from(drawing).toString('base64')}`)
  }),
}
