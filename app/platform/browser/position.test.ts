import { expect, test } from 'vitest'
import { toGcj02 } from './position'

test('positions inside China move into the frame of its maps, others stay', () => {
  const { latitude, longitude } = toGcj02({ latitude: 39.915, longitude: 116.404 })
  expect([latitude, longitude]).toEqual([expect.closeTo(39.916404, 5), expect.closeTo(116.410244, 5)])
  expect(toGcj02({ latitude: 48.85, longitude: 2.35 })).toEqual({ latitude: 48.85, longitude: 2.35 })
})
