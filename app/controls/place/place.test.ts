import { expect, test } from 'vitest'
import { replaceDevice } from '@/app/platform/device'
import { config } from '@/app/shell/config'
import { modalText, openApp, settle, tap } from '@/app/testing/app'
import { metresPerPoint, toPoint, toPosition } from './mercator'
import { choosePlace, coordinatesOf, getLocationByAddress, takePosition } from './place'

const NANNING = { latitude: 22.8167, longitude: 108.3669 }

test('a place is found again at its point of the map', () => {
  const { latitude, longitude } = toPosition(toPoint(NANNING, 16), 16)
  expect([latitude, longitude]).toEqual([expect.closeTo(NANNING.latitude, 6), expect.closeTo(NANNING.longitude, 6)])
  const [here, north] = [toPoint(NANNING, 16), toPoint({ ...NANNING, latitude: 22.8257 }, 16)]
  expect((here.y - north.y) * metresPerPoint(NANNING, 16)).toBeCloseTo(1001, -1)
})

test('a position that the phone does not give is explained; a place starts where the phone is', async () => {
  await openApp()
  replaceDevice({ system: 'ios', position: async () => Promise.reject(new Error('定位超时，请到开阔处重试')) })
  expect(await takePosition()).toBeUndefined()
  expect(modalText()).toBe('定位超时，请到开阔处重试')
  await tap('知道了')

  replaceDevice({ position: async () => ({ ...NANNING, address: '民族大道1号' }) })
  const chosen = choosePlace()
  await settle()
  await tap('确定')
  expect(await chosen).toEqual({ ...NANNING, address: '民族大道1号' })
})

test('an address goes to the geocoding service as it is written', async () => {
  const asked: string[] = []
  let status = 200
  replaceDevice({
    download: async (url) => {
      asked.push(url)
      return { status, file: new Blob(['{"result":{"location":{"lat":22.8,"lng":108.3}}}']) }
    },
  })
  expect(await coordinatesOf('南宁')).toBeUndefined()
  expect(asked).toEqual([])
  config.geocoding_url = 'http://127.0.0.1'
  expect(await getLocationByAddress('南 1&2')).toEqual({ result: { location: { lat: 22.8, lng: 108.3 } } })
  expect(asked[0]).toMatch(/\/ws\/geocoder\/v1\/\?key=.*&address=%E5%8D%97%201%262$/)
  expect(await coordinatesOf('南宁')).toEqual({ lat: '22.8', lng: '108.3' })
  status = 500
  await expect(getLocationByAddress('南宁')).rejects.toThrow('地址解析错误')
})
