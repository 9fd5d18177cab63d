// The lists beside the catalogue, as people work them.
import { expect, test } from 'vitest'
import { replaceDevice } from '@/app/platform/device'
import { navigateBack, topPage } from '@/app/platform/page-stack'
import { tellStored } from '@/app/shell/request'
import { find, modalText, openApp, path, seen, settle, tap, toastText, type } from '@/app/testing/app'
import type { ExchangeGoods } from '@/contract/goods-offers'
import { paths } from './paths'

const EXCHANGE = '/api/goods/exchange_goods'
/**
 * Follows whatever `openApp` resolves to, so the helper below needs no type of its own.
 */
type App = Awaited<ReturnType<typeof openApp>>
/**
 * Gives the bodies sent to one address, in order. The token is taken out so that the rest can be
 * compared as a whole.
 */
const sent = ({ requests }: App, path: string) =>
  requests.filter((each) => each.path === path).map(({ body: { app_token: _, ...fields } }) => fields)
/**
 * Looks only at the page on top; the pages below it stay in the document and may show the same
 * goods.
 */
const cards = () => [...document.querySelectorAll<HTMLElement>('section.page:last-of-type article')]
/**
 * Gives undefined when no card holds the name, in spite of the `!`; several tests rely on that to
 * show that an entry is gone.
 */
const card = (name: string) => cards().find((each) => each.textContent!.includes(name))!

test('points are changed in place, and entries go alone or together', async () => {
  const app = await openApp(paths.exchange)
  // With nothing ticked there is a hint and no question.
  await tap('批量移除')
  expect([toastText(), modalText()]).toEqual(['请先选择商品', undefined])

  await tap('修改积分值', card('鸡精'))
  // A number that ends in its point is refused before anything is sent.
  await type('请输入积分值', '12.')
  await tap('确定')
  expect([toastText(), sent(app, '/api/goods/edit_exchange')]).toEqual(['请输入纯数字或者小数格式', []])
  await tap('修改积分值', card('鸡精'))
  // A negative number is well formed but gets its own message, and the card keeps its 168.
  await type('请输入积分值', '-3')
  await tap('确定')
  expect([toastText(), card('鸡精').textContent]).toEqual(['积分值不能小于0', expect.stringContaining('168')])

  // The service refuses this change, so the switch must return to on, although the request asked
  // for 0.
  app.stubs['/api/goods/edit_exchange'] = () => ({ status: -1, msg: '不能修改', data: '' })
  const hot = find('是否热销', card('柠檬红茶')).closest('label')!.querySelector<HTMLElement>('[role=switch]')!
  hot.click()
  await settle()
  expect([hot.getAttribute('aria-checked'), sent(app, '/api/goods/edit_exchange').at(-1)]).toEqual([
    'true',
    { id: 9, field: 'is_hot', value: 0 },
  ])

  // Ticks two cards; the count appears in the button, and one request carries both ids, joined by
  // a comma.
  for (const name of ['饺子粉', '鸡精']) card(name).querySelector<HTMLElement>('[role=checkbox]')!.click()
  await settle()
  await tap('批量移除(2)')
  expect(modalText()).toBe('确定批量移除?')
  await tap('确定')
  expect(sent(app, '/api/goods/del_exchange')).toEqual([{ ids: '11,10' }])
  // The limit is higher than the number of entries left, so the length counts all of them and not
  // just one page.
  expect([card('鸡精'), app.ask<ExchangeGoods[]>(EXCHANGE, { limit: 50 }).data.length]).toEqual([undefined, 10])
})

