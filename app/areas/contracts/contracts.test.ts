import { expect, test } from 'vitest'
import { openApp, path, seen, settle, tap, toastText, type } from '@/app/testing/app'
import { paths } from './paths'

async function pick(row: string, choice: string) {
  await tap(row)
  await tap(choice)
}

test('a contract is written for the party of its kind, and shows among those that wait', async () => {
  await openApp(paths.list)
  await tap('已确认')
  await tap('新增合同')
  await type('请输入合同编号', 'HT-新')
  await tap('选择商品')
  await type('名称、货号或条码', '椰子汁')
  await settle(400)
  await tap('椰子汁')
  await tap('确定')
  expect(seen()).not.toContain('椰子汁¥68.00')
  await pick('请选择合同类型', '采购合同')
  // what it costs us, not what we sell it at
  expect(seen()).toContain('椰子汁¥68.00')
  await pick('请选择供货商', '清泉饮料有限公司')
  await tap('确定')
  await pick('采购合同', '费用合同')
  await tap('提交审核')
  expect(toastText()).toBe('请填写必填项')
  await pick('请选择经办人', '黄丽娟')
  await tap('确定')
  await tap('提交审核')
  expect(path()).toBe(paths.list)
  expect(seen()).toMatch(/HT-新.*费用合同.*黄丽娟/s)
})

test('a contract that binds nobody can be deleted', async () => {
  const { ask } = await openApp(paths.list)
  const names = () => ask('/api/Finance/contract_list', { page: 1 }).data.map((row) => row.contract_name)
  await tap('计划')
  for (const step of ['冷冻水产采购合同', '删除', '确定']) await tap(step)
  await settle(1100)
  expect([path(), seen().includes('冷冻水产采购合同')]).toEqual([paths.list, false])
  expect(names()).not.toContain('冷冻水产采购合同')
})

test('saved untouched, a confirmed contract stays so; changed, it waits', async () => {
  const { ask } = await openApp(paths.list)
  const { id } = ask('/api/Finance/contract_list').data.find(({ contract_name }) => contract_name === '学校食堂食材配送合同')!
  const before = ask('/api/finance/contract_info', { id }).data
  await pick('已确认', '学校食堂食材配送合同')
  await pick('编辑', '提交审核')
  expect([toastText(), ask('/api/finance/contract_info', { id }).data]).toEqual(['没有改动', before])
  await tap('编辑')
  await type('请输入合同名称', '学校食堂食材合同')
  await tap('提交审核')
  await tap('返回')
  expect(seen()).not.toContain('学校食堂食材合同')
  await tap('待审核')
  expect(seen()).toMatch(/学校食堂食材合同\s*待审核/)
})

test('finance refuses a contract, which becomes a plan', async () => {
  const { ask } = await openApp(`${paths.list}?management=financial-management`)
  const { id, contract_sn } = ask('/api/Finance/contract_list', { status: '1,-2' }).data.at(-1)!
  expect(seen()).not.toContain('新增合同')
  await pick('拒绝', '确定')
  expect(seen()).not.toContain(contract_sn)
  expect(ask('/api/finance/contract_info', { id }).data.status).toBe(-1)
})
