import { expect, test } from 'vitest'
import { pages } from '@/app/platform/page-stack'
import { find, modalText, openApp, path, seen, settle, tap, toastText, type } from '@/app/testing/app'
import { checkBooks } from '@/service/books/check/check-books'
import { paths } from './paths'

const card = (title: string) => find(title).closest('article')!
async function save(words: string, ms = 1000) {
  await tap(words)
  await settle(ms + 100)
}

test('a new supplier is added, paid once, and the payment stands in its log', async () => {
  const { service } = await openApp(paths.list)
  await tap('添加供货商')
  await tap('保存')
  expect(toastText()).toBe('请填写必填项')
  await type('请输入供货商名称', '粤西盐业')
  await save('保存')

  await tap('付款', card('粤西盐业'))
  await type('0.00', '9')
  await tap('重置')
  await tap('确定')
  await tap('确认')
  expect(toastText()).toBe('实付金额不能为空')
  await type('0.00', '120.5')
  await tap('网银')
  await tap('深圳南山支行(6222020000001238801)')
  await tap('确认')
  // Nothing is owed yet, and nothing takes the payment back.
  expect(modalText()).toContain('多付的¥120.50记为余款')
  await save('确定', 1800)
  expect([path(), pages.stack.filter((page) => page.path === paths.list).length]).toEqual([paths.list, 1])
  expect(card('粤西盐业').textContent).toMatch(/余款.*¥120.50/)

  await tap('更多操作', card('粤西盐业'))
  await tap('资金明细')
  expect(card('供货商付款').textContent).toContain('工商银行 尾号8801')
  checkBooks(service)
})

test('records that are saved untouched stay as they are, also while their choices do not arrive', async () => {
  const { open, ask, stubs } = await openApp()
  const stored = () => [
    ask('/api/suppliers/detail', { suppliers_id: 1 }),
    ask('/api/suppliers/account_list', { suppliers_id: 1 }),
    ask('/api/suppliers/cat_list'),
  ]
  const before = stored()
  stubs['/api/suppliers/cat_list'] = stubs['/users/Share/get_regions'] = () => new Promise(() => {})
  for (const [page, query, words] of [
    [paths.edit, { red_envelope_id: 1 }, '保存'],
    [paths.editAccount, { suppliers_id: 1, bankaccount_id: 1 }, '提交'],
    [paths.editCategory, { cat_info: JSON.stringify(ask('/api/suppliers/cat_list').data[0]) }, '提交'],
  ] as const) {
    // What is changed there stands in that list itself.
    if (page === paths.editCategory) delete stubs['/api/suppliers/cat_list']
    await open(page, query)
    await tap(words)
    expect(toastText()).toBe('修改成功')
    await settle(1100)
  }
  expect(stored()).toEqual(before)
})

test('categories and accounts are added and deleted from their lists', async () => {
  const { open } = await openApp(paths.list)
  await tap('分类')
  await tap('新增')
  await type('请输入分类名', '盐&糖 100%')
  await save('提交')
  await tap('编辑', card('盐&糖 100%'))
  await type('请输入分类描述', '专营')
  await save('提交')
  expect(card('盐&糖 100%').textContent).toContain('专营')
  await tap('删除', card('盐&糖 100%'))
  expect(modalText()).toBe('确定删除?')
  await tap('确定')
  expect(seen()).not.toContain('专营')

  await open(paths.accounts, { suppliers_id: 9 })
  await tap('新增银行账号')
  await type('请输入开户单位', '叶青')
  await type('请输入账号', '6217000012')
  await save('提交')
  await tap('删除', card('6217000012'))
  await tap('确定')
  expect(seen()).toContain('还没有银行账号')
})

test('a supplier who is on the platform is asked for direct purchasing', async () => {
  const { ask, open, requests } = await openApp()
  ask('/api/suppliers/add_edit', { suppliers_name: '鹏城老卢', phone: '13600136003' })
  ask('/api/suppliers/add_edit', { suppliers_name: '街口菜摊' })
  await open(paths.list)
  await tap('申请直采', card('街口菜摊'))
  expect(toastText()).toBe('平台上没有同名或同手机号的供货商')
  await tap('申请直采', card('鹏城老卢'))
  await tap('鹏城冻品商行')
  await tap('申请直采', card('鹏城老卢'))
  expect(toastText()).toBe('待货商同意直接采购')
  expect(requests.filter((request) => request.path.endsWith('add_scm'))).toHaveLength(1)
})

test('a report without a supplier asks for nothing, and leads back to the list', async () => {
  const { restart, requests } = await openApp()
  await restart(paths.salesDetails)
  expect(modalText()).toBe('id为空，请返回上一页再次进来')
  expect(requests.filter((request) => request.path.includes('/suppliers/'))).toEqual([])
  await tap('确定')
  await tap('返回')
  expect(path()).toBe(paths.list)
})
