import { expect, test } from 'vitest'
import { merge } from './merge'

const line = (id: number, number: string, price = '5') => ({ id, number, price })

const TOGETHER = [['region'], ['amounts'], ['city_id', 'district_id'], ['count', 'unit'], ['price', 'unit'], ['price', 'gift']]
const sold = (count: number, unit: string, price: number, gift = 0, note = '') => ({ count, unit, price, gift, note })

const goods = (goods_attr: string, number: string) => ({ id: '', goods_id: 7, goods_attr, number })
const unit = (name: string, price: string) => ({ name, price })

test.each([
  [
    'what only a colleague changed',
    { phone: '1', name: 'a' },
    { phone: '2', name: 'a' },
    { phone: '1', name: 'b' },
    { phone: '2', name: 'b' },
  ],
  ['a field that both changed', { phone: '1' }, { phone: '2' }, { phone: '3' }, { phone: '3' }, { phone: '2' }],
  ['the same change of both', { phone: '1' }, { phone: '2' }, { phone: '2' }, { phone: '2' }],
  ['a number that a field holds as text', { rank: 1, name: 'a' }, { rank: 2, name: 'a' }, { rank: '1', name: 'b' }, { rank: 2, name: 'b' }],
  [
    'a region, which is one value',
    { region: ['1', '2', '3'] },
    { region: ['1', '5', '6'] },
    { region: ['1', '2', '4'] },
    { region: ['1', '2', '4'] },
    { region: ['1', '5', '6'] },
  ],
  [
    'the amounts of a payment, which are one value',
    { amounts: { paid: '100', discount: '0', advance: '0' } },
    { amounts: { paid: '50', discount: '0', advance: '50' } },
    { amounts: { paid: '90', discount: '10', advance: '0' } },
    { amounts: { paid: '90', discount: '10', advance: '0' } },
    { amounts: { paid: '50', discount: '0', advance: '50' } },
  ],
  [
    'a region in three fields, beside which others are merged',
    { city_id: '2', district_id: '3', tel: '1', name: 'a' },
    { city_id: '5', district_id: '6', tel: '1', name: 'b' },
    { city_id: '2', district_id: '4', tel: '2', name: 'a' },
    { city_id: '2', district_id: '4', tel: '2', name: 'b' },
    { city_id: '5', district_id: '6', tel: '2', name: 'b' },
  ],
  [
    'a quantity and its unit',
    sold(1, '瓶', 5),
    sold(1, '箱', 60, 0, '冰'),
    sold(14, '瓶', 5),
    sold(14, '瓶', 5, 0, '冰'),
    sold(1, '箱', 60, 0, '冰'),
  ],
  ['a price and a gift', sold(1, '瓶', 5), sold(1, '瓶', 0, 1), sold(3, '瓶', 4), sold(3, '瓶', 4), sold(3, '瓶', 0, 1)],
  ['a quantity and a price', sold(1, '瓶', 5), sold(3, '瓶', 5), sold(1, '瓶', 4), sold(3, '瓶', 4)],
  [
    'rights or pictures that each added and took away',
    { chosen: ['a', 'b', 'c'] },
    { chosen: ['b', 'c', 'd'] },
    { chosen: ['a', 'b', 'e'] },
    { chosen: ['b', 'e', 'd'] },
  ],
  [
    'units, by their names',
    [unit('盒', '5'), unit('箱', '9')],
    [unit('箱', '8')],
    [unit('盒', '5'), unit('箱', '9'), unit('托', '99')],
    [unit('箱', '8'), unit('托', '99')],
  ],
  [
    'units of which one person renamed one, and the other changed its price',
    [unit('盒', '5'), unit('箱', '9')],
    [unit('盒', '5'), unit('大箱', '9')],
    [unit('盒', '5'), unit('箱', '8')],
    [unit('盒', '5'), unit('大箱', '8')],
  ],
  [
    'a price for each grade',
    [{ price: '1' }, { price: '2' }],
    [{ price: '3' }, { price: '2' }],
    [{ price: '1' }, { price: '4' }],
    [{ price: '3' }, { price: '4' }],
  ],
  ['two figures of one line', [line(1, '1')], [line(1, '20')], [line(1, '1', '6')], [line(1, '20', '6')]],
  ['one figure of a line', [line(1, '1')], [line(1, '20')], [line(1, '3')], [line(1, '3')], [line(1, '20')]],
  [
    'lines that each added, the same goods twice among them',
    [line(901, '1')],
    [line(901, '2'), line(902, '1')],
    [line(901, '1'), line(7, '1'), line(7, '2')],
    [line(901, '2'), line(7, '1'), line(7, '2'), line(902, '1')],
  ],
  [
    'goods that one adds once more, while the other changes their first line',
    [line(7, '1')],
    [line(7, '5')],
    [line(7, '1'), line(7, '1')],
    [line(7, '5'), line(7, '1')],
  ],
  [
    'lines without an id of their own, the same goods twice',
    [goods('red', '1'), goods('red', '2')],
    [goods('red', '30'), goods('red', '2')],
    [goods('red', '1'), goods('red', '40')],
    [goods('red', '30'), goods('red', '40')],
  ],
  [
    'lines without an id of their own, of which one was removed above the other',
    [goods('red', '1'), goods('blue', '2')],
    [goods('blue', '2')],
    [goods('red', '1'), goods('blue', '40')],
    [goods('blue', '40')],
  ],
  [
    'lines that each removed',
    [line(1, '1'), line(2, '1'), line(3, '1')],
    [line(2, '1'), line(3, '1')],
    [line(1, '1'), line(2, '1')],
    [line(2, '1')],
  ],
] as [string, ...unknown[]][])('%s', (_, read, now, typed, merged, theirs = merged) => {
  expect(merge({ read, now, typed }, { wins: 'typed', together: TOGETHER })).toEqual(merged)
  expect(merge({ read, now, typed }, { wins: 'now', together: TOGETHER })).toEqual(theirs)
})

test('a line that one removed and the other changed is as the record has it now, and is named', () => {
  const unsure: unknown[] = []
  const versions = { read: [line(1, '1'), line(2, '1')], now: [line(2, '20')], typed: [line(1, '5')] }
  expect(merge(versions, { wins: 'typed', unsure: (each) => unsure.push(each.id) })).toEqual([line(2, '20')])
  expect(unsure).toEqual([1, 2])
})
