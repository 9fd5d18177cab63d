import { createHash, randomBytes } from 'node:crypto'
import { clock } from './clock'
import { type Grants, type Holder, may } from './rights'
import { kind, type Records, type Store } from './store'

/** A staff member's account. The staff area adds what it knows about the person. */
export interface Account extends Grants {
  user_id: number
  user_name: string
  mobile_phone: string
  /** when a texted code proved the number (see `sign-in/identity.ts`) */
  phone_proved?: string
  /** the number that a code had proved before this one was typed */
  former_phone?: string
  /** when it got its present name and number, in ms; accounts from before this was kept have none */
  named_at?: number
  password: string
  /** 1 in use, 0 stopped */
  is_enabled: number
  depart_id: number
  role_id: number
  headimg: string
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
  /** the version up to which `older-data` has filled in what its records lacked */
  carried_over?: number
}

export const Accounts = kind<Account>('accounts')({
  id: 'user_id',
  label: '员工',
  named: 'user_name',
  columns: {
    user_name: 'text',
    mobile_phone: 'text',
    phone_proved: 'text',
    former_phone: 'text',
    named_at: 'whole',
    is_enabled: 'whole',
    depart_id: 'whole',
    role_id: 'whole',
  },
  indexes: [['user_name'], ['mobile_phone'], ['depart_id']],
})

export const Companies = kind<Company>('companies')({
  id: 'supplier_id',
  columns: { supplier_name: 'text' },
  indexes: [['supplier_name']],
})

/** The company whose records these are. */
export const companyOf = (records: Records) => records.shared.need(Companies, records.company!)

interface Token {
  id: number
  token: string
  user_id: number
  /** the digest of the token with which the person switched to this account */
  former?: string
  add_time: string
}
export const Tokens = kind<Token>('tokens')({
  columns: { token: 'text', user_id: 'whole', former: 'text' },
  indexes: [['token'], ['user_id'], ['former']],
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

  /** `former` is the token of the account that the person switches from. */
  open(user_id: number, former?: string): string {
    const token = randomBytes(24).toString('hex')
    this.tokens.add(Tokens, { token: digest(token), user_id, former: former && digest(former), add_time: clock.now() })
    return token
  }

  find(token: string): Session | undefined {
    const opened = token && this.tokens.first(Tokens, { token: digest(token) })
    const account = opened && this.store.everywhere().get(Accounts, opened.user_id)
    if (!account || !account.is_enabled) return
    const { company, ...own } = account
    return { account: own, records: this.store.company(company) }
  }

  /** Also closes all that the same sign-in led to, by switching between the person's accounts: a thief may have switched too. */
  close(token: string) {
    const opened = (token: string) => this.tokens.first(Tokens, { token })
    let signIn = opened(digest(token))
    for (let former = signIn; former; former = former.former ? opened(former.former) : undefined) signIn = former
    const ended = signIn ? [signIn] : []
    for (const { id, token } of ended) {
      ended.push(...this.tokens.find(Tokens, { where: { former: token } }))
      this.tokens.remove(Tokens, id)
    }
  }

  /** Closes all of these accounts, except the given one. */
  closeAll(user_id: number[], except = '') {
    this.tokens.removeAll(Tokens, { user_id, token: { not: digest(except) } })
  }
}

/** What the workbench shows of an account itself; the balance is among the amounts of its company. */
export const headOf = (holder: Holder) => ({
  user_name: holder.account.user_name,
  supplier_balance: may(holder, ['reports.read', 'finance.read']) ? (companyOf(holder.records).balance / 100).toFixed(2) : undefined,
})

/** What a sign-in and every switch of account hand to the app; `former` is the token that a switch was asked with. */
export function signInRecord(store: Store, user_id: number, former?: string) {
  const account = store.everywhere().get(Accounts, user_id)!
  const { company } = account
  const records = store.company(company)
  records.change(Accounts, user_id, { last_login: clock.now() })
  return {
    app_token: new Sessions(store).open(user_id, former),
    user_id,
    supplier_id: company,
    supplier_name: companyOf(records).supplier_name,
    ...headOf({ account, records }),
  }
}
