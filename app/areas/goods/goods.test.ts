/*
 * Works the goods pages as a user would and then checks the requests, the visible text and the
 * stored records. `openApp` starts each test and hands out `ask`, which queries the service
 * directly, and `stubs`, which replace the answer of one address until they are deleted. The tests
 * cover searching and deleting, the goods form, the products of an item with their prices, and the
 * promotion filter. Waits given to `settle` let delayed searches and page changes happen before
 * the next check.
 */
import { expect, test } from 'vitest'
import { events } from '@/app/platform/events'
import { find, modalText, openApp, path, seen, settle, tap, toastText, type } from '@/app/testing/app'
import type { GoodsRecord, Product } from '@/contract/goods'
import { lineAmount, yuan } from '@/contract/money'
import { paths } from './paths'

/**
 * Finds the article around a name, so a button that each card has can be tapped on the right one.
 */
const card = (name: string) => find(name).closest('article')!

test('goods are found, taken off sale and deleted; a refusal changes nothing', async () => {
  const { requests, stubs } = await openApp(paths.list)
  const searches = () => requests.filter((request) => request.path.endsWith('goods_list')).map(({ body }) => body)
  await tap('筛选')
  await type('请输入货号', 'YS')
  // Filling in the filter sends nothing; this is still the opening request.
  expect(searches()).toHaveLength(1)
  await tap('搜索')
  await type('筛选商品', '米')
  // The search by name starts by itself after a pause, which this wait covers.
  await settle(350)
  // The third request, after the opening one and 搜索, must carry the item number from the filter
  // along with the typed name.
  expect(searches()[2]).toMatchObject({ page: 1, goods_sn: 'YS', goods_name: '米', is_delete: '', is_on_sale: '' })
  expect(seen()).toContain('条件过滤已启用')

  await tap('下架', card('丝苗米'))
  expect(modalText()).toBe('是否要下架商品？')
  await tap('确定')
  expect(card('丝苗米').textContent).toContain('已下架')
  // Taking off sale and deleting use the same address, so the refusal is set only after the first
  // has worked.
  stubs['/api/goods/update_goods'] = () => ({ status: 1, msg: '没有权限' })
  await tap('更多操作', card('丝苗米'))
  await tap('删除')
  await tap('确定')
  expect([toastText(), seen().includes('丝苗米')]).toEqual(['没有权限', true])
  delete stubs['/api/goods/update_goods']
  await tap('更多操作', card('丝苗米'))
  await tap('删除')
  await tap('确定')
  expect(seen()).not.toContain('丝苗米')

  // The categories of another shop are on their way; those of the former one are no choice.
  stubs['/api/order/get_goods_cate'] = () => new Promise(() => {})
  events.emit('refresh-goods-page')
  await settle()
  // The event empties both the search text and the filter, and the list starts again at page 1.
  expect(searches().at(-1)).toMatchObject({ page: 1, goods_name: '' })
  expect(seen()).not.toContain('条件过滤已启用')
  await tap('筛选')
  await tap('请选择分类')
  expect(seen()).toContain('还没有分类')
})

test('a new item gets its grade prices from the retail price; the list below shows it', async () => {
  const { open, ask, requests } = await openApp(paths.list)
  await open(paths.add)
  await type('请输入商品名称', '桂花糕')
  const retail = find('零售价').closest('.form-row')!.querySelector('input')!
  // Assigning `value` fires no event, so the input and the change that a user would cause are sent
  // by hand.
  async function typeRetail(price: string) {
    retail.value = price
    retail.dispatchEvent(new Event('input'))
    retail.dispatchEvent(new Event('change'))
    await settle()
  }
  await typeRetail('199')
  await tap('星级客户价格')
  await type('二星客户', '18')
  // The second price shows which grades still follow: 二星 keeps the typed 18, while the first
  // becomes 19.90 and the ninth 17.91, which is 19.90 × 0.9.
  await typeRetail('19.9')
  await tap('更多：店内分类、重量体积、限购、促销、阶梯价')
  const ladder = document.querySelector('.price-ladder')!
  await tap('添加', ladder)
  await type('数量', '12', ladder)
  await type('单价', '18.5', ladder)
  await tap('保存')
  // A second tap on 保存 must not create the item twice; exactly one save is expected below.
  await tap('保存')
  const saves = requests.filter((request) => request.path.endsWith('add_edit_goods'))
  expect(saves.map(({ body }) => body.price_ladder)).toEqual(['12_18.5'])
  // The form leaves for the list a while after saving, so the path is checked only after this
  // wait.
  await settle(1850)
  expect(path()).toBe(paths.list)
  expect(seen()).toContain('桂花糕')
  const [goods] = ask<GoodsRecord[]>('/api/goods/goods_list', { goods_name: '桂花糕' }).data
  expect(goods).toMatchObject({
    unit: '个',
    shop_price: '19.90',
    price_one: '19.90',
    price_two: '18.00',
    price_nine: '17.91',
    is_on_sale: 1,
  })
  await open(paths.information, { gid: goods!.goods_id })
  // No stock was entered, and the page must say 0.
  expect(find('总库存数').nextElementSibling!.textContent).toBe('0')
})

