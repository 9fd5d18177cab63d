/*
 * Drives the hotel, room, spot and album pages by their visible labels, then checks both the
 * screen and what the service has stored. `openApp` starts each test and hands out `ask` for
 * direct requests, `open` for pages and `stubs` for endpoints that must answer differently.
 * Cameras and downloads are replaced through `replaceDevice`. Steps within a test build on one
 * another, so their order matters.
 */
import { expect, onTestFinished, test } from 'vitest'
import { replaceDevice } from '@/app/platform/device'
import { config } from '@/app/shell/config'
import { find, openApp, path, seen, settle, tap, toastText, type } from '@/app/testing/app'
import { paths } from './paths'

test('a hotel saved untouched stays as it was; its description travels to the editor and can be emptied there', async () => {
  const { ask, open } = await openApp(paths.hotels)
  const { id } = ask('/api/hotel/list', { hotel_name: '金沙湾' }).data[0]!
  // Quotes, an entity, a percent sign and a line break are what careless encoding would alter on
  // the way to the editor and back.
  const desc = '<p>"海" &amp; 100%\n沙滩</p>'
  ask('/api/hotel/addEdit', { ...ask('/api/hotel/info', { id }).data, desc })
  // `update_time` is blanked on both sides of the comparison, so a save may move it while every
  // other field has to match.
  const stored = () => ({ ...ask('/api/hotel/info', { id }).data, update_time: '' })
  const before = stored()

  // This search text is looked for again after the submit: the list must come back with its filter
  // intact.
  await type('请输入酒店名称', '金沙湾')
  await settle(300)
  await open(paths.hotelForm, { id })
  await tap('编辑')
  expect(path()).toBe(paths.description)
  await tap('保存')
  await tap('提交')
  expect(stored()).toEqual(before)
  expect([path(), (find('请输入酒店名称') as HTMLInputElement).value]).toEqual([paths.hotels, '金沙湾'])

  await open(paths.hotelForm, { id })
  await tap('编辑')
  await tap('清空')
  await tap('确定')
  await tap('保存')
  // The emptied description shows in the form before anything is submitted.
  expect(seen()).toContain('+添加酒店详情')
  await tap('提交')
  // Comparing with the first reading proves that neither of the two submits touched another field.
  expect(stored()).toEqual({ ...before, desc: '' })
})

test('a room needs a name, then a hotel', async () => {
  await openApp(paths.rooms)
  await tap('添加')
  // Nothing is filled in yet, so both name and hotel are missing; the toast must be the one about
  // the name.
  await tap('提交')
  expect(toastText()).toBe('请输入名称')
  await type('请输入房间名称', '阁楼')
  await tap('提交')
  expect(toastText()).toBe('请选择酒店')
  // The row is clicked directly rather than through `tap`, hence the `settle` before the next
  // step.
  document.querySelector<HTMLElement>('[data-row=酒店]')!.click()
  await settle()
  await tap('荔园客栈')
  await tap('确定')
  await tap('提交')
  expect(path()).toBe(paths.rooms)
  expect(seen()).toContain('阁楼')
})

test('prices that did not load cannot be saved over; "完成" goes back to what was saved last', async () => {
  const { ask, open, stubs } = await openApp()
  const { room_id } = ask('/api/hotel_room/list').data[0]!
  // While this stub stands, loading fails and the page must not offer 编辑. Deleting it lets 重新加载
  // reach the service's own answer.
  stubs['/api/hotel_room/menuPrice'] = () => ({ status: -1, msg: '稍后再试', data: '' })
  await open(paths.packagePrices, { id: room_id })
  expect(seen()).toContain('稍后再试')
  expect(seen()).not.toContain('编辑')
  delete stubs['/api/hotel_room/menuPrice']
  await tap('重新加载')
  await tap('编辑')
  await tap('添加一行')
  // Looked up anew on each call, because adding a row changes which line is the last.
  const lastLine = () => [...document.querySelectorAll('.prices .line')].at(-1)!
  await type('套餐名称', '亲子游', lastLine())
  await type('价格', '99.5', lastLine())
  await tap('保存')
  // Typed after the save and never saved itself, so 完成 has to drop it.
  await type('价格', '1', lastLine())
  await tap('完成')
  await tap('确定')
  // The saved 99.5 returns as 99.50, both in the field and in the stored line; the later 1 is
  // gone.
  expect((find('价格', lastLine()) as HTMLInputElement).value).toBe('99.50')
  expect(ask('/api/hotel_room/menuPrice', { room_id }).data.at(-1)).toMatchObject({ date: '亲子游', price: '99.50' })
})

