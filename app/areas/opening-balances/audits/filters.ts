// Filters that finance's audit lists share.
import { watch } from 'vue'
import type { FilterList } from '@/app/controls/filter-list/filter-list'
import { byChoice, type Filter, type Row } from '@/app/controls/filter-list/filters'
import { choicesOf } from '@/app/controls/form/choices'
import { byCustomer, bySupplier } from '@/app/pickers/filter-list/records'
import { pickers } from '@/app/pickers/records/pickers'
import { askService } from '@/app/shell/request'
import { REFUSED } from '@/contract/envelope'
import { CONTACT_NAMES, CONTACT_TYPE } from '@/contract/opening-balances'

/** One of the codes in a table of names. */
export const byCode = (field: string, caption: string, names: Record<number, string>) => byChoice(field, caption, choicesOf(names))

/** The kind of the other party, sent under `field`, and then which supplier or customer. */
export const byCounterpart = (field: string): Filter[] => [
  byCode(field, '往来单位', CONTACT_NAMES),
  bySupplier({ field: 'contact_id', when: (values) => Number(values[field]) === CONTACT_TYPE.supplier }),
  byCustomer({ field: 'contact_id', when: (values) => Number(values[field]) === CONTACT_TYPE.customer }),
]

/** Choosing a kind also chooses the first party of that kind; the picker changes or clears it. */
export function useFirstCounterpart({ values, chosen }: Pick<FilterList<never>, 'values' | 'chosen'>, field: string) {
  watch(
    () => values[field],
    async (kind) => {
      if (!kind) return
      const side = Number(kind) === CONTACT_TYPE.supplier ? 'supplier' : 'customer'
      const { status, data } = await (side === 'supplier'
        ? askService('/api/suppliers/get_list', { suppliers_name: '' })
        : askService('/api/custom/get_customer_list', { type: '', type_id: '', keyword: '', page: '1' }))
      const first = status === REFUSED ? undefined : (data[0] as unknown as Row | undefined)
      if (!first || values[field] !== kind || values.contact_id) return
      chosen.contact_id = first
      values.contact_id = first[pickers[side].id] as number
    },
  )
}