test('an item is not saved over before it has arrived, and keeps what the form does not show', async () => {
  const { open, ask, stubs, requests } = await openApp()
  // Reads the stored record past the pages; the copy in `before` is compared with it as a whole at
  // the end, so a field that the form drops or changes would show up.
  const info = () => ask<GoodsRecord>('/api/goods/goods_info', { goods_id: 1 }).data
  const saves = () => requests.filter((request) => request.path.endsWith('add_edit_goods')).length
  const before = info()
  // Without an id there is nothing to edit: the page says so and offers no 保存.
  await open(paths.edit)
  expect(modalText()).toBe('请返回上一页再进来')
  await tap('确定')
  expect(seen()).not.toContain('保存')

  // A failed load must not leave an empty form that could be saved over the item.
  stubs['/api/goods/goods_info'] = () => ({ status: -1, msg: '稍后再试' })
  await open(paths.edit, { goods_id: 1 })
  expect(seen()).not.toContain('保存')
  expect(saves()).toBe(0)
  delete stubs['/api/goods/goods_info']
  // The message itself is the button that loads again.
  await tap('稍后再试')
  expect(seen()).toContain('这些规格有自己的零售价，请在“规格列表”里修改：5kg/袋 ¥24.50')
  await type('请输入商品名称', '另一种大米')
  await tap('星级客户价格')
  await tap('按零售价重新计算')
  // The first grade pays the full retail price, so recalculating gives `shop_price` unchanged.
  expect(find('一星客户').querySelector('input')!.value).toBe(before.shop_price)
  // The reset takes back the new name and the prices, so the save that follows has to leave the
  // record as it was.
  await tap('重置')
  await tap('确定')
  await tap('保存')
  expect(saves()).toBe(1)
  expect(info()).toEqual(before)
})

test('products are priced together and saved in one go, without dust behind the point', async () => {
  const { open, ask, stubs } = await openApp(paths.list)
  // Gives the product member prices beforehand; they are what makes the page refuse an empty
  // retail price.
  ask('/api/goods/set_product_vip', { product_id: 1, vip_price: '0.9_22.05' })
  stubs['/api/custom/supplier_price_rate_info'] = () => ({ status: 1, msg: '', data: { shop_in_rate: '1.15' } })
  const products = () => ask<Product[]>('/api/goods/product_list', { goods_id: 1 }).data
  await open(paths.products, { goods_id: 1 })
  const field = (caption: string) => find(caption).querySelector('input')!
  // Without a retail price, member prices hold the product back until they are cleared.
  const card = document.querySelector<HTMLElement>('article.product')!
  const retail = find('零售价', card).querySelector('input')!
  const usual = retail.value
  const write = (value: string) => {
    retail.value = value
    retail.dispatchEvent(new Event('input'))
  }
  write('')
  await tap('查看VIP价', card)
  expect(toastText()).toBe('已经设置过个性VIP，零售价不能为0')
  await tap('清除个性vip价')
  await tap('确定')
  await tap('查看VIP价', card)
  expect(path()).toBe(paths.productPrices)
  await tap('返回')
  // Puts the retail price back before the ratio is tried.
  write(usual)
  const paid = field('线上进货价')
  paid.value = '12'
  paid.dispatchEvent(new Event('input'))
  await tap('型号+')
  await type('规格名称', '50kg/袋')
  await tap('确定')
  expect(seen()).toContain('50kg/袋')
  await tap('按比例【1.15】修改零售价')
  await tap('确定')
  // In floating point 12 × 1.15 is 13.799999999999999; the field has to show 13.8.
  expect([...document.querySelectorAll('input')].map(({ value }) => value)).toContain('13.8')
  await tap('立即提交')
  await settle(1050)
  expect(path()).toBe(paths.list)
  // Without a purchase price of its own, a product costs what its goods do.
  const { in_price } = ask<GoodsRecord>('/api/goods/goods_info', { goods_id: 1 }).data
  // The new product was given no purchase price, so the expected price is worked out from
  // `in_price` of the goods.
  expect(products().at(-1)).toMatchObject({ goods_attr: '50kg/袋', shop_price: yuan(lineAmount(1.15, in_price)) })
  expect(products().map(({ in_price, shop_price }) => [in_price, shop_price])).toContainEqual(['12.00', '13.80'])
})

test('member prices that were stored above leave nothing to save on the page below', async () => {
  const { open } = await openApp(paths.list)
  await open(paths.products, { goods_id: 1 })
  await tap('查看VIP价')
  await type('1星', '20')
  await tap('立即提交')
  await settle(1050)
  await tap('返回')
  // No question about unsaved changes may appear, as the member prices were already stored on
  // their own page.
  expect([modalText(), path()]).toEqual([undefined, paths.list])
})

test('the filter 促销 leaves out promotions that are over or were taken back', async () => {
  const { ask } = await openApp()
  // Saves item 1 with the given dates and counts what the filter then finds: 1 if the promotion
  // holds, 0 if not.
  const promoted = (promote_start_date: string, promote_end_date: string) => {
    ask('/api/goods/add_edit_goods', { goods_id: 1, goods_name: '促销米', promote_start_date, promote_end_date })
    return ask<GoodsRecord[]>('/api/goods/goods_list', { goods_name: '促销米', is_promote: '1' }).data.length
  }
  // In order: ended, running, without an end, and without dates. A missing end keeps a promotion
  // alive, while a missing start and end mean there is none.
  expect([
    promoted('2020-01-01', '2020-02-01'),
    promoted('2020-01-01', '2099-01-01'),
    promoted('2020-01-01', ''),
    promoted('', ''),
  ]).toEqual([0, 1, 1, 0])
})
