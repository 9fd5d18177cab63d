import { createHash, randomBytes } from 'node:crypto'
import { clock } from './clock'
import { type Grants, may } from './rights'
import { kind, type Records, type Store } from './store'

/** A staff member's account. The staff area adds what it knows about the person. */
export interface Account extends Grants {
  user_id: number
  user_name: string
  mobile_phone: string
  password: string
  /** 1 in use, 0 stopped */
  is_enabled: number
  depart_id: number
  role_id: number
  headimg: string
  /** accounts that one person may switch between share this number */
  person: number
  add_time: string
  last_login?: string
  email?: string
  nickname?: string
  description?: string
  is_online?: number
}

export interface Company {
  supplier_id: number
  supplier_name: string
  logo: string
  /** in fen */
  balance: number
}

export const Accounts = kind<Account>('accounts')({
  id: 'user_id',
  label: '员工',
  columns: { user_name: 'text', mobile_phone: 'text', is_enabled: 'whole', depart_id: 'whole', role_id: 'whole', person: 'whole' },
  indexes: [['user_name'], ['mobile_phone'], ['person'], ['depart_id']],
})

export const Companies = kind<Company>('companies')({ id: 'supplier_id' })

/** The company whose records these are. */
export const companyOf = (records: Records) => records.shared.need(Companies, records.company!)

const Tokens = kind<{ id: number; token: string; user_id: number; add_time: string }>('tokens')({
  columns: { token: 'text', user_id: 'whole' },
  indexes: [['token'], ['user_id']],
})

const digest = (token: string) => createHash('sha256').update(token).digest('hex')

interface Session {
  account: Account
  records: Records
}

/** Tokens lead to an account and its company. Only their digests are stored. */
export class Sessions {
  private readonly tokens: Records

  constructor(private readonly store: Store) {
    this.tokens = store.company(0)
  }

  open(user_id: number): string {
    const token = randomBytes(24).toString('hex')
    this.tokens.add(Tokens, { token: digest(token), user_id, add_time: clock.now() })
    return token
  }

  find(token: string): Session | undefined {
    const opened = token && this.tokens.first(Tokens, { token: digest(token) })
    const account = opened && this.store.everywhere().get(Accounts, opened.user_id)
    if (!account || !account.is_enabled) return
    const { company, ...own } = account
    return { account: own, records: this.store.company(company) }
  }

  close(token: string) {
    const opened = this.tokens.first(Tokens, { token: digest(token) })
    if (opened) this.tokens.remove(Tokens, opened.id)
  }

  /** A new password ends the account's tokens, except the one of the request that set it. */
  closeAll(user_id: number, except = '') {
    for (const { id, token } of this.tokens.find(Tokens, { where: { user_id } }))
      if (token !== digest(except)) this.tokens.remove(Tokens, id)
  }
}

/** What a sign-in and every switch of account hand to the app. */
export function signInRecord(store: Store, user_id: number) {
  const account = store.everywhere().get(Accounts, user_id)!
  const { company, user_name } = account
  const { supplier_name, balance } = store.company(0).get(Companies, company)!
  store.company(company).change(Accounts, user_id, { last_login: clock.now() })
  return {
    app_token: new Sessions(store).open(user_id),
    user_id,
    user_name,
    supplier_id: company,
    supplier_name,
    // The workbench shows it among its amounts.
    supplier_balance: may({ account, records: store.company(company) }, ['reports.read', 'finance.read'])
      ? (balance / 100).toFixed(2)
      : undefined,
  }
}
