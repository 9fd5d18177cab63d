import { expect, test, vi } from 'vitest'
import { defineComponent, h } from 'vue'
import { device } from '@/app/platform/device'
import { loading } from '@/app/platform/dialogs'
import { navigateBack, navigateTo, pages, registerPages } from '@/app/platform/page-stack'
import { find, modalText, openApp, path, seen, settle, tap, toastText, type } from '@/app/testing/app'
import type { ReplyEnvelope } from '@/contract/envelope'
import FormPage from './FormPage.vue'
import { sameNamed, useFillIn } from './edited-fields'
import { type FormSettings, useRecordForm } from './record-form'

type Car = { name: string }
const reply = <T>(status: number, data: T, msg = '答复'): ReplyEnvelope<T> => ({ status, msg, data })

async function openForm(settings: Partial<FormSettings<Car, Car | null, null>>, query: object = { id: 7 }) {
  const { open } = await openApp()
  const send = vi.fn<FormSettings<Car, Car | null, null>['send']>(async () => reply(1, null))
  let made!: ReturnType<typeof useRecordForm<Car, Car | null, null>>
  let fillIn!: ReturnType<typeof useFillIn>
  const screen = defineComponent(() => {
    made = useRecordForm({ key: 'id', ask: async () => reply(1, { name: '货车' }), blank: () => ({ name: '' }), send, ...settings })
    fillIn = useFillIn()
    return () => h(FormPage, { title: '车辆', page: made.page }, () => made.form.name)
  })
  const other = async () => ({ default: () => h('p') })
  registerPages([{ car: async () => ({ default: screen }), cars: other }], other)
  await open('car', { ...query })
  return { ...made, send, fillIn }
}

test('fields take the values of their names, as the kind that they are', () => {
  const stored = { name: null, seats: 5, kind: '2', open: '0', pictures: ['a'], other: 1 }
  const taken = sameNamed({ name: '新车', seats: '', kind: 0, open: true, pictures: [] as string[], own: '' }, stored)
  expect(taken).toEqual({ name: '', seats: '5', kind: 2, open: false, pictures: ['a'] })
  expect(taken.pictures).not.toBe(stored.pictures)
})

test.each([
  ['has no id', {}, {}, '请返回上一页再进来'],
  ['is on its way', { ask: () => new Promise<never>(() => {}) }, undefined, '正在加载'],
  ['was refused', { ask: async () => reply(-1, null, '没有权限'), texts: { absent: '没有这辆车' } }, undefined, '没有权限'],
  ['got no answer', { ask: () => Promise.reject(new Error()) }, undefined, '加载失败'],
])('a record that %s is not saved over', async (_, settings, query, note) => {
  const { save, send } = await openForm(settings, query)
  await save()
  expect(send).not.toHaveBeenCalled()
  expect(seen()).toContain(note)
})

test('an overtaken reply changes nothing', async () => {
  const answers: ((answer: ReplyEnvelope<Car>) => void)[] = []
  const { load, form } = await openForm({ ask: () => new Promise((resolve) => answers.push(resolve)) })
  void load()
  answers[1]!(reply(1, { name: '新' }))
  answers[0]!(reply(1, { name: '旧' }))
  await settle()
  expect(form.name).toBe('新')
})

test('a record that a colleague has deleted meanwhile leaves what was typed, and is not saved anew', async () => {
  const answers = [reply(1, { name: '货车' }), reply(1, null)]
  const { save, send, form } = await openForm({ ask: async () => answers.shift()! })
  send.mockResolvedValue({ ...reply(-1, null), readBefore: true } as never)
  form.name = '新货车'
  await save()
  expect([send.mock.calls.length, form.name, toastText()]).toEqual([1, '新货车', expect.stringContaining('可能已被同事删除')])
  expect(seen()).toContain('新货车')
})

test('only the named statuses count as stored; then the named page takes the place of the form', async () => {
  const { send } = await openForm({ after: { stored: [0], ms: 0, open: 'cars' } })
  await tap('保存')
  expect([path(), toastText()]).toEqual(['car', '答复'])
  send.mockResolvedValue(reply(0, null))
  await tap('保存')
  expect(pages.stack.slice(1).map((page) => page.path)).toEqual(['cars'])
  expect(send).toHaveBeenLastCalledWith({ name: '货车' }, { id: '7', record: { name: '货车' }, query: { id: '7' } })
})