test('points follow the price until they are typed, and the list below shows the new entries', async () => {
  const app = await openApp(paths.exchange)
  await app.open(paths.newExchange)
  await tap('确定')
  expect(toastText()).toBe('请先选择商品')
  await tap('搜索商品')
  await type(document.querySelector<HTMLInputElement>('.van-popup input')!.placeholder, '丝苗米')
  // The search in the popup waits for a pause in typing.
  await settle(350)
  await tap('丝苗米')
  await tap('确定')
  const field = (label: string) => find(label) as HTMLInputElement
  const values = () => [field('请输入积分值').value, field('请输入比值').value]
  // The price is 40.5, and points = price × ratio: the start ratio of 10 gives 405.
  expect([values(), seen().includes('删除')]).toEqual([['405', '10'], false])
  await type('请输入积分值', '810')
  // Typed points change the ratio instead: 810 / 40.5 = 20.
  expect(values()).toEqual(['810', '20'])
  await type('请输入比值', '0.5')
  // A ratio below 1 is set to 1, and the points follow at 40.5.
  expect([toastText(), values()]).toEqual(['输入的比值不能小于1,小于1，默认1', ['40.5', '1']])
  await type('请输入', '3')
  // 40.5 × 3 = 121.5; these are the points that must be sent below.
  expect(values()).toEqual(['121.5', '3'])
  await tap('返回')
  // Leaving with unsaved entries asks first, and 继续填写 stays on the page with everything still
  // filled in.
  expect(modalText()).toBe('还没有保存，要离开吗？')
  await tap('继续填写')
  await tap('确定')
  await tap('确定')
  const line = { goods_id: 4, goods_attr_id: 7, exchange_integral: 121.5, is_hot: '0', is_exchange: '1' }
  // The lines travel as one JSON text inside the body, not as a list.
  expect(sent(app, '/api/goods/add_exchange')).toEqual([{ goods_list: JSON.stringify([line]) }])
  await settle(1550)
  // The form closes by itself after saving, and the list below must already show the new entry.
  expect([path(), card('丝苗米').textContent]).toEqual([paths.exchange, expect.stringContaining('121.5')])
})

test('what runs short goes to the purchase order, with any text in its specification', async () => {
  const app = await openApp()
  const row = { goods_id: 2, goods_name: '稻花香', goods_number: '1', warn_number: '9', purchase_number: '0' }
  // `&`, `%`, `=`, `#` and `+` all have a meaning in an address, so a name that was not encoded on
  // the way would arrive cut or changed.
  const goods = ['5kg & 10%', 'a=b#c+d'].map((goods_attr_name, at) => ({ goods_id: 2, goods_attr: 4 + at, goods_attr_name }))
  app.stubs['/api/goods/goods_lack'] = () => ({ status: 1, msg: '', data: goods.map((each) => ({ ...row, ...each })) })
  await app.open(paths.shortage)
  await tap('去采购开单')
  expect(toastText()).toBe('请先选择商品')
  for (const each of cards()) each.click()
  await settle()
  await tap('去采购开单(2)')
  // Only the three fields that name the goods and the specification are passed on, not the stock
  // figures of the row.
  expect(topPage()?.query).toEqual({ work_status: 'goods-goods-lack', res_show: JSON.stringify(goods) })

  // The ticks wait for an order that was not saved. Once one is, its goods must not be ordered again from the next supplier.
  await navigateBack()
  await settle()
  // The count in the button shows that both ticks outlived the way there and back.
  await tap('去采购开单(2)')
  // Stands in for the purchase page reporting a saved order.
  tellStored({})
  await navigateBack()
  await settle()
  // Without ticks the button has lost its count, and tapping it stays on this page.
  await tap('去采购开单')
  expect([toastText(), path()]).toEqual(['请先选择商品', paths.shortage])
})

test('goods come back from the bin or go for good, but never with stock', async () => {
  const app = await openApp()
  // Puts the item into the bin through the service, so the test starts with one that still has
  // stock.
  app.ask('/api/goods/update_goods', { goods_id: 4, is_delete: 1 })
  await app.open(paths.bin)
  await tap('删除', card('丝苗米'))
  await tap('确定')
  // The refusal comes only after the confirmation, and the card has to stay.
  expect([toastText(), !!card('丝苗米')]).toEqual(['“丝苗米”还有库存，或有未发货的订单，不能彻底删除', true])
  await tap('还原', card('保鲜膜'))
  await tap('确定')
  await tap('删除', card('苏打水'))
  await tap('确定')
  expect([card('保鲜膜'), card('苏打水')]).toEqual([undefined, undefined])
  const listed = (fields: object) =>
    app.ask<{ goods_name: string }[]>('/api/goods/goods_list', fields).data.map(({ goods_name }) => goods_name)
  // The restored item is found by an ordinary search; the deleted one is missing even when deleted
  // goods are asked for.
  expect([listed({ goods_name: '保鲜膜' }), listed({ goods_name: '苏打水', with_deleted: 1 })]).toEqual([['保鲜膜'], []])
})

