// @vitest-environment node
import { expect, onTestFinished, test } from 'vitest'
import { owner } from '../testing/people'
import { sampleService } from '../testing/sample-company'

function open() {
  const service = sampleService()
  onTestFinished(() => service.close())
  const { ask } = owner(service)
  const save = (fields: object) =>
    ask('/api/theme_activity/addEditActivity', { act_name: '品鉴会', limit_number: 1, entry_fee: 0, ...fields })
  const signUp = (act_id: number, user_name: string, id?: number) =>
    ask('/api/theme_activity/add_entry', { is_payed: '1', user_name, act_id, id })
  return { ask, save, signUp, first: () => ask('/api/theme_activity/ActivityIndex', { page: 1, limit: 5 }).data[0]! }
}

test('an activity takes sign-ups up to its places; its copy stands first and has none', () => {
  const { ask, save, signUp, first } = open()
  expect(save({ act_name: '' }).status).toBe(-1)
  const { act_id } = save({}).data
  expect(first()).toMatchObject({ act_id, act_name: '品鉴会', is_open: 1 })

  const { id } = signUp(act_id, '张三').data
  expect(ask('/api/theme_activity/entry_info', { id }).data.pay_desc).toBe('已交')
  expect(signUp(act_id, '李四')).toMatchObject({ status: -1, msg: '报名人数已满' })
  expect(signUp(act_id, '张三丰', id).status).toBe(1)
  expect(first()).toMatchObject({ entry_number: 1, is_open: 0 })

  ask('/api/theme_activity/copy_act', { act_id })
  const copy = first()
  expect(copy.act_id).not.toBe(act_id)
  expect(ask('/api/theme_activity/entryList', { act_id: copy.act_id, page: 1, limit: 10 }).data).toEqual([])
  expect(signUp(copy.act_id, '张三', id).status).toBe(-1)
})

test('what is in use is not deleted, and places that are taken are not taken away', () => {
  const { ask, save, signUp } = open()
  const { cate_id } = ask('/api/theme_activity/addEditCate', { cate_name: '订货会' }).data
  const { act_id } = save({ cate_id, limit_number: 0 }).data
  const entries = ['张三', '李四'].map((name) => signUp(act_id, name).data)
  const deleting = () => [ask('/api/theme_activity/batchDelActivity', { act_id }), ask('/api/theme_activity/batchDelCat', { cate_id })]
  expect(save({ act_id, limit_number: 1 }).status).toBe(-1)
  expect(deleting()).toMatchObject([{ status: -1 }, { status: -1 }])
  for (const { id } of entries) ask('/api/theme_activity/del_entry', { id })
  expect(deleting()).toMatchObject([{ status: 1 }, { status: 1 }])
})
