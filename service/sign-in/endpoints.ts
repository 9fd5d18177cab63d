import { toString as qrCode } from 'qrcode'
import { type Caller, done, endpoint, found, openEndpoint, writing } from '../core/endpoints'
import { id, refuse, required, text } from '../core/fields'
import { triedPassword } from '../core/passwords'
import { Accounts, Companies, signInRecord } from '../core/session'
import { accountsOfPerson, isSamePerson } from './identity'
import { accountsNamed, isCrowded } from './names'
import { countWrong, isPaused } from './wrong-passwords'

const signInName = required(text('账号', { max: 100 }), '账号')

const PAUSED = '密码错误次数过多，请稍后再试，或点“忘记密码”重设密码'
const CROWDED = '密码不正确，或同名账号太多。请用手机号登录，或点“忘记密码”重设密码'

/** The accounts on which this caller may try a password now. */
function accountsToTry(caller: Caller, name: string) {
  const named = accountsNamed(caller.service.store, name)
  const open = named.filter(({ user_id }) => !isPaused(caller, user_id))
  return (named.length ? !open.length : isPaused(caller, name)) ? refuse(PAUSED) : open
}

export default {
  '/api/index/login': openEndpoint(
    {
      user_name: signInName,
      password: triedPassword(({ user_name }, caller) => accountsToTry(caller, signInName(user_name, '')).map((each) => each.password)),
    },
    ({ user_name, password }, call) => {
      const { store } = call.service
      const tried = accountsToTry(call, user_name)
      const fitting = tried.filter((account) => password.fits(account.password))
      const missed = tried.length ? tried.filter((account) => !fitting.includes(account)).map(({ user_id }) => user_id) : [user_name]
      for (const target of missed) countWrong(call, target)
      if (fitting.some(({ is_enabled }) => !is_enabled)) refuse('账号已停用，请联系管理员')
      const numbered = fitting.filter(({ mobile_phone }) => mobile_phone === user_name)
      const [account] = numbered
      // A number that was typed for two colleagues does not tell which of them it is.
      if (account && !account.phone_proved && numbered.some((each) => each !== account && each.company === account.company))
        refuse('公司里有几个账号是这个手机号，请用登入账户登录，或请管理员改正手机号')
      if (account) return found(signInRecord(store, account.user_id))
      const [named, ...others] = fitting
      if (!named && tried.length < accountsNamed(store, user_name).length) return refuse(PAUSED)
      if (!named) return refuse(isCrowded(store, user_name) ? CROWDED : '账号或密码不正确')
      // Two companies may have people of one name, and even of one password. Neither may see the other's company.
      if (others.some((other) => !isSamePerson(other, named))) refuse('有多个同名账号，请用手机号登录')
      return found(signInRecord(store, named.user_id))
    },
  ),

  '/api/supplier/login_out': writing('anyone', '退出登录', { app_token: text() }, ({ app_token }, { service }) => {
    service.sessions.close(app_token)
    return done('已退出登录')
  }),

  '/api/supplier/supplier_list': endpoint('anyone', {}, (_, { account, service }) =>
    found(
      accountsOfPerson(service, account)
        .filter(({ user_id, is_enabled }) => is_enabled && user_id !== account.user_id)
        .map(({ user_id, user_name, company }) => ({
          user_id,
          user_name,
          supplier_name: service.store.company(0).get(Companies, company)!.supplier_name,
        })),
    ),
  ),

  // The former token stays valid: requests that carry it may be on their way.
  '/api/supplier/change_login': endpoint('anyone', { user_id: required(id(), '账号'), app_token: text() }, (sent, { account, service }) => {
    const { user_id, app_token } = sent
    const wanted = service.store.everywhere().get(Accounts, user_id)
    if (!wanted?.is_enabled || !isSamePerson(wanted, account)) return refuse('不能切换到该账号')
    return found(signInRecord(service.store, user_id, app_token))
  }),

  /** The code leads a new company to the sign-up page. */
  '/api/supplier/create_qrcode': endpoint('anyone', {}, (_, { origin }) => {
    let drawing = ''
    qrCode(`${origin}/#/pages-register/register/register`, { type: 'svg', margin: 2 }, (_error, svg) => (drawing = svg))
    return found(`data:image/svg+xml;base64,${Buffer.from(drawing).toString('base64')}`)
  }),
}
