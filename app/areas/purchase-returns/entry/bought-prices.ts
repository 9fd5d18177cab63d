import { watch } from 'vue'
import { followUsual } from '@/app/pickers/goods-lines/goods-lines'
import { askService } from '@/app/shell/request'
import { rowsOf } from '@/contract/envelope'
import { plainNumber } from '@/contract/money'
import { type Bill, taxRatesOf } from './bill'

/** Goods from stock go back at what this supplier was paid for them, tax included, unless a price or a rate was typed. */
export function useBoughtPrices(bill: () => Bill) {
  const fromStock = () => bill().lines.filter(({ purchase_id }) => !purchase_id)
  const bought = () => fromStock().filter(({ old }) => !old)
  const goods = () =>
    bought()
      .map(({ goods_attr }) => goods_attr)
      .join(',')

  watch(
    () => [bill().suppliers_id, goods()] as const,
    async ([suppliers_id, goods_attr]) => {
      for (const line of fromStock()) if (line.old) line.paid = undefined
      if (!suppliers_id || !goods_attr) return
      const found = rowsOf(await askService('/api/beginning/bought_prices', { suppliers_id, goods_attr }))
      if (suppliers_id !== bill().suppliers_id) return
      const prices = new Map(found.map((each) => [each.goods_attr, each]))
      for (const line of bought()) {
        const { price, tax_rate } = prices.get(Number(line.goods_attr)) ?? {}
        const usual = line.paid?.price ?? line.recent_price ?? ''
        line.paid = price === undefined ? undefined : { price, rate: '100', tax_rate: plainNumber(tax_rate) }
        line.unit_price = followUsual(line.unit_price, usual, price ?? line.recent_price ?? '')
      }
    },
  )

  let proposed = bill().tax_rate
  watch(
    () => taxRatesOf(bill()).join(),
    (rate) => {
      if (!rate || rate.includes(',') || !['0', proposed].includes(bill().tax_rate)) return
      bill().tax_rate = proposed = rate
    },
  )
}
