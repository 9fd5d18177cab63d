/*
 * Tests the members area by tapping and typing as a user would, then compares the page with what
 * the service holds. `ask` reads or prepares data directly, `requests` shows what the app sent,
 * and `stubs` replaces the answer of one path where a test needs a certain success or failure.
 * Each test opens the app for itself.
 */
import { expect, test } from 'vitest'
import { replaceDevice } from '@/app/platform/device'
import { find, openApp, path, seen, settle, tap, toastText, type } from '@/app/testing/app'
import { paths } from './paths'

const cards = () => [...document.querySelectorAll<HTMLElement>('.document-card')]
/**
 * The last card that holds all the given texts, so several texts can pin down both a merchant and
 * its state. It is undefined when none fits, whatever the `!` says.
 */
const card = (...texts: string[]) => cards().findLast((each) => texts.every((text) => each.textContent.includes(text)))!
/**
 * Finds a row by its `data-row` label, inside one card if `within` is given. The label stands
 * unquoted in the selector, so one with a space or a leading digit would throw.
 */
async function tapRow(label: string, within: ParentNode = document) {
  within.querySelector<HTMLElement>(`[data-row=${label}]`)!.click()
  await settle()
}

test('one member becomes a customer of a grade, another is bound to a customer', async () => {
  const { ask } = await openApp(paths.unbound)
  await tap('转化', card('海岸咖啡'))
  await tapRow('等级')
  // The id of the third grade is kept to look the new customer up in that grade afterwards.
  const { rank_name, c_rank_id } = ask('/api/custom/get_rank_customer').data[2]!
  await tap(rank_name)
  await tap('确定')
  expect(card('海岸咖啡')).toBeUndefined()
  expect(ask('/api/custom/get_customer_list', { type: '2', type_id: c_rank_id, keyword: '海岸咖啡' }).data).toHaveLength(1)

  // Made directly through the service, so that there is a customer to bind to.
  ask('/api/custom/add_edit', { name: '阿婆小吃店' })
  await tap('绑定', card('阿婆牛杂'))
  // Confirming before a customer is chosen must be refused, with the dialog still open for the
  // choice.
  await tap('确定')
  expect(toastText()).toBe('请选择客户')
  await tapRow('客户')
  await tap('阿婆小吃店')
  await tap('确定')
  expect([toastText(), card('阿婆牛杂')]).toEqual(['绑定成功', undefined])
})

test('a merchant is agreed and loses its rank in place; each tab has filters of its own', async () => {
  const { requests } = await openApp(paths.settlements)
  await tap('联商申请')
  await tap('筛选')
  await tap('未审核')
  await tap('同意', card('湾区调味品', '待审核'))
  await tap('确定')
  await tapRow('入驻商等级', card('湾区调味品'))
  await tap('无等级')
  // No rank is sent as an empty `value` for the field `rank_id`.
  expect(requests.at(-1)!.body).toMatchObject({ value: '', field: 'rank_id' })
  // The filter is still 未审核, yet the decided merchant stays: its card is changed where it stands.
  expect(card('湾区调味品', '同意', '停用', '无等级')).toBeDefined()

  await tap('微店申请')
  // The 未审核 chosen on the other tab must not come along, so `command` is empty here.
  expect(requests.at(-1)!.body).toEqual({ app_token: expect.any(String), page: 1, limit: 10, key: '', command: '' })
})

test('an application takes the ranks of the chosen host, and starts from that rank’s fee', async () => {
  const { ask, open } = await openApp(paths.settlements)
  await open(paths.settlementForm, { id: '1' })
  await tap('立即提交')
  // The merchant comes first, because the ranks on offer are those of the chosen host.
  expect(toastText()).toBe('请选择商家')
  await tapRow('搜索商家')
  await tap('湾区调味品')
  await tap('确定')
  await tapRow('入驻等级')
  await tap('联营商户')
  await tap('立即提交')
  await settle(1000)
  expect(path()).toBe(paths.settlements)
  // No fee was typed: the 800.00 comes from the chosen rank.
  expect(ask('/api/custom/my_apply').data[0]).toMatchObject({ supplier_rank_name: '联营商户', entry_fee: '800.00', command_name: '待审核' })
})

test('a ticked merchant is chosen only while the search shows it', async () => {
  const { open } = await openApp(paths.settlements)
  await open(paths.settlementForm, { id: '1' })
  // Ticks the merchant, runs the searches in turn, confirms, and returns what the row then shows.
  const chosenAfter = async (...searches: string[]) => {
    await tapRow('搜索商家')
    await tap('湾区调味品')
    for (const text of searches) {
      await type('请输入商家名称', text)
      await settle(400)
    }
    await tap('确定')
    return document.querySelector('[data-row=搜索商家]')!.textContent
  }
  // The search for 别家 hides the ticked merchant, so confirming chooses nobody.
  expect(await chosenAfter('别家')).toContain('请选择')
  // Emptying the search brings the merchant back with its tick, and it counts again.
  expect(await chosenAfter('别家', '')).toContain('湾区调味品')
})

