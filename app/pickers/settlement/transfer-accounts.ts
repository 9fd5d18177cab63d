// The accounts that a transfer can come in on, by the labels that receipts carry.
import { asChoices, type Choice } from '@/app/controls/form/choices'
import { askService } from '@/app/shell/request'

interface PaymentService {
  pay_id: number
  payment_account: string | null
  enabled?: number
}
interface BankAccount {
  bname2: string | null
  account_number: string | null
  is_open?: number
}

const known = (text: string | null | undefined) => (text && !String(text).includes('null') ? String(text) : '')
const inBrackets = (text: string) => (text ? `(${text})` : '')

function labelsOf(data: unknown): string[] {
  if (Array.isArray(data)) {
    return (data as BankAccount[]).flatMap(({ bname2, account_number, is_open }) => {
      const number = known(account_number)
      return number && is_open !== 0 ? `${known(bname2)}(${number})` : []
    })
  }
  const { pay_id, payment_account, enabled } = (data || {}) as Partial<PaymentService>
  const service = { 14: '微信', 1: '支付宝' }[Number(pay_id)]
  return service && enabled !== 0 ? [service + inBrackets(known(payment_account))] : []
}

export async function accountsOfKind(pay_type: string): Promise<Choice<string>[]> {
  const { data } = await askService('/api/finance/get_pay_info', { pay_type })
  return asChoices(labelsOf(data))
}

export const transferAccounts = async () => (await Promise.all(['weixin', 'alipay', 'bank'].map(accountsOfKind))).flat()
