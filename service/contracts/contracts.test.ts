import { expect, test } from 'vitest'
import { openBooks } from '../books/check/check-books'
import { colleague } from '../testing/people'

function begin() {
  const person = openBooks()
  const contract_obj = person.ask('/api/custom/add_edit', { name: '合同客户' }).data.customer_id
  return { ...person, contract: { type: '2', contract_obj, contract_sn: 'HT1', goods_list: [], image: [], photo: [], status: 2 } }
}

test('a contract waits after every change, is decided once, and stays while it is confirmed', () => {
  const { ask, contract } = begin()
  const { id } = ask('/api/finance/add_edit_contract', contract).data
  const under = (status: string) => ask('/api/Finance/contract_list', { status, page: 1 }).data.find((each) => each.id === id)
  expect(under('1,-2')).toMatchObject({ status: -2, contract_obj: { name: '合同客户' } })
  ask('/api/finance/contract_audit', { id, status: '2' })
  expect([under('1,-2'), under('2')?.status, under('0')]).toEqual([undefined, 2, undefined])
  expect(ask('/api/finance/contract_audit', { id, status: '-1' }).status).toBe(-1)
  expect(ask('/api/finance/contract_remove', { id }).status).toBe(-1)

  const offered = () =>
    [ask('/api/Finance/contract_list'), ask('/api/Finance/contract_list_sale')].map(({ data }) => data.some((each) => each.id === id))
  const save = (fields = {}) => ask('/api/finance/add_edit_contract', { ...contract, ...fields, id })
  save()
  expect(under('2')?.id).toBe(id)
  save({ contract_name: '供货' })
  expect([under('1,-2')?.id, offered()]).toEqual([id, [true, true]])
  ask('/api/finance/contract_audit', { id, status: '-1' })
  expect([under('-1')?.id, offered()]).toEqual([id, [false, false]])
  // Handed in again, a refused one waits as it is.
  save({ contract_name: '供货' })
  expect(under('1,-2')?.id).toBe(id)
  expect(ask('/api/finance/contract_remove', { id }).status).toBe(1)
})

test('party and goods have to exist, and a line comes to whole fen', () => {
  const { ask, contract, service } = begin()
  const { gid, goods_attr } = ask('/api/order/search_swg_goods', { page: 1 }).data[0]!
  const line = { goods_id: gid, goods_attr_id: goods_attr, goods_number: '3', shop_price: '19.9' }
  const wrongLines = [{ goods_attr_id: 99999 }, { goods_number: '0' }, { shop_price: '-1' }].map((each) => ({
    goods_list: [{ ...line, ...each }],
  }))
  const wrongTerms = [{ start_time: '2026-12-31', end_time: '2026-01-01' }, { amount: '-5' }, { bond: '-0.01' }]
  for (const wrong of [{ contract_obj: 99999 }, { contract_sn: '' }, { type: '6' }, ...wrongTerms, ...wrongLines])
    expect(ask('/api/finance/add_edit_contract', { ...contract, ...wrong }).status).toBe(-1)
  const { id } = ask('/api/finance/add_edit_contract', { ...contract, goods_list: [line, line] }).data
  expect(ask('/api/finance/contract_info', { id }).data.goods_info).toMatchObject([{ total_price: '59.70' }, { shop_price: '19.9' }])

  const keeper = colleague(service, 'stock.write')
  expect(keeper.ask('/api/Finance/contract_list').status).toBe(1)
  expect(keeper.ask('/api/Finance/contract_list', { page: 1 }).status).toBe(-1)
})

test('what a document names is not deleted', () => {
  const { ask, contract } = begin()
  ask('/api/finance/agent_add_edit', { agent_name: '经办' })
  const { agent_id } = ask('/api/finance/agent_list', { page: 1 }).data.find(({ agent_name }) => agent_name === '经办')!
  const removeAgent = () => ask('/api/finance/agent_add_edit', { agent_id, is_delete: 1 })
  const { id } = ask('/api/finance/add_edit_contract', { ...contract, type: '3', contract_obj: agent_id }).data
  expect(removeAgent().msg).toBe('合同HT1用到这个经办人，不能删除')
  const order = ask('/api/order/add', { customerid: contract.contract_obj, contract_sn: String(id), is_plan: 1, goods_list: '' }).data
  const remove = () => ask('/api/finance/contract_remove', { id })
  expect(remove().msg).toMatch(/^订单XS.*用到这个合同，不能删除$/)
  ask('/api/order/del', { id: order.id })
  expect([remove().status, removeAgent().status]).toEqual([1, 0])
})
