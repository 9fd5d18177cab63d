import { money, readNumber } from '@/contract/money'
import { isFarFrom } from '@/contract/warehouses'

interface Priced {
  goods_name: string
  unit: string
  price: string
  /** what the goods' own record says */
  card_price: string
}

/** What is sold from stock keeps the price that it came in at. So one that is far from the usual one is asked about, with both. */
export const farPrices = (lines: Priced[]) =>
  lines
    .filter(({ price, card_price }) => isFarFrom(readNumber(price) ?? 0, readNumber(card_price) ?? 0))
    .map(
      ({ goods_name, unit, price, card_price }) =>
        `“${goods_name}”每${unit}入库单价 ${money(price)}，商品资料的进货价是 ${money(card_price)}`,
    )
    .join('；')