test.each([
  ['was left', () => navigateBack(), ['cars']],
  ['lies under another page', () => {}, ['car', 'cars']],
])('a save that is answered once its form %s closes nothing else, and says what it was', async (_, leave, kept) => {
  let answer = (_: ReplyEnvelope<null>) => {}
  const send = () => new Promise<ReplyEnvelope<null>>((resolve) => (answer = resolve)).finally(loading('正在提交'))
  for (const [given, told, left] of [
    [reply(1, null, '添加成功'), toastText, ['cars']],
    [reply(-1, null, '库存不足'), modalText, kept],
  ] as const) {
    await openForm({ send })
    await tap('保存')
    expect(seen()).toContain('正在提交')
    leave()
    await navigateTo('cars')
    await settle()
    expect(seen()).not.toContain('正在提交')
    answer(given)
    await settle(2000)
    expect(pages.stack.slice(1).map((page) => page.path)).toEqual(left)
    expect(told()).toBe(`车辆：${given.msg}`)
  }
})

test('a failed check marks its row until it is mended, also one that was folded away', async () => {
  await openApp('gallery?only=pickers/form')
  const faults = () => [...document.querySelectorAll('.fault')].map(({ textContent }) => textContent)
  await tap('更多：车费')
  await type('请输入车费', '十')
  await tap('更多：车费')
  await tap('保存')
  expect([toastText(), faults()]).toEqual(['请输入标题', ['请输入标题', '请选择客户', '车费必须是数字']])
  await type('请输入车费', '10')
  expect(faults()).toHaveLength(2)
})

test('a refusal for the sake of one field marks its row until it is left', async () => {
  await openApp('pages7-business/business_management/customer_management/customer_pay/customer_pay?customer_id=1')
  await tap('现金')
  await tap('确认')
  expect([toastText(), find('实付金额不能为空', document.querySelector('.form-row.wrong')!).className]).toEqual([
    '实付金额不能为空',
    'fault',
  ])
  await type('0.00', '10')
  expect(document.querySelector('.fault')).toBeNull()
})

test('a slip "back" loses nothing that was typed, and a form that was only looked at closes at once', async () => {
  const { form, fillIn } = await openForm({})
  await tap('车辆')
  form.name = '新货车'
  await tap('返回')
  expect([path(), modalText()]).toEqual(['car', '还没有保存，要离开吗？'])
  await tap('继续填写')
  // The browser asks, too, but not when a call is made: the page stays behind it.
  const goes = () => window.dispatchEvent(new Event('beforeunload', { cancelable: true }))
  expect(goes()).toBe(false)
  await device.call('13800138000')
  expect(goes()).toBe(true)
  form.name = '货车'
  // What the page itself fills in late, nobody has typed.
  fillIn(() => (form.name = '常用的车'))
  await settle()
  await tap('返回')
  expect(path()).not.toBe('car')
})

test('nothing is typed into a form that is being saved, until it is refused', async () => {
  const { stubs } = await openApp('pages7-business/business_management/customer_management/customer_pay/customer_pay?customer_id=1')
  const amount = () => (find('0.00') as HTMLInputElement).value
  let refuse = () => {}
  stubs['/api/custom/pay'] = () => new Promise((answer) => (refuse = () => answer(reply(-1, null, '账号已停用'))))
  await type('0.00', '10')
  await tap('现金')
  await tap('确认')
  await type('0.00', '100')
  expect(amount()).toBe('10')
  refuse()
  await settle()
  await type('0.00', '100')
  expect([toastText(), amount()]).toEqual(['账号已停用', '100'])
})

test('a sheet keeps what was typed until it is stored, and opens blank again', async () => {
  await openApp('gallery?only=pickers/form')
  await tap('新增单位')
  await type('请输入单位名称', '箱')
  // A tap beside the sheet first puts the keyboard away.
  find('请输入单位名称').focus()
  const beside = document.querySelector<HTMLElement>('.van-overlay')!
  beside.dispatchEvent(new Event('pointerdown'))
  beside.click()
  await settle()
  expect(document.querySelector('.van-popup-slide-bottom-leave-active')).toBeNull()
  await tap('保存')
  expect(toastText()).toBe('添加成功')
  await tap('新增单位', document.querySelector('.foot')!)
  expect((find('请输入单位名称') as HTMLInputElement).value).toBe('')
  await tap('保存')
  expect(toastText()).toBe('请输入单位名称')
})
