import { expect, test } from 'vitest'
import { openApp, path, seen, settle, tap, toastText, type } from '@/app/testing/app'
import { checkBooks } from '@/service/books/check/check-books'
import { paths } from './paths'

test('an expense of two lines is written and stands first in the list', async () => {
  const { requests, service } = await openApp(paths.list)
  await tap('增加费用开支')
  await tap('保存')
  expect(toastText()).toBe('开支时间,部门,付款方式,费用详情,经办人不能为空')

  for (const [category, amount, note] of [
    ['运费', '0.1', '甲,乙_丙'],
    ['房租', '0.2', ''],
  ] as const) {
    await tap('请选择费用类别')
    await tap(category)
    await type('请输入金额', amount)
    await type('请输入备注', note)
    await tap('添加一项费用')
  }
  for (const step of ['请选择开支时间', '确定', '请选择部门', '财务部', '网银', '现金', '请选择经办人', '刘芳', '确定', '保存'])
    await tap(step)
  expect(requests.at(-1)!.body).toMatchObject({ pay_type: '0', pay_id: '0', pay_name: '现金', total_amount: 0.3, undertaker_type: '0' })
  await settle(1000)
  expect([path(), seen()]).toEqual([paths.list, expect.stringMatching(/运费、房租.*¥0\.30.*甲，乙-丙/s)])
  checkBooks(service)
})

test('whoever changes who bears an expense chooses the party anew', async () => {
  await openApp(paths.list)
  await tap('增加费用开支')
  for (const step of ['客户', '请选择客户', '湾区调味品总汇', '确定', '供货商', '保存']) await tap(step)
  expect(toastText()).toContain('费用承担对象')
})
