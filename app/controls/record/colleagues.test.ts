// Two people have the same record open to change.
import { expect, test } from 'vitest'
import { paths as customersPaths } from '@/app/areas/customers/paths'
import { paths as ordersPaths } from '@/app/areas/sales-orders/paths'
import { dialogs } from '@/app/platform/dialogs'
import { modalText, openApp, tap, toastText, type } from '@/app/testing/app'
import { writeOrderLines } from '@/contract/sales-orders'

const marked = () =>
  Object.fromEntries(
    [...document.querySelectorAll('[data-theirs]')].map((row) => [
      row.closest('[data-row]')?.getAttribute('data-row') ?? row.firstElementChild!.textContent,
      row.getAttribute('data-theirs'),
    ]),
  )

async function openCustomer() {
  const app = await openApp(`${customersPaths.edit}?customer_id=1`)
  const customer = () => app.ask('/api/custom/get_user_info', { customer_id: 1 }).data
  return { ...app, customer, colleague: (changed: object) => app.ask('/api/custom/add_edit', { ...customer(), ...changed }) }
}

test('an edit keeps what a colleague has changed since, and waits until that was looked at', async () => {
  const { customer, colleague } = await openCustomer()
  const before = customer()
  colleague({ mobile_phone: '13900001111', customer_code: 'K7' })
  await type('联系人', '周敏')
  await type('客户编号', 'K8')
  await tap('保存')
  expect([modalText(), marked(), customer().contacts]).toEqual([expect.stringContaining('两人都改过'), { 客户编号: 'K7' }, before.contacts])
  await tap('去核对')
  await tap('保存')
  expect(toastText()).toBe('修改成功')
  expect(customer()).toMatchObject({ contacts: '周敏', mobile_phone: '13900001111', customer_code: 'K8' })
})

test('what changes by itself asks nobody, nor does a save that is sent again with other words', async () => {
  const { customer, stubs } = await openCustomer()
  const SAVE = '/api/custom/add_edit'
  stubs[SAVE] = (_, answer) => {
    answer()
    delete stubs[SAVE]
    throw new Error('lost')
  }
  await type('联系人', '周敏')
  await tap('保存')
  await tap('确定')
  await type('联系人', '周明')
  await tap('保存')
  expect([toastText(), dialogs.modals, customer().contacts]).toEqual(['修改成功', [], '周明'])
})

test('two people change lines of one order', async () => {
  const { ask, open } = await openApp()
  const { data } = ask('/api/order/get_list', { order_status: '1', page: 1, limit: 50 })
  const { id } = data.find(({ goods_info }) => goods_info.length > 1)!
  const lines = () => ask('/api/order/order_detail', { order_id: id }).data.goods_info
  const colleague = (numbers: number[]) => {
    const typed = lines().map(({ id, goods_id, goods_attr_id, goods_number, shop_price, zekou }, at) => {
      const figures = { piece_number: numbers[at] ?? goods_number, unit_price: shop_price, rate: zekou }
      return { id, place: id, goods_id, goods_attr: goods_attr_id, attr_value: '', model: '', lot_number_id: 0, isgift: 0, ...figures }
    })
    expect(ask('/api/order/edit', { id, goods_list: writeOrderLines(typed, true) }).status).toBeGreaterThanOrEqual(0)
  }
  const quantities = () => lines().map(({ goods_number }) => goods_number)
  await open(ordersPaths.edit, { order_information_index: id })
  const others = quantities().slice(2)
  colleague([7, 8])
  await type('数量', '9', document.querySelectorAll('.goods-line')[1]!)
  await tap('保存订单')
  expect([quantities(), marked()]).toEqual([[7, 8, ...others], { 数量: '8' }])
  await tap('去核对')
  await tap('保存订单')
  expect([toastText(), quantities()]).toEqual([expect.stringContaining('成功'), [7, 9, ...others]])
})
