import { money, toFen } from '@/contract/money'

/** For a card: an amount that came in, green with its "+", or one that went out. */
export const flowing = (amount: string) =>
  toFen(amount) < 0 ? ({ amount: money(amount), flow: 'out' } as const) : ({ amount: `+${money(amount)}`, flow: 'in' } as const)
