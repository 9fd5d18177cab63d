import { expect, test } from 'vitest'
import { gradePrices } from './goods'

test.each([
  ['10', ['0.95', '1'], ['9.50', '10.00']],
  ['19.9', ['0.85'], ['16.91']],
  ['0', ['0.9'], ['0.00']],
  ['10', ['', null, '0.9'], ['', '', '9.00']],
  ['', ['0.9'], ['']],
])('a retail price of %s at the rates %j gives %j', (retail, rates, prices) => {
  expect(gradePrices(retail, rates)).toEqual(prices)
})
