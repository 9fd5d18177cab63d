import { expect, test } from 'vitest'
import { type Amounts, drawAdvance, inFull, typeAdvance, typeDiscount, typeMoney, typePercent, typeTotal } from './amounts'

const of = (sum: number, arrears = sum) => ({ sum: sum * 100, arrears: arrears * 100 })
const start = inFull(50_000)

test.each<[what: string, result: Amounts, expected: Partial<Amounts>]>([
  ['more than is owed', typeTotal(of(500), start, '600'), { pre_pay_money: '100', zekou: '100' }],
  ['more than the sum, less than is owed', typeTotal(of(500, 800), start, '600'), { pre_pay_money: '0', zekou: '100', zekou_price: '0' }],
  ['less than the sum', typeTotal(of(500), start, '400'), { zekou: '80', zekou_price: '100' }],
  ['two thirds', typeTotal(of(300), start, '200'), { zekou: '66.67', zekou_price: '100' }],
  ['nothing', typeTotal(of(500), start, '0'), { zekou: '0', zekou_price: '500' }],
  ['no number yet', typeTotal(of(500), start, ''), { total_pay_price: '', zekou: '100', zekou_price: '0' }],
  [
    'a total after a discount',
    typeTotal(of(500), typePercent(of(500), '90'), '600'),
    { pre_pay_money: '0', zekou: '100', zekou_price: '0' },
  ],
  ['ninety percent', typePercent(of(500), '90'), { total_pay_price: '450', zekou_price: '50' }],
  ['no percent', typePercent(of(500), ''), { total_pay_price: '', zekou_price: '' }],
  ['fifty off', typeDiscount(of(500), start, '50'), { total_pay_price: '450', zekou: '90' }],
  ['a hundred from the advance', typeAdvance(of(500), '100'), { total_pay_price: '400', zekou: '100' }],
  ['a total after an advance', typeTotal(of(500), typeAdvance(of(500), '100'), '300'), { advance_price: '200', zekou: '100' }],
  ['more money than an advance leaves due', typeTotal(of(500), typeAdvance(of(500), '100'), '600'), { advance_price: '0' }],
  ['no money beside an advance', typeTotal(of(500), typeAdvance(of(500), '100'), '0'), { advance_price: '100', zekou_price: '400' }],
  ['all that there is of an advance', drawAdvance(inFull(20_000), 14_000), { total_pay_price: '60', advance_price: '140' }],
  ['more of an advance than is due', drawAdvance(inFull(20_000), 30_000), { total_pay_price: '0', advance_price: '200' }],
  ['money beside an advance', typeMoney(of(200), '60'), { total_pay_price: '60', advance_price: '140', zekou_price: '0' }],
])('%s', (_, result, expected) => expect(result).toMatchObject(expected))
