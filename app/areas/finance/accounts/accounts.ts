// The three kinds of collection accounts, read into one shape.
import { askService } from '@/app/shell/request'
import type { ReplyEnvelope } from '@/contract/envelope'
import type { CollectionKind } from '@/contract/finance'
import { paths } from '../paths'

export const KINDS = {
  alipay: { name: '支付宝', add: paths.addAlipay, edit: paths.editAlipay },
  weixin: { name: '微信', add: paths.addWeixin, edit: paths.editWeixin },
  bank: { name: '网银', add: paths.addBank, edit: paths.editBank },
} satisfies Record<CollectionKind, object>

export const blankAccount = () => ({
  payment_name: '',
  payment_account: '',
  bname: '',
  bname2: '',
  account: '',
  account_number: '',
  is_open: 0,
  pay_config: '',
})
export type CollectionAccount = ReturnType<typeof blankAccount> & { id: number }

/** The account with a payment service is there from the first day; it counts once it has been filled in. */
export async function accountsOf(pay_type: CollectionKind): Promise<ReplyEnvelope<CollectionAccount[]>> {
  const { data, ...reply } = await askService('/api/finance/get_pay_info', { pay_type })
  if (Array.isArray(data)) return { ...reply, data: data.map((bank) => ({ ...blankAccount(), ...bank, id: bank.bankaccount_id })) }
  return { ...reply, data: data?.payment_account ? [{ ...blankAccount(), ...data, id: data.pay_id, is_open: data.enabled }] : [] }
}
