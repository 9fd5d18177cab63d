import { expect, test } from 'vitest'
import { creditLimit, termDays } from './credit'

test('a credit term is read as people write it', () => {
  const terms = {
    0: ['0', '现结', '货到付款', '款到发货', '日结'],
    7: ['一周', '周结', '1个星期'],
    15: ['半个月', '十五天', '半月结'],
    30: ['30', ' 30 天 ', '３０天', '三十天', '月结', '月结30天', '月结 30', '30天内', '账期30天', '一个月', '30天月结', '30天付清'],
    45: ['一个半月', '四十五日', '45天账期', '45天结'],
    60: ['2个月', '两个月', '2月', '六十'],
    120: ['一百二十天', '120'],
    365: ['一年'],
  }
  for (const [days, typed] of Object.entries(terms)) expect(typed.map(termDays), days).toEqual(typed.map(() => Number(days)))
  for (const typed of ['', '无', '每月5号', '30月结', '25日结', '30-60天', '30x', '十百', '9999999999', '半constructor'])
    expect(termDays(typed), typed).toBeUndefined()
})

test('so is a credit limit', () => {
  expect(['50000', '5万', '50,000元', '1.5万元', '０', '', '很多'].map(creditLimit)).toEqual([
    5_000_000,
    5_000_000,
    5_000_000,
    1_500_000,
    0,
    undefined,
    undefined,
  ])
})
