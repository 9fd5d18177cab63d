import { watch } from 'vue'
import { askService } from '@/app/shell/request'
import { rowsOf } from '@/contract/envelope'
import { toFen } from '@/contract/money'
import { firstPrice, type GoodsLine, type StockPrice } from './goods-lines'

/**
 * What one customer paid last is nothing to the next: when the customer changes, the lines tell what this one paid. Where a line
 * starts at that price, a price that was not typed follows.
 */
export function useLastPrices(lines: () => GoodsLine[], customer: () => string | number, price?: StockPrice) {
  watch(customer, async (customerid) => {
    const goods_attr = [...new Set(lines().map((line) => line.goods_attr))].join(',')
    if (!goods_attr) return
    const found = rowsOf(await askService('/api/order/last_prices', { goods_attr, customerid }))
    if (customerid !== customer()) return
    const prices = new Map(found.map((each) => [each.goods_attr, each]))
    for (const line of lines()) {
      const { shop_price, last_sale_price } = prices.get(Number(line.goods_attr)) ?? {}
      if (!shop_price) continue
      const usual = (last?: string) => (price === 'last_sale_price' ? firstPrice(last, shop_price) : firstPrice(shop_price, last))
      const before = toFen(usual(line.last_price))
      if (!line.unit_price || (before && toFen(line.unit_price) === before)) line.unit_price = usual(last_sale_price)
      line.last_price = last_sale_price
    }
  })
}
