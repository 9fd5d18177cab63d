import { expect, test } from 'vitest'
import { type Component, defineComponent, h, ref } from 'vue'
import { registerPages } from '@/app/platform/page-stack'
import { replaceDevice } from '@/app/platform/device'
import { modalText, openApp, seen, settle, tap, toastText, type } from '@/app/testing/app'
import goodMultiUnitPicker from './goodMultiUnitPicker.vue'
import goodsGoodsList from './goodsGoodsList.vue'
import InPageGoodsChooser from './InPageGoodsChooser.vue'
import inventoryMgrDialog from './inventoryMgrDialog.vue'
import returnGoodRefDialog from './returnGoodRefDialog.vue'

/** A page that opens a picker as forms do, and what the picker handed over. */
async function openForm(picker: Component, given: object = {}) {
  const handed: Record<string, unknown>[][] = []
  const units: object[] = []
  const form = defineComponent({
    setup() {
      const show = ref(false)
      const events = {
        onGetList: (rows: never[]) => handed.push(rows),
        onGetUnit: (unit: object) => units.push(unit),
        onClose: (open: boolean) => (show.value = open),
      }
      return () => [h('button', { onClick: () => (show.value = true) }, '添加商品'), h(picker, { ...given, show: show.value, ...events })]
    },
  })
  registerPages([{ form: async () => ({ default: form }) }], async () => ({ default: form }))
  const app = await openApp('form')
  const searches = () => app.requests.filter(({ path }) => /goods_list|search_/.test(path)).map(({ body }) => body)
  await tap('添加商品')
  return { ...app, handed, units, searches }
}

test('goods as a whole are told apart, and all listed ones are chosen with one tap', async () => {
  const { handed, ask } = await openForm(InPageGoodsChooser)
  const { data } = ask<{ goods_name: string }[]>('/api/order/search_goods', { page: 1 })
  await tap(data[0]!.goods_name)
  expect(seen()).toContain('已选 1')
  await tap('全选')
  await tap('确定')
  expect(handed[0]).toMatchObject(data)
})

test('stock rows are found, chosen once each and handed over as they came', async () => {
  const { handed, searches, ask } = await openForm(inventoryMgrDialog, { customer_id: 3, warehouse_id_send: 2 })
  expect(searches()).toMatchObject([{ customerid: 3, select_wid: 2, page: 1 }])
  await type('名称、货号或条码', '压榨菜籽油')
  await settle(350)
  await tap('压榨菜籽油')
  await tap('压榨菜籽油')
  expect(toastText()).toBe('已在列表中')
  await tap('确定')
  const { data } = ask<object[]>('/api/order/search_swg_goods', { goods_name: '压榨菜籽油', select_wid: 2, customerid: 3 })
  expect(handed).toHaveLength(1)
  expect(JSON.stringify(data)).toContain(JSON.stringify(handed[0]![0]))
  expect(handed[0]).toHaveLength(1)
  await tap('添加商品')
  expect(searches().at(-1)).toMatchObject({ goods_name: '', customerid: 3, select_wid: 2, page: 1 })
  expect(seen()).toContain('已选 0')
})

test('a warehouse that the form has settled survives a reset', async () => {
  const { searches } = await openForm(inventoryMgrDialog, { warehouse_id_send: 2, warehouseShow: false })
  await tap('筛选')
  expect(seen()).not.toContain('请选择仓库')
  await tap('重置')
  expect(searches()).toHaveLength(1)
  await tap('点击查看全部商品')
  expect(searches()[1]).toMatchObject({ select_wid: 2, page: 1 })
})

test('a single choice gives way to the next one, and a refused page is asked for again', async () => {
  const { handed, stubs, searches } = await openForm(goodsGoodsList, { only_one_show: true })
  await type('名称、货号或条码', 'YS10')
  await settle(350)
  await tap('鸡蛋面')
  await tap('黄豆酱')
  stubs['/api/goods/goods_list'] = () => ({ status: -1, msg: '稍后再试', data: [] })
  await tap('上拉加载更多数据')
  expect(toastText()).toBe('稍后再试')
  delete stubs['/api/goods/goods_list']
  await tap('稍后再试', document.querySelector('.pop-body')!)
  expect(
    searches()
      .map(({ page }) => page)
      .slice(-2),
  ).toEqual([2, 2])
  await tap('确定')
  expect(handed[0]!.map(({ goods_name }) => goods_name)).toEqual(['黄豆酱'])
})

test('a scanned code fills its field and waits for the search', async () => {
  const { searches } = await openForm(inventoryMgrDialog)
  replaceDevice({ system: 'ios', scan: async () => 'YS1006' })
  await tap('扫码')
  await tap('仅相机扫码')
  expect(searches()).toHaveLength(1)
  await tap('搜索')
  expect(searches()[1]).toMatchObject({ goods_sn: 'YS1006', page: 1 })
  expect(seen()).toContain('压榨菜籽油')
  await type('名称、货号或条码', '花生油')
  await settle(350)
  expect(searches()[2]).toMatchObject({ goods_name: '花生油', goods_sn: '' })
})

test('goods to return are those of the form’s supplier, at every opening', async () => {
  const { searches, stubs } = await openForm(returnGoodRefDialog, { sid: 4 })
  stubs['/api/beginning/search_back_goods'] = () => ({
    status: 1,
    msg: '',
    data: [{ id: 1, goods_name: '陈醋', is_back_number: '3' }],
    last: true,
  })
  await tap('关闭')
  await tap('添加商品')
  expect(searches().map(({ suppliers_id }) => suppliers_id)).toEqual([4, 4])
  expect(seen()).toContain('陈醋')
  expect(seen()).toContain('没有更多数据')
})

test('units are chosen, and added only to a list that has arrived', async () => {
  const { units, ask, stubs, requests } = await openForm(goodMultiUnitPicker, { list: [6, undefined] })
  const fill = async () => {
    const form = document.querySelector('form')!
    await type('单位名称', '大_箱', form)
    await type('换算率', '8', form)
    await type('价格', '500', form)
  }
  await tap('确定')
  expect(toastText()).toBe('请选择单位')
  await tap('箱')
  await tap('确定')
  expect(units).toEqual([{ str: '箱(4个)', unit_name: '箱', unit_ratio: '4', unit_price: '268.52' }])

  stubs['/api/goods/ratio_list'] = () => ({ status: -1, msg: '稍后再试' })
  await tap('添加商品')
  await fill()
  await tap('添加')
  expect(requests.some(({ path }) => path.includes('set_ratio'))).toBe(false)
  await tap('关闭')
  expect(modalText()).toBe('还没有保存，要离开吗？')
  await tap('继续填写')
  delete stubs['/api/goods/ratio_list']
  await tap('加载失败，点击重试')
  stubs['/api/goods/set_ratio'] = (_, answer) => {
    stubs['/api/goods/ratio_list'] = () => Promise.reject(new Error('lost'))
    return answer()
  }
  await tap('添加')
  // It is stored, and only the list did not come anew.
  expect(modalText()).toBe('请求超时，请退出重新进入！')
  const { data } = ask<{ unit_list: { unit_name: string }[] }>('/api/goods/ratio_list', { goods_id: 6 })
  expect(data.unit_list.map(({ unit_name }) => unit_name)).toEqual(['箱', '大-箱'])
})