test('a post passed without a remark stores none; under 未审核 a decided post leaves', async () => {
  const { ask } = await openApp(paths.posts)
  await tap('通过', card('吐司'))
  await tap('确定')
  expect(card('吐司', '已通过')).toBeDefined()
  expect(ask('/api/custom/users_post_list', { key: '吐司' }).data).toMatchObject([{ status: 2, audit_note: '' }])

  // A keyword is left in the box on purpose, to show that the change of tab clears it.
  await type('请输入关键字', '吐司')
  await settle(300)
  await tap('未审核')
  expect((find('请输入关键字') as HTMLInputElement).value).toBe('')
  await tap('拒绝', card('冰柜'))
  await tap('确定')
  // 冰柜 was the only post still waiting, so refusing it leaves the list empty.
  expect(seen()).toContain('~目前没有数据~')
})

test('ticked cards are decided together', async () => {
  const { ask } = await openApp(paths.businessCards)
  await tap('批量同意')
  expect(toastText()).toBe('请先选择名片')
  // Each tick box is captioned with the name on its card, so the cards can be ticked one by one.
  for (const name of ['梁国栋', '唐立新']) await tap(`选择${name}`)
  await tap('批量同意')
  await tap('确定')
  // No card may be left in state 1 once both have been decided.
  expect(ask('/api/custom/card_list', { audit_status: '1' }).data).toEqual([])
  expect(card('梁国栋', '审核人')).toBeDefined()
})

test('a card takes a new picture only when it has been uploaded', async () => {
  const { ask, stubs } = await openApp(paths.businessCards)
  replaceDevice({ isAllowed: async () => true, takePictures: async () => [new File(['x'], 'head.png')] })
  const stored = () => ask('/api/custom/card_list', { key: '唐立新' }).data[0]!.head_img
  // A `status` of 1 with a path in `data` is a finished upload; that path is what the card must
  // store.
  stubs['/api/upload/upload'] = () => ({ status: 1, msg: '', data: '/pictures/head.png' })
  await tap('上传头像', card('唐立新'))
  expect([stored(), card('唐立新').querySelector('img')!.src]).toEqual(['/pictures/head.png', expect.stringContaining('head.png')])

  // Now the upload fails. The card has to keep the picture from the first round and not take the
  // empty path.
  stubs['/api/upload/upload'] = () => ({ status: -1, msg: '', data: '' })
  await tap('上传头像', card('唐立新'))
  expect([toastText(), stored()]).toEqual(['上传图片失败', '/pictures/head.png'])
})

test.each([
  [paths.settings, '/api/shop/app_config_info', '保存', {}],
  [paths.shopTerms, '/api/custom/merchants_info', '立即提交', {}],
  [paths.rankForm, '/api/custom/supplier_rank_info', '立即提交', { id: 1, rank_id: 1 }],
  [paths.streetCategoryForm, '/api/custom/street_category_info', '立即提交', { id: 4, str_id: 4 }],
  [paths.editPostCategory, '/api/custom/post_cate_info', '立即提交', { fid: 4 }],
  [paths.businessCardForm, '/api/custom/card_info', '立即提交', { id: 4 }],
] as const)('%s saved untouched changes nothing, and cannot be saved without its record', async (form, info, save, query) => {
  // The same query opens the form and asks the service for the record, which is why some rows of
  // the table give the number under two names.
  const { ask, open, stubs } = await openApp()
  const before = ask(info, query as never).data
  await open(form, query)
  await tap(save)
  // What is stored after the save must equal what was there before, so a form may not lose or
  // reshape a field it loaded.
  expect([toastText(), ask(info, query as never).data]).toEqual(['保存成功', before])
  await settle(1000)

  // From here the record cannot be read. The form is left for the menu and opened again, so that
  // it has to ask anew.
  stubs[info] = () => ({ status: -1, msg: '读不到', data: '' })
  await open(paths.menu)
  await open(form, query)
  expect(seen()).toContain('读不到')
  // `find` throws an error that names the missing caption, so this proves that the save button is
  // not there.
  expect(() => find(save)).toThrow(save)
})

// Without a `fid` there is no category to edit, so the user ends up on the list again.
test('the form of a post category that was opened without one goes back', async () => {
  const { open } = await openApp(paths.postCategories)
  await open(paths.editPostCategory)
  expect(path()).toBe(paths.postCategories)
})
