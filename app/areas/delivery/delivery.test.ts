/*
 * Works through delivery points, drivers, shipments and same-city orders in the running app.
 * Single service replies are replaced through `stubs` and the camera through `replaceDevice`;
 * results are read from the screen and from the service.
 */
import { expect, test } from 'vitest'
import { paths as onlinePaths } from '@/app/areas/online-orders/paths'
import { paths as salesPaths } from '@/app/areas/sales-orders/paths'
import { replaceDevice } from '@/app/platform/device'
import { find, openApp, path, seen, settle, tap, toastText, type } from '@/app/testing/app'
import { DRIVER_PAPERS } from '@/contract/delivery'
import { paths } from './paths'

/**
 * Searches the last `section.page` in the document, so that pages beneath the newest one are left
 * out. The page is looked up at each call and so follows navigation.
 */
const first = (selector: string) => [...document.querySelectorAll('section.page')].at(-1)!.querySelector<HTMLElement>(selector)!

test('a point saved untouched stays as it is, and one that did not arrive opens no sheet', async () => {
  const { ask, stubs } = await openApp(paths.settings)
  const before = ask('/api/order/get_shipping_type').data
  await tap('普通快递')
  await tap('编辑')
  await tap('保存')
  expect(toastText()).toBe('修改成功')
  // Comparing the whole answer shows that neither the edited point nor its neighbours changed.
  expect(ask('/api/order/get_shipping_type').data).toEqual(before)

  await tap('添加配送点', first('footer:has(.main)'))
  // The name stays empty and the number is too short, so one attempt to save must show both
  // faults.
  await type('手机号，或带区号的座机号', '12345')
  await tap('保存')
  expect(toastText()).toBe('校验失败')
  for (const fault of ['请输入配送点名称', '输入正确格式的座机号或手机号']) expect(seen()).toContain(fault)
  await tap('关闭')

  // From here on the details are refused, so the form has nothing to fill in and must stay shut.
  stubs['/api/shipping/detail'] = () => ({ status: -1, msg: '', data: '' })
  await tap('编辑')
  expect(toastText()).toBe('加载失败')
  expect(seen()).not.toContain('修改配送点')
})

test('a second save changes the driver who was just added; after clearing, the next one begins', async () => {
  const { ask, stubs } = await openApp(paths.drivers)
  // Picture and upload are both replaced, so each paper gets an address without a camera or a real
  // upload.
  stubs['/api/upload/upload'] = () => ({ status: 1, msg: '', data: '/uploads/paper.png' })
  replaceDevice({ isAllowed: async () => true, takePictures: async () => [new File(['x'], 'paper.png')] })
  async function enter(name: string) {
    await type('请输入姓名', name)
    await type('请输入手机号', '13800138001')
    await type('桂A88888、桂AD88888', '桂AD88888')
    await type('请输入驾驶证号', '4501')
    await type('填写车辆概况等信息', '面包车')
    // Each paper has its own row, found by its caption. The caption stands unquoted in the
    // selector, so it must be a valid CSS identifier, without spaces.
    for (const caption of Object.values(DRIVER_PAPERS)) await tap('添加图片', first(`[data-row=${caption}]`))
    await tap('提交')
    expect(toastText()).toBe('保存成功!')
  }
  await tap('添加')
  await enter('刘师傅')
  await type('请输入姓名', '柳师傅')
  // Only the name was retyped, and this save must go to the driver just added: 刘师傅 becomes 柳师傅.
  await tap('提交')
  // Clearing also makes the form let go of that driver; otherwise the next save would rename 柳师傅.
  await tap('清除表单')
  await enter('王师傅')
  // Two names and not three: the second save replaced the first, and the third made a new driver.
  expect(ask('/api/shipping/driver_list', { driver_name: '师傅' }).data.map(({ driver_name }) => driver_name)).toEqual(['柳师傅', '王师傅'])
  await tap('返回')
  expect(seen()).toContain('王师傅')
})

test('a note opens the order of its own kind', async () => {
  const { restart } = await openApp(paths.shipments)
  // Without a filter the note tapped here belongs to a sales order; after filtering by 线上订单 the
  // same button must lead to the online order's page.
  await tap('查看详情')
  expect(path()).toBe(salesPaths.details)
  await restart(paths.shipments)
  await tap('筛选')
  await tap('线上订单')
  await tap('搜索')
  await tap('查看详情')
  expect(path()).toBe(onlinePaths.noteDetails)
})

test('a same-city order is given another driver', async () => {
  const { ask } = await openApp(paths.sameCity)
  const order = ask('/api/shipping/city_order_list').data.find(({ order_status }) => order_status !== '已完成')!
  // The driver must differ from the present one, or the last check could pass with nothing
  // changed.
  const { driver_name } = ask('/api/shipping/driver_list').data.find(({ driver_id }) => driver_id !== order.driver_id)!
  // The card is held from before the change, so the last check needs this very element to be
  // updated in place.
  const card = find(order.order_sn).closest('article')!
  await tap('分配司机', card)
  await tap(driver_name, first('.pop-up'))
  await settle(500)
  expect(card.textContent).toContain(driver_name)
})