test('each kind of booking has its own way out; an unknown kind stays', async () => {
  const app = await openApp()
  const row = { type_name: '', user_name: '', booking_time: '', attr_value: '', goods_number: '1', dispose_note: '' }
  // The kinds arrive both as text and as number, '1' and 0, and 7 is a kind that the page doesn't
  // know.
  let data = ['1', 0, 7].map((type, at) => ({ ...row, type, rec_id: at + 1, goods_name: `第${at + 1}条` }))
  app.stubs['/api/goods/get_bookinglist'] = () => ({ status: 1, msg: '', data })
  // Both addresses remove the row in the same way, so only the recorded requests tell which one
  // the page chose.
  app.stubs['/api/goods/remove_booking'] = app.stubs['/api/goods/remove_booking_supplier'] = ({ rec_id }) => {
    // The next read of the list must come without the removed row.
    data = data.filter((each) => each.rec_id !== rec_id)
    return { status: 1, msg: '删除成功', data: '' }
  }
  await app.open(paths.bookings)
  for (const name of ['第1条', '第2条', '第3条']) {
    await tap('删除', card(name))
    await tap('确定')
  }
  expect([toastText(), cards().length, !!card('第3条')]).toEqual(['该类型的登记不能删除', 1, true])
  // Kind '1' goes to the first address and kind 0 to the second; the unknown kind has sent nothing
  // to either.
  expect([sent(app, '/api/goods/remove_booking'), sent(app, '/api/goods/remove_booking_supplier')]).toEqual([
    [{ rec_id: 1 }],
    [{ rec_id: 2 }],
  ])
})

test('units are saved only after they have arrived, at exact prices and with names that can be read back', async () => {
  const app = await openApp()
  const failing = () => ({ status: -1, msg: '稍后再试', data: '' })
  app.stubs['/api/goods/get_product_ratio'] = failing
  await app.open(paths.productUnits, { product_id: 7, shop_price: '9.9' })
  // As long as the stored units have not arrived, there is no button that could write over them.
  expect(seen()).not.toContain('立即提交')
  delete app.stubs['/api/goods/get_product_ratio']
  await tap('稍后再试')
  await tap('添加辅助单位')
  // The underscore separates the parts of a stored unit, so one inside a name would break reading;
  // it is saved as a hyphen.
  await type('换算单位', '大_箱')
  // A second point makes this no number, and the page says so at once.
  await type('换算数量', '1.2.3')
  expect(toastText()).toBe('请输入数字')
  await type('换算数量', '12')
  await tap('立即提交')
  // The unit that was stored before keeps its 40.5; the new one costs 12 × 9.9 = 118.8, from the
  // price in the query.
  expect(sent(app, '/api/goods/set_product_ratio')).toEqual([{ product_id: '7', product_ratio: '袋_1_40.5,大-箱_12_118.8' }])
  expect(app.ask('/api/goods/get_product_ratio', { product_id: 7 }).data).toBe('袋_1_40.5,大-箱_12_118.8')
})

