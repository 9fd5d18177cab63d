// Who somebody is, only a number says that a texted code has proved. Anybody can type one, into any account of their own.
//
// - Accounts for which codes have proved the same number are one person's, who switches between them.
// - A number that is typed over it parts the account from the others for good. Until a code proves the new one, the former can
//   still set a new password: so a shop can be handed over, and nobody loses theirs by a phone that lay about.
// - Managers who write a colleague's number or password, or stop the account, take it back from whoever proved it.
import { clock } from '../core/clock'
import { isOwner } from '../core/rights'
import type { Service } from '../core/service'
import { type Account, Accounts } from '../core/session'
import type { Records } from '../core/store'

type Proof = Pick<Account, 'mobile_phone' | 'phone_proved' | 'former_phone'>

/** What an account stores once a code has proved the number. */
export const proved = (mobile_phone: string): Proof => ({ mobile_phone, phone_proved: clock.now(), former_phone: undefined })

/** What is left of that where the account's holder types another number. */
export const typedOver = ({ mobile_phone, phone_proved, former_phone }: Proof): Partial<Proof> => ({
  phone_proved: undefined,
  former_phone: phone_proved ? mobile_phone : former_phone,
})

/** What is left of it where a manager takes the account back. */
export const TAKEN_BACK: Partial<Proof> = { phone_proved: undefined, former_phone: undefined }

/** Whether a code that is texted to a number that it has proved sets a new password. */
export const provesItself = ({ phone_proved, former_phone }: Partial<Proof>) => !!(phone_proved || former_phone)

export const isSamePerson = (one: Account, other: Account) =>
  one.user_id === other.user_id || (!!one.phone_proved && !!other.phone_proved && one.mobile_phone === other.mobile_phone)

/** All accounts of the person to whom this one belongs, of whatever company. */
export const accountsOfPerson = ({ store }: Service, account: Account) =>
  store
    .everywhere()
    .find(Accounts, { where: { mobile_phone: account.mobile_phone }, order: ['id'] })
    .filter((each) => isSamePerson(each, account))

/** A new password ends all sign-ins of the person, except the one that set it: from other accounts a thief could switch back. */
export const endSignIns = (service: Service, account: Account, except?: string) =>
  service.sessions.closeAll(
    accountsOfPerson(service, account).map(({ user_id }) => user_id),
    except,
  )

/**
 * The accounts in use for which a code that is texted to the number sets a new password. Of several in one company it is the
 * first: the one that it proved last, else the owner's, else the oldest.
 */
export function accountsToClaim<Also>(records: Records<Also>, number: string) {
  const rank = (account: Account) =>
    2 * Number((account.phone_proved ? account.mobile_phone : account.former_phone) === number) + Number(isOwner(account))
  return records
    .find(Accounts, { where: { any: [{ mobile_phone: number }, { former_phone: number }], is_enabled: 1 }, order: ['id'] })
    .sort((one, other) => rank(other) - rank(one))
}
