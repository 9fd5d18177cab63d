import { expect, test } from 'vitest'
import { type Component, defineComponent, h, ref } from 'vue'
import { registerPages } from '@/app/platform/page-stack'
import { openApp, seen, tap, toastText, type } from '@/app/testing/app'
import goodsGoodsList from './goodsGoodsList.vue'
import inventoryMgrDialog from './inventoryMgrDialog.vue'

/** A page that opens a picker as forms do, and what the picker handed over. */
async function openForm(picker: Component, given: object = {}) {
  const handed: Record<string, unknown>[][] = []
  const form = defineComponent({
    setup() {
      const show = ref(false)
      const events = { onGetList: (rows: never[]) => handed.push(rows), onClose: (open: boolean) => (show.value = open) }
      return () => [h('button', { onClick: () => (show.value = true) }, '添加商品'), h(picker, { ...given, show: show.value, ...events })]
    },
  })
  registerPages({ form: async () => ({ default: form }) }, async () => ({ default: form }))
  const app = await openApp('form')
  const searches = () => app.requests.filter(({ path }) => /goods_list|search_swg_goods/.test(path)).map(({ body }) => body)
  await tap('添加商品')
  return { ...app, handed, searches }
}

test('stock rows are found, chosen once each and handed over as they came', async () => {
  const { handed, searches, ask } = await openForm(inventoryMgrDialog, { customer_id: 3, warehouse_id_send: 2 })
  expect(searches()).toMatchObject([{ customerid: 3, select_wid: 2, page: 1 }])
  await type('商品名称', '压榨菜籽油')
  await new Promise((resolve) => setTimeout(resolve, 350))
  await tap('压榨菜籽油')
  await tap('压榨菜籽油')
  expect(toastText()).toBe('已在列表中')
  await tap('确定')
  const { data } = ask<object[]>('/api/order/search_swg_goods', { goods_name: '压榨菜籽油', select_wid: 2, customerid: 3 })
  expect(handed).toHaveLength(1)
  expect(data).toContainEqual(handed[0]![0])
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
  await type('商品名称', '油')
  await new Promise((resolve) => setTimeout(resolve, 350))
  await tap('花生油')
  await tap('玉米胚芽油')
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
  expect(handed[0]!.map(({ goods_name }) => goods_name)).toEqual(['玉米胚芽油'])
})