test('pictures are stored where they were chosen, and the list below is read again when it shows', async () => {
  const app = await openApp(paths.list)
  // Counts how often the list was read, to see when it is read again.
  const lists = () => sent(app, '/api/goods/goods_list').length
  const pictures = (goods_attr_id: number) =>
    app.ask<{ img_original: string }[]>('/api/goods/goods_img', { goods_id: 1, goods_attr_id }).data.map(({ img_original }) => img_original)
  let number = 0
  // Each upload gets the next number, so a picture's name shows which attempt it came from.
  app.stubs['/api/upload/upload'] = () => ({ status: 1, msg: '', data: `/uploads/${++number}.jpg` })
  const take = async () => [new File(['x'], 'a.jpg'), new File(['x'], 'b.jpg')]
  // Replaces the device's camera or album: access is granted and each call yields two files.
  replaceDevice({ isAllowed: async () => true, takePictures: take })
  await app.open(paths.album, { item: 1 })
  const [first] = pictures(0)

  // The uploads 1 and 2 succeed but storing them with the goods fails, so they must appear
  // nowhere.
  app.stubs['/api/goods/upload_goods_img'] = () => ({ status: -1, msg: '稍后再试', data: '' })
  await tap('添加图片')
  delete app.stubs['/api/goods/upload_goods_img']
  await tap('5kg/袋')
  await tap('添加图片')
  // Pictures 3 and 4 belong to the chosen specification, the main item still has its first one,
  // and the list below has not been read again.
  expect([pictures(0), pictures(1), lists()]).toEqual([[first], ['/uploads/3.jpg', '/uploads/4.jpg'], 1])

  await tap('主商品图')
  await tap('添加图片')
  // The first figure is the picture that was there from the start; 5 and 6 come after it.
  await tap('删除图片', document.querySelector('figure')!)
  await tap('确定')
  await tap('返回')
  // Coming back to the list causes the second read.
  expect([pictures(0), lists()]).toEqual([['/uploads/5.jpg', '/uploads/6.jpg'], 2])
  // With the old picture gone, the first one left becomes the thumbnail.
  expect(app.ask<{ goods_thumb: string }>('/api/goods/goods_info', { goods_id: 1 }).data.goods_thumb).toBe('/uploads/5.jpg')
})

test('a shop category keeps its picture through a reset and shows in the tree', async () => {
  const app = await openApp(paths.categories)
  app.stubs['/api/upload/upload'] = () => ({ status: 1, msg: '', data: '/uploads/1.jpg' })
  replaceDevice({ isAllowed: async () => true, takePictures: async () => [new File(['x'], 'a.jpg')] })
  await tap('新增店内分类')
  await type('请输入分类名称', '节日礼盒')
  await tap('保存')
  // A name alone is not enough; the picture is required.
  expect(toastText()).toBe('请上传店铺此类广告图')
  await tap('添加图片')
  // The reset empties the name, which is typed again below, but the uploaded picture stays and is
  // sent.
  await tap('重置')
  await tap('确定')
  await type('请输入分类名称', '节日礼盒')
  await tap('保存')
  expect(sent(app, '/api/Category/add_edit_cate')).toMatchObject([
    { cat_name: '节日礼盒', cat_pic: '/uploads/1.jpg', parent_id: 0, is_show: '0' },
  ])
  await settle(1850)
  expect([path(), seen()]).toEqual([paths.categories, expect.stringContaining('节日礼盒')])
  await tap('今日特惠')
  expect(seen()).toContain('粮油特惠')

  const page = document.querySelector('section.page:last-of-type main')!
  // Same height and 200 to the left between start and end: a swipe towards the left edge.
  const touch = (clientX: number) => [{ clientX, clientY: 300 }]
  // A plain event gets the touch points attached by hand.
  page.dispatchEvent(Object.assign(new Event('touchstart'), { touches: touch(300) }))
  page.dispatchEvent(Object.assign(new Event('touchend'), { changedTouches: touch(100) }))
  await settle()
  await tap('删除绿源')
  await tap('确认')
  // The number of goods is left open, so the sample data may change without breaking this.
  expect(toastText()).toMatch(/还有\d+种商品属于该品牌，不能删除/)
})

test('the classic list marks deleted goods and brings them back', async () => {
  const app = await openApp(paths.reducedList)
  await type('请输入商品名称', '保鲜膜')
  await settle(300)
  // The second argument limits the search to the card, since the typed name also stands elsewhere.
  await tap('保鲜膜', card('保鲜膜'))
  expect(card('保鲜膜').textContent).toContain('已删除')
  await tap('还原')
  // Restoring sends an empty `is_on_sale` beside `is_delete: '0'`, and exactly one request goes
  // out.
  expect([modalText(), sent(app, '/api/goods/update_goods')]).toEqual(['还原成功', [{ goods_id: 59, is_on_sale: '', is_delete: '0' }]])
  await tap('确定')
  // The mark has to go from the list without a new search.
  expect(card('保鲜膜').textContent).not.toContain('已删除')
})
