import { expect, test } from 'vitest'
import { type Amounts, amountsOf, drawing, type Said, typed } from './amounts'

/** "100" is typed as 1, 10, 100. */
const digits = (text: string) => (text ? [...text].map((_, at) => text.slice(0, at + 1)) : [''])

/**
 * On documents of 500: "money 400, settled 400" is what is typed one after the other. What is settled changes by colleagues, too, and by
 * goods that come back.
 */
function after(steps: string, stored: Said = {}): Amounts {
  let [said, sum, funds] = [stored, 50_000, undefined as number | undefined]
  for (const step of steps.split(', ').filter(Boolean)) {
    const [what = '', text = ''] = step.split(' ')
    if (what === 'settled') sum = Number(text) * 100
    else if (what === 'funds') said = drawing(said, sum, (funds = Number(text) * 100))
    else for (const part of digits(text)) said = typed[what as keyof typeof typed](said, part, { sum, funds })
  }
  return amountsOf(said, sum)
}

const ALL = { total_pay_price: '500', zekou_price: '0', unsaid: 0, pre_pay_money: '0' }
const PART = { ...ALL, total_pay_price: '400' }

test.each<[steps: string, fresh: Partial<Amounts>, stored: Partial<Amounts>]>([
  ['', ALL, ALL],
  ['money 400', { ...PART, zekou_price: '100', unsaid: 10_000 }, { ...PART, zekou_price: '100', unsaid: 10_000 }],
  ['money 400, settled 400', PART, PART],
  ['settled 400, money 400', PART, PART],
  ['settled 400', PART, { ...ALL, pre_pay_money: '100' }],
  ['discount 100', { ...PART, zekou_price: '100' }, { ...PART, zekou_price: '100' }],
  ['percent 80', { ...PART, zekou_price: '100' }, { ...PART, zekou_price: '100' }],
  ['money 400, percent 100', { ...PART, unsaid: 10_000 }, { ...PART, unsaid: 10_000 }],
  ['money 400, percent 95', { ...PART, zekou_price: '25', unsaid: 7500 }, { ...PART, zekou_price: '25', unsaid: 7500 }],
  ['money 400, surplus 0', { ...PART, zekou_price: '100', unsaid: 10_000 }, { ...PART, zekou_price: '100', unsaid: 10_000 }],
  ['money 400, discount 100', { ...PART, zekou_price: '100' }, { ...PART, zekou_price: '100' }],
  ['discount 100, money 400', { ...PART, zekou_price: '100' }, { ...PART, zekou_price: '100' }],
  ['money 400, discount 17', { ...PART, zekou_price: '17', unsaid: 8300 }, { ...PART, zekou_price: '17', unsaid: 8300 }],
  ['discount 17, money 400', { ...PART, zekou_price: '17', unsaid: 8300 }, { ...PART, zekou_price: '17', unsaid: 8300 }],
  ['discount 100, money 400, settled 400', PART, PART],
  ['discount 100, money 500', ALL, ALL],
  ['money 400, settled 40', { ...PART, pre_pay_money: '360' }, { ...PART, pre_pay_money: '360' }],
  ['money 600', { ...ALL, total_pay_price: '600', pre_pay_money: '100' }, { ...ALL, total_pay_price: '600', pre_pay_money: '100' }],
  ['money 600, percent 100', { total_pay_price: '600', pre_pay_money: '100' }, { total_pay_price: '600', pre_pay_money: '100' }],
])('a new receipt, and a stored one of 500: %s', (steps, fresh, stored) =>
  expect([after(steps), after(steps, { money: '500' })]).toMatchObject([fresh, stored]),
)

test.each<[steps: string, expected: Partial<Amounts>]>([
  ['settled 300, money 200', { zekou: '66.67', zekou_price: '100' }],
  ['money ', { total_pay_price: '', zekou: '100', zekou_price: '0', unsaid: 0 }],
  ['money 0', { zekou: '0', zekou_price: '500', unsaid: 50_000 }],
  ['surplus 6.50', { total_pay_price: '506.5', pre_pay_money: '6.50' }],
  ['advance 100', { total_pay_price: '400', zekou: '100' }],
  ['money 500, discount 20, settled 800', { total_pay_price: '500', zekou_price: '20', unsaid: 28_000 }],
  ['advance 500, discount 10', { total_pay_price: '0', zekou_price: '10', advance_price: '490' }],
  ['advance 100, money 300', { advance_price: '200', unsaid: 0 }],
  ['advance 100, money 600', { advance_price: '0', pre_pay_money: '100' }],
  ['funds 140', { total_pay_price: '360', advance_price: '140' }],
  ['funds 800', { total_pay_price: '0', advance_price: '500' }],
  ['money 136, funds 800', { total_pay_price: '136', advance_price: '364' }],
  ['funds 800, money 60', { total_pay_price: '60', advance_price: '440' }],
  ['funds 140, money 300', { total_pay_price: '300', advance_price: '140', unsaid: 6000 }],
  ['money 136, funds 800, funds 0', { total_pay_price: '136', advance_price: '0' }],
  ['money 600, funds 800', { total_pay_price: '0', advance_price: '500' }],
  ['money 600, funds 800, funds 0', { total_pay_price: '600', advance_price: '0' }],
  ['money 400, funds 800, percent 80', { total_pay_price: '400', zekou_price: '100', advance_price: '0' }],
  ['funds 140, surplus 20, percent 95', { total_pay_price: '335', advance_price: '140' }],
  ['discount 10, funds 800', { total_pay_price: '0', zekou_price: '10', advance_price: '490' }],
  ['discount 100, money 450, advance 0', { total_pay_price: '450', zekou_price: '50' }],
  // They are sent as they were typed, and refused.
  ['discount 600', { total_pay_price: '-100', zekou_price: '600' }],
  ['percent 600', { zekou: '600', zekou_price: '-2500' }],
])('%s', (steps, expected) => expect(after(steps)).toMatchObject(expected))
