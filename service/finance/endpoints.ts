// The accounts on which the company collects.
import { ACCOUNT_TYPE, bankName, COLLECTION_KINDS } from '@/contract/finance'
import { yuan } from '@/contract/money'
import { accountsInUse, findAccount } from '../books/money'
import { type PayAccount, PayAccounts } from '../books/tables/money'
import { done, endpoint, found, nothing, rows, writing } from '../core/endpoints'
import { id, ignored, oneOf, refuse, text, type Values, whole } from '../core/fields'
import type { Records } from '../core/store'

/** Readers tell the two payment services apart by these ids. */
const SERVICES = { weixin: 14, alipay: 1 }
/** Forms reach these by their way of payment alone. */
const UNLISTED: number[] = [ACCOUNT_TYPE.draft, ACCOUNT_TYPE.petty]

/**
 * The id goes out as bankaccount_id, the name under which the form for saving and deleting sends
 * it back.
 */
const bankRow = ({ id: bankaccount_id, bname, bname2, account, account_number, is_open }: PayAccount) => ({
  bankaccount_id,
  bname,
  bname2,
  account,
  account_number,
  is_open,
})

/**
 * Reading and saving share this check. What passes it also serves as a key of ACCOUNT_TYPE, and,
 * once bank is ruled out, of SERVICES.
 */
const kindOfAccount = oneOf(COLLECTION_KINDS, '账户类型')
const short = (label: string) => text(label, { max: 60 })
/**
 * One form serves banks and payment services, so no field is required here. saveBank and
 * saveService each check the ones that their kind needs.
 */
const details = {
  payment_name: short('用户名'),
  payment_account: short('收款账号'),
  bname: short('网银银行'),
  bname2: short('网银支行'),
  account: short('网银户名'),
  account_number: short('网银账号'),
  // Any whole number but 0 is stored as 1, so a 2 that was sent becomes 1.
  is_open: (value: unknown, name: string) => (whole()(value, name) ? 1 : 0),
  pay_config: text('二维码图片'),
}
type Details = Values<typeof details>

/**
 * It changes the account that is found for the way of payment and adds none. The bank fields are
 * left out of the change, so what a form sends in them has no effect here.
 */
function saveService(records: Records, way: keyof typeof SERVICES, { payment_name, payment_account, is_open, pay_config }: Details) {
  if (!payment_name || !payment_account) refuse('用户名和收款账号不能为空')
  records.change(PayAccounts, findAccount(records, { way }).id, { payment_name, payment_account, is_open, pay_config })
}

/**
 * Ids are looked up among bank accounts alone, so the id of a cash or petty cash account is
 * refused when it is sent to be edited or deleted.
 */
const banks = (records: Records) => accountsInUse(records).filter(({ pay_type }) => pay_type === ACCOUNT_TYPE.bank)
const needBank = (records: Records, id: number) => banks(records).find((each) => each.id === id) ?? refuse('没有找到银行账号')

/** People know a long number by its last digits, unless another account ends alike. */
function nameOf(bank: Details, others: PayAccount[]) {
  // A bank 工商银行 with the number 6222020000001234 becomes "工商银行 尾号1234". With 8 characters or
  // fewer, or when another bank account already bears that name, bankName gives the name instead.
  const byTail = `${bank.bname || bank.bname2} 尾号${bank.account_number.slice(-4)}`
  return bank.account_number.length > 8 && !others.some(({ pay_name }) => pay_name === byTail) ? byTail : bankName(bank)
}

function saveBank(records: Records, id: number, sent: Details) {
  const { bname, bname2, account, account_number, is_open } = sent
  // An id of 0 means a new account. Any other id must belong to a bank account, or the saving
  // stops here.
  const before = id ? needBank(records, id) : undefined
  // The account itself is left out, so that saving it with its number unchanged does not count as
  // a duplicate.
  const others = banks(records).filter((each) => each.id !== id)
  if (!(bname || bname2) || !account_number) refuse('网银银行和网银账号不能为空')
  if (others.some((each) => each.account_number === account_number)) refuse('该网银账号已存在')
  // Documents may carry an account by its name, so the name stays as long as bankName gives the
  // same text before and after. Switching an account off, for one, does not rename it.
  const pay_name = before && bankName(before) === bankName(sent) ? before.pay_name : nameOf(sent, others)
  // These stand apart from the sent fields because they are starting values: an edit must not set
  // the balance back to 0.
  const fresh = { pay_type: ACCOUNT_TYPE.bank, payment_name: '', payment_account: '', pay_config: '', balance: 0 }
  records.save(PayAccounts, id, { pay_name, bname, bname2, account, account_number, is_open }, fresh)
}

/**
 * Any balance but 0 blocks the deletion, one below 0 too. The row is marked and stays stored, so
 * the ledger can still show the name of the account beside its old entries.
 */
function removeBank(records: Records, id: number) {
  const { balance } = needBank(records, id)
  if (balance) refuse(`该账号还有余额${yuan(balance)}，不能删除，可以改为不可用`)
  records.change(PayAccounts, id, { is_delete: 1 })
  return done('删除成功')
}

export default {
  /** What forms may pay through. The ledger asks for `all`: also drafts, petty cash and accounts that are switched off. */
  '/api/finance/get_all_pay': endpoint('anyone', { all: whole() }, ({ all }, { records }) =>
    rows(
      accountsInUse(records)
        .filter(({ pay_type, is_open }) => all || (is_open && !UNLISTED.includes(pay_type)))
        .map((each) => ({ id: each.id, pay_name: each.pay_name, pay_type: each.pay_type })),
    ),
  ),

  '/api/finance/get_pay_info': endpoint('anyone', { pay_type: kindOfAccount }, ({ pay_type }, { records }) => {
    const accounts = accountsInUse(records).filter((each) => each.pay_type === ACCOUNT_TYPE[pay_type])
    // Banks are answered as a list, which may be empty. A payment service is answered as one
    // record, or as nothing when it has no account.
    if (pay_type === 'bank') return rows(accounts.map(bankRow))
    const [account] = accounts
    if (!account) return nothing('尚未设置账户')
    const { payment_name, payment_account, is_open, pay_config } = account
    // pay_id is the fixed id of the service, not the id of the account's row.
    return found({ pay_type, pay_id: SERVICES[pay_type], payment_name, payment_account, enabled: is_open, pay_config })
  }),

  /** A company has one account with each payment service: adding one fills in that one. Only bank accounts are deleted. */
  '/api/finance/add_edit': writing(
    'finance.write',
    ({ is_delete }) => (is_delete ? '删除收款账号' : '保存收款账号'),
    { bankaccount_id: id(), pay_type: kindOfAccount, pay_id: ignored, ...details, is_delete: whole() },
    ({ bankaccount_id, pay_type, is_delete, is_open, ...sent }, { records }) => {
      // A deletion is settled before the kind is looked at, so it goes through the lookup of bank
      // accounts whatever pay_type was sent.
      if (is_delete) return removeBank(records, bankaccount_id)
      if (pay_type === 'bank') saveBank(records, bankaccount_id, { ...sent, is_open })
      else saveService(records, pay_type, { ...sent, is_open })
      return done('保存成功')
    },
  ),
}
