/*
 * Pins region ids and names against the area data, so an update of that package that would shift
 * stored ids fails here.
 */
import { expect, test } from 'vitest'
import { regionsUnder, regionText } from './regions'

test('regions keep the ids that stored addresses hold', () => {
  expect(regionsUnder(0)).toEqual([{ region_id: 1, region_name: '中国' }])
  expect(regionsUnder(1).slice(0, 3)).toEqual([
    { region_id: 2, region_name: '北京市' },
    { region_id: 3, region_name: '天津市' },
    { region_id: 4, region_name: '河北省' },
  ])
  // Provinces are counted from 2, so these take the ids 2 to 35.
  expect(regionsUnder(1)).toHaveLength(34)
  expect(regionsUnder(2)[0]).toEqual({ region_id: 52, region_name: '北京市' })
  expect(regionsUnder(52)[0]).toEqual({ region_id: 110101, region_name: '东城区' })
  expect(regionsUnder(110101)).toEqual([])
  expect(regionText(2, 52, 110101)).toBe('北京市东城区')
})
