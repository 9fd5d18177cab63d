// Whoever gives goods back, or takes them back, reads where less is asked for them than was paid.
import { money, yuan } from '@/contract/money'
import { type Priced, slackOf } from './returns'

/** `tax_rate` is in percent, of what a line asks or of what was paid. */
interface Back extends Priced {
  tax_rate?: unknown
  /** so many pieces of each sale or purchase */
  of: { pieces: number; traded: Priced; tax_rate?: unknown }[]
}

const partOf = ({ amount, quantity }: Priced, pieces: number, tax_rate: unknown = 0) =>
  ((amount * pieces) / quantity) * (1 + Number(tax_rate) / 100)

/** In words; empty where it is no less, but for what comes of rounding. */
export function lessText(lines: Back[], price: '成交价' | '采购价'): string {
  let [less, slack] = [0, 0]
  for (const line of lines)
    for (const { pieces, traded, tax_rate } of line.of) {
      less += partOf(traded, pieces, tax_rate) - partOf(line, pieces, line.tax_rate)
      slack += slackOf(traded)
    }
  return less > slack ? `比${price}少 ${money(yuan(less))}` : ''
}
