import { expect, test, vi } from 'vitest'
import { replaceDevice, storage } from '@/app/platform/device'
import { openApp, path, seen, settle, tap, toastText, type } from '@/app/testing/app'
import { paths } from './paths'

const standAt = (latitude: number, longitude: number) => replaceDevice({ position: async () => ({ latitude, longitude }) })

test('far from the point only a visit is taken, with its photo', async () => {
  const { ask } = await openApp(paths.menu)
  standAt(23, 114)
  replaceDevice({ takePictures: async () => [new File([new Uint8Array([0xff, 0xd8, 0xff, 0])], 'shop.jpg')] })
  await tap('定位打卡')
  await tap('打卡')
  expect(toastText()).toBe('请输入必填项！')
  await tap('获取位置')
  expect(toastText()).toContain('不在打卡范围内')
  await tap('打卡')
  await tap('外出打卡')
  await type('请输入目的', '送样品')
  await tap('拍照')
  await tap('打卡')
  await settle(1500)
  expect(path()).toBe(paths.menu)
  expect(ask('/api/admin/clock_list', { keyword: 'admin' }).data).toMatchObject([{ type: 2, image: [expect.stringContaining('.jpg')] }])
  await tap('打卡记录')
  expect(seen()).toContain('送样品')
})

test('a page that was carried elsewhere clocks in from there', async () => {
  const { ask } = await openApp(paths.clockIn)
  standAt(22.5, 114)
  await tap('外出打卡')
  await tap('获取位置')
  standAt(23, 114)
  vi.spyOn(Date, 'now').mockReturnValue(Date.now() + 12 * 3_600_000)
  await tap('打卡')
  vi.restoreAllMocks()
  expect(ask('/api/admin/clock_list', { keyword: 'admin' }).data).toMatchObject([{ lat: 23 }])
})

test('a new point lies where the phone is; the phone remembers it until it is deleted', async () => {
  const { ask, restart } = await openApp(paths.points)
  standAt(23, 114)
  await tap('添加打卡点')
  await type('打卡点名称', '分拣场')
  await type('有效距离', '150')
  await tap('提交')
  await settle(1000)
  const before = ask('/api/admin/clock_set_list').data
  expect(before.at(-1)).toMatchObject({ name: '分拣场', lat: 23, lng: 114, distance_use: 150 })
  await tap('编辑')
  await tap('提交')
  await settle(1000)
  expect(ask('/api/admin/clock_set_list').data).toEqual(before)

  await restart(paths.clockIn)
  await tap('打卡点')
  await tap('分拣场')
  await tap('确定')
  await restart(paths.clockIn)
  await tap('获取位置')
  await tap('打卡')
  expect(toastText()).toBe('打卡成功')

  await restart(paths.points)
  await tap('删除')
  await restart(paths.clockIn)
  expect(seen()).toContain('请选择打卡点')
  expect(storage.get('clock_id_confirm')).toBeUndefined()
})

test('the staff chooser leads to the records of that colleague', async () => {
  const { ask, open } = await openApp()
  const { admin_id, user_name } = ask('/api/admin/clock_list').data[0]!
  await open(paths.chooseStaff, { user_id_comfirm: admin_id, user_name_comfirm: user_name })
  await tap('确定')
  const cards = [...document.querySelectorAll('article')].map((card) => card.textContent.includes(user_name))
  expect([path(), new Set(cards)]).toEqual([paths.records, new Set([true])])
})