test('the desk scans a guest in, once, and checks them out', async () => {
  const { ask } = await openApp(paths.orders)
  const { out_trade_no } = ask('/api/hotel/order_list').data.find(({ status }) => status === 2)!
  // Every scan reads this same number, which lets the second one test the refusal of a guest who
  // is already in.
  replaceDevice({ isAllowed: async () => true, scan: async () => out_trade_no })
  // A function, so that the card is found again after the list has changed.
  const card = () => find(out_trade_no).closest('article')!
  await tap('扫码核销')
  expect(toastText()).toBe('核销成功')
  await tap('扫码核销')
  expect(toastText()).toBe('该订单已入住，不能核销')
  await tap('离店', card())
  await tap('确定')
  expect(card().textContent).toContain('已离店')
})

test("a spot's route keeps its last line", async () => {
  const { ask, open } = await openApp(paths.spots)
  const spot = ask('/api/tourist_cate/list', { cate_name: '流溪河' }).data[0]!
  await open(paths.spotForm, { id: spot.cate_id })
  // Once this line is deleted a single one is left, and the button must disappear with it.
  await tap('删除')
  expect(seen()).not.toContain('删除')
  await tap('立即提交')
  // Ids and names are parallel comma-separated lists. From ids "7,9" the test expects "7", and the
  // first name along with it.
  const [cate_goods, cate_goods_name] = [spot.cate_goods, spot.cate_goods_name].map((list) => list.split(',')[0])
  expect(ask('/api/tourist_cate/info', { cate_id: spot.cate_id }).data).toEqual({ ...spot, cate_goods, cate_goods_name })
})

test('goods that are added from a spot are offered for its route', async () => {
  await openApp(paths.spotForm)
  await tap('新增路线商品')
  await type('请输入商品名称', '珠江夜游')
  await tap('保存')
  // Leaves time for the app to return from the goods page to the spot's form, where the next tap
  // takes place.
  await settle(1800)
  await tap('选择旅游路线')
  expect(seen()).toContain('珠江夜游')
})

test('a chosen region gives the address and the point; a save waits for that', async () => {
  const { ask } = await openApp(paths.hotelForm)
  config.geocoding_url = 'http://127.0.0.1'
  // `config` is shared by the tests of this module, so the address is emptied again even if this
  // one fails.
  onTestFinished(() => void (config.geocoding_url = ''))
  // Does nothing until `download` is called; from then on it resolves that request, so the test
  // decides when the geocoding answer arrives.
  let answer = () => {}
  const file = { text: async () => '{"result":{"location":{"lat":39.9,"lng":116.4}}}' } as Blob
  replaceDevice({ download: () => new Promise((resolve) => (answer = () => resolve({ status: 200, file }))) })
  await type('请输入名称', '京华')
  await tap('请选择地区')
  await tap('确定')
  // Submitted while the answer is still pending. The stored hotel can only have its point if the
  // save waited for it.
  await tap('提交')
  answer()
  await settle()
  expect(ask('/api/hotel/list', { hotel_name: '京华' }).data).toMatchObject([{ address: '北京市东城区', lat: '39.9', lng: '116.4' }])
})

test('an album shows what was added to it, and loses what is deleted', async () => {
  const { ask, open, stubs } = await openApp()
  const { id } = ask('/api/hotel/list', { hotel_name: '荔园' }).data[0]!
  // The upload gives back a fixed path, and the one picture taken below becomes the album's first
  // entry, shown as 排序 1.
  stubs['/api/upload/upload'] = () => ({ status: 1, msg: '', data: '/uploads/door.png' })
  replaceDevice({ isAllowed: async () => true, takePictures: async () => [new File(['x'], 'door.png')] })
  await open(paths.hotelAlbum, { id })
  await tap('添加')
  await tap('添加图片')
  await tap('保存')
  expect(seen()).toContain('排序 1')
  await tap('删除图片')
  expect(seen()).toContain('还没有图片')
  expect(ask('/api/hotel/imgList', { id }).data).toEqual([])
})

test('a hotel whose region is taken back leaves the map and keeps its address', async () => {
  const { ask, open } = await openApp(paths.hotels)
  // Picks a hotel that has a longitude, since only such a one can lose its place on the map.
  const { id, address, address_info } = ask('/api/hotel/list').data.find(({ lng }) => lng)!
  await open(paths.hotelForm, { id })
  // The region's current text serves as the label that opens its picker.
  for (const step of [address_info, '清除', '提交']) await tap(step)
  expect(ask('/api/hotel/info', { id }).data).toMatchObject({ address, province_id: '', lng: '', lat: '' })
})
