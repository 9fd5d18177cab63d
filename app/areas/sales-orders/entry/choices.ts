// The lists from which an order takes its values. A list that did not arrive is empty.
import { reactive } from 'vue'
import { type Choice, choicesFrom } from '@/app/controls/form/choices'
import { warehouses } from '@/app/pickers/goods/choices'
import { askService } from '@/app/shell/request'
import { rowsOf } from '@/contract/envelope'

/** All shipping points, those of the first kind first. */
const shippingPoints = async (): Promise<Choice[]> =>
  rowsOf(await askService('/api/order/get_shipping_type')).flatMap(({ name, shipping_list = [] }) =>
    shipping_list.map((point) => ({ value: point.shipping_id, name: shippingName(name, point.shipping_name) })),
  )

export const shippingName = (kind: string, point: string) => [kind, point].filter(Boolean).join(' · ')

const BILL_TEXTS = { head: '1', foot: '3', title: '4' }

/** What a sales document prints: its title, a remark at the head and one at the foot. */
export async function billTexts(place: keyof typeof BILL_TEXTS): Promise<Choice<string>[]> {
  const [texts] = rowsOf(await askService('/api/shop/bill_list', { bill_type_id: BILL_TEXTS[place] }))
  return (texts?.marke_list ?? []).map(({ marke }) => ({ value: marke, name: marke }))
}

export const moneyAccounts = () => choicesFrom('/api/finance/get_all_pay', 'pay_name', 'pay_name')

const NEEDED = { shipping_id: shippingPoints, wid: warehouses, print_title: () => billTexts('title') }
type Needed = keyof typeof NEEDED

/** The lists that every order needs. `loadChoices` asks for those that have not arrived; `arrived` gets the first entry of each. */
export function useOrderChoices(arrived: (field: Needed, first: string | number) => void) {
  const choices = reactive({ shipping_id: [] as Choice[], wid: [] as Choice[], print_title: [] as Choice<string>[] })

  async function load(field: Needed) {
    const found = await NEEDED[field]()
    Object.assign(choices, { [field]: found })
    if (found[0]) arrived(field, found[0].value)
  }
  const loadChoices = () => (Object.keys(NEEDED) as Needed[]).filter((field) => !choices[field].length).forEach((field) => void load(field))
  return { choices, loadChoices }
}

/** The value of a stored order stays on offer when its list does not hold it, or not yet. */
export const withOwn = <V extends string | number>(choices: readonly Choice<V>[], value: V | '', name = String(value)): Choice<V>[] =>
  value === '' || choices.some((choice) => String(choice.value) === String(value)) ? [...choices] : [{ value, name }, ...choices]
