/*
 * Checks the money helpers by fixed examples, from reading typed text through rounding to fen to
 * writing amounts out again. The cases centre on halves of a fen, signs and unreadable input,
 * where binary fractions or early rounding would give other results.
 */
import { expect, test } from 'vitest'
import { addNumbers, lineAmount, moneyText, plainNumber, readNumber, toFen, yuan, pricePerPiece } from './money'

// The fourth row shows why rounding comes last: 0.145 × 90 % is 13.05 fen, so 13, while a price
// first rounded to 0.15 would give 14.
test.each([
  // quantity, price, discount, fen
  ['2.5', '10', '100', 2500],
  [3, 9.9, 95, 2822],
  ['20', '46.00', undefined, 92000],
  ['1', '0.145', '90', 13],
  ['1', '1.005', '100', 101],
  ['-2', '1.005', '100', -201],
  ['0.1', '0.2', '100', 2],
  ['', '46', '100', 0],
  ['abc', '46', '100', 0],
])('%s × %s at %s %% is %s fen', (quantity, price, discount, fen) => {
  expect(lineAmount(quantity, price, discount)).toBe(fen)
})

test('typed numbers are read or refused, never guessed', () => {
  expect([' 1,234.5 ', '.5', '7.', '-3', 0, 1e-7].map(readNumber)).toEqual([1234.5, 0.5, 7, -3, 0, 0.0000001])
  // The long figure has 13 digits, one more than may be typed.
  expect(['', ' ', '.', '1.2.3', '12元', '1e5', '1000000000000', null, NaN, Infinity].map(readNumber)).toEqual(Array(10).fill(undefined))
})

test('amounts are written for requests and for people', () => {
  expect([toFen('1234.5'), toFen('0.005'), toFen('x')]).toEqual([123450, 1, 0])
  expect([yuan(123450), yuan(-5), moneyText('1284600'), moneyText(-1234.5), moneyText('')]).toEqual([
    '1234.50',
    '-0.05',
    '1,284,600.00',
    '-1,234.50',
    '',
  ])
  // A sum can be longer than anything that may be typed.
  expect([toFen('1999999999998.01'), moneyText('-1999999999998.01')]).toEqual([199_999_999_999_801, '-1,999,999,999,998.01'])
  expect([plainNumber('2.50'), plainNumber('186'), addNumbers(0.1, '0.2', 'x')]).toEqual(['2.5', '186', 0.3])
})

test('the price of one has the decimals that lead back to its total', () => {
  // Two decimals are tried first: 6.67 × 3 is 2001 fen and misses 2000, but 6.667 × 3 rounds to
  // it.
  for (const [amount, quantity, price] of [
    [94_500, 1000, '0.945'],
    [2000, 3, '6.667'],
    [2500, 2.5, '10.00'],
    [-2000, -4, '5.00'],
    [1, 3, '0.003'],
  ] as const)
    expect(pricePerPiece(amount, quantity)).toBe(price)
})
