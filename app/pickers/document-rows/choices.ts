// The lists from which documents take their values. A list that did not arrive is empty.
import { type Ref, shallowRef } from 'vue'
import { asChoices, type Choice, choicesFrom } from '@/app/controls/form/choices'
import { useFillIn } from '@/app/controls/record/edited-fields'
import { onceDrawn } from '@/app/platform/late'
import { askService } from '@/app/shell/request'
import { BILL_TEXT_KINDS, type BillTextKind } from '@/contract/bill-texts'
import { PAY_WAYS } from '@/contract/customers'
import { rowsOf } from '@/contract/envelope'
import { ACCOUNT_TYPE } from '@/contract/finance'

export const shippingName = (kind: string, point: string) => [kind, point].filter(Boolean).join(' · ')

/** All shipping points, those of the first kind first. */
export const shippingPoints = async (): Promise<Choice[]> =>
  rowsOf(await askService('/api/order/get_shipping_type')).flatMap(({ name, shipping_list = [] }) =>
    shipping_list.map((point) => ({ value: point.shipping_id, name: shippingName(name, point.shipping_name) })),
  )

export async function billTexts(kind: BillTextKind): Promise<Choice<string>[]> {
  const [texts] = rowsOf(await askService('/api/shop/bill_list', { bill_type_id: BILL_TEXT_KINDS[kind] }))
  return asChoices((texts?.marke_list ?? []).map(({ marke }) => marke))
}

export const moneyAccounts = () => choicesFrom('/api/finance/get_all_pay', 'pay_name', 'pay_name')

/**
 * Reads a list of ways without those whose account is switched off; `chosen` stays on offer. The ways name the account of a
 * payment service as `PAY_WAYS` does.
 */
export function useOpenWays() {
  const closed = shallowRef<string[]>([])
  const readOpen = async () => {
    const open = rowsOf(await askService('/api/finance/get_all_pay')).map(({ pay_type }) => pay_type)
    const services = PAY_WAYS.filter(({ value }) => value === ACCOUNT_TYPE.weixin || value === ACCOUNT_TYPE.alipay)
    if (open.length) closed.value = services.filter(({ value }) => !open.includes(value)).map(({ name }) => name)
  }
  onceDrawn(() => readOpen().catch(() => {}))
  return <C extends Choice>(ways: readonly C[], chosen?: C['value']) =>
    ways.filter(({ value, name }) => value === chosen || !closed.value.includes(name))
}

/** A list that is asked for once the form is drawn, and by `load` again as long as it is empty. An empty `preset` gets its first entry. */
export function useOffered<V extends string | number>(ask: () => Promise<Choice<V>[]>, preset?: Ref<V | ''> | false) {
  const choices = shallowRef<Choice<V>[]>([])
  const fillIn = useFillIn()
  async function load() {
    if (choices.value.length) return
    choices.value = await ask().catch(() => [])
    const [first] = choices.value
    if (preset && !preset.value && first) fillIn(() => (preset.value = first.value))
  }
  onceDrawn(load)
  return { choices, load }
}

/** The value of a stored document stays on offer when its list does not hold it, or not yet. */
export const withOwn = <V extends string | number>(choices: readonly Choice<V>[], value: V | '', name = String(value)): Choice<V>[] =>
  value === '' || choices.some((choice) => String(choice.value) === String(value)) ? [...choices] : [{ value, name }, ...choices]
