// The warehouse as keepers and reviewers work it.
import { afterEach, expect, test } from 'vitest'
import { storage } from '@/app/platform/device'
import { topPage } from '@/app/platform/page-stack'
import { find, modalText, openApp, path, seen, settle, tap, toastText, type } from '@/app/testing/app'
import { yearAgoText } from '@/contract/time'
import { checkBooks } from '@/service/books/check/check-books'
import { paths } from './paths'

let app: Awaited<ReturnType<typeof openApp>>
afterEach(() => checkBooks(app.service))

const sent = (name: string) =>
  app.requests.filter((each) => each.path === `/api/warehouse/${name}`).map(({ body: { app_token: _, ...fields } }) => fields)
const within = (selector: string, text: string) =>
  [...topPage()!.element!.querySelectorAll<HTMLElement>(selector)].find((each) => each.textContent!.includes(text))!
const card = (text: string) => within('article', text)
const stock = (goods_name = '蚝油', at = 0) => app.ask('/api/order/search_swg_goods', { goods_name, page: 1 }).data[at]!
const shownSheet = () => [...document.querySelectorAll<HTMLElement>('.pop-up')].findLast((each) => each.style.display !== 'none')!

/** Takes the goods' row in the main warehouse from the goods search. */
async function addGoods(button: string, name = '蚝油') {
  await tap(button)
  await type('名称、货号或条码', name)
  await settle(300)
  ;[...shownSheet().querySelectorAll<HTMLElement>('.found-goods')]
    .find((row) => row.textContent!.includes(name) && row.textContent!.includes('南山总仓'))!
    .click()
  await settle()
  await tap('确定', shownSheet())
  await settle(500)
}

test('goods are entered by the box; a refusal keeps the form, and passing brings them in', async () => {
  app = await openApp(paths.intakes)
  const { gid, goods_attr, wid, goods_sn, goods_number, in_price } = stock()
  await tap('产品入库开单')
  await tap('确定')
  expect(toastText()).toBe('请先选择商品')
  await addGoods('新增商品')
  await tap('箱')
  expect(Number(document.querySelector<HTMLInputElement>('[aria-label=单价]')!.value)).toBeCloseTo(Number(in_price) * 12)
  await type('单价', '100')
  await type('数量', '2.5')
  await tap('蚝油', within('.goods-line', '蚝油'))
  await type('请输入备注', '搭赠,两箱_半')

  app.stubs['/api/warehouse/direct_add'] = () => ({ status: -1, msg: '不能入库', data: '' })
  await tap('确定')
  expect([toastText(), path()]).toEqual(['不能入库', paths.addIntake])
  delete app.stubs['/api/warehouse/direct_add']
  // What is sold later costs what was typed here.
  await type('单价', '1000')
  await tap('确定')
  expect(modalText()).toContain('“蚝油”每箱 ¥1,000.00，平时进货价 ¥103.20')
  await tap('取消')
  await type('单价', '100')
  await tap('确定')
  expect(sent('direct_add')[1]).toEqual({
    goods_list: `${wid}_${gid}_${goods_attr}_2.5_蚝油__搭赠，两箱-半_箱_100_${goods_sn}`,
  })

  expect(card('蚝油').textContent).toContain('¥250.00')
  await tap('通过', card('蚝油'))
  await tap('确认')
  expect([card('蚝油'), stock().goods_number]).toEqual([undefined, goods_number + 30])
  await tap('已通过')
  expect(card('蚝油').textContent).not.toContain('拒绝')
})

test('goods that another document is yet to bring in are entered once the keeper has said that these are others', async () => {
  app = await openApp(paths.intakes)
  const enter = async () => {
    await tap('产品入库开单')
    await addGoods('新增商品')
    await tap('确定')
  }
  await enter()
  const waiting = () => app.ask('/api/warehouse/direct_list', { status: '0', page: 1 }).data.length
  const before = waiting()
  await enter()
  expect([modalText(), waiting()]).toEqual([expect.stringMatching(/“蚝油”有产品入库单CP.*仍要提交吗？/), before])
  await tap('确定')
  expect([path(), waiting()]).toEqual([paths.intakes, before + 1])
})

test('what was counted before a reload is still there, and not given up unasked', async () => {
  app = await openApp(paths.addCount)
  await addGoods('新增')
  const kept = storage.get('count_lines')
  await app.restart(paths.counts)
  storage.set('count_lines', kept)
  await app.open(paths.addCount)
  await tap('返回')
  expect([seen(), modalText()]).toEqual([expect.stringContaining('蚝油'), '还没有保存，要离开吗？'])
})

test('a count in boxes is sent in pieces, corrected and passed in its place', async () => {
  app = await openApp(paths.counts)
  await tap('添加盘点记录')
  await addGoods('新增')
  await tap('箱')
  await type('单价', '1020')
  await type('盘点数量', '500')
  const { id, moved, reviewed_number, goods_number } = stock()
  await tap('确定')
  expect(modalText()).toContain('“蚝油”每箱 ¥1,020.00，平时进货价 ¥103.20')
  await tap('确定')
  await settle(1500)
  expect(sent('add_stock')).toEqual([{ goods_list: `${id}_6000__85__${moved}_${reviewed_number}__${goods_number}_0` }])
  await tap('通过', card('蚝油'))
  expect(modalText()).toContain('“蚝油”每瓶 ¥85.00，平时进货价 ¥8.60')
  await tap('取消')

  await app.open(paths.editCount, { order_information_index: app.ask('/api/warehouse/stock_list').data[0]!.id })
  await type('请输入盘点的库存', '0')
  await tap('保存')
  await settle(1800)
  await tap('通过', card('蚝油'))
  await tap('确定')
  expect([path(), sent('examine_stock')[0]!.audit_status, stock().goods_number]).toEqual([paths.counts, '1 ', 0])
  expect(card('蚝油').textContent).toContain('已通过')
})

test('goods that leave while somebody counts are shown to the keeper before anything is stored', async () => {
  app = await openApp(paths.counts)
  const { id, goods_number: n } = stock()
  await tap('添加盘点记录')
  await addGoods('新增')
  await tap('确定')
  expect(seen()).toContain('1种商品的盘点数量是0')
  await tap('取消')
  expect(sent('add_stock')).toEqual([])

  await type('盘点数量', String(n - 2))
  const { user_id } = app.ask('/api/admin/admin_list', { page: 1 }).data[0]!
  app.ask('/api/warehouse/picking_add', { picking_id: user_id, goods_list: `${id}_3__` })
  await tap('确定')
  expect([toastText(), path(), stock().goods_number]).toEqual([expect.stringContaining('“蚝油”的库存刚刚有变动'), paths.addCount, n - 3])
  expect(seen()).toMatch(new RegExp(`盘盈 1.*应改为${n - 5}瓶`, 's'))
  await type('盘点数量', String(n - 5))
  await tap('确定')
  expect(app.ask('/api/warehouse/stock_list').data[0]).toMatchObject({ goods_number: n - 3, difference: -2 })
})

const newestCount = () => app.ask('/api/warehouse/stock_list').data[0]!
/** Begins to count goods: 320 are of the batch W1, 10 of M2, some came without one, and three are on no document. */
async function countBatches() {
  app = await openApp(paths.counts)
  const { id: row, wid, gid, goods_attr, goods_number } = stock()
  // Whoever counts them all says nothing of their batch.
  app.ask('/api/warehouse/add_stock', { goods_list: `${row}_${Number(goods_number) + 3}__` })
  app.ask('/api/warehouse/examine_stock', { order_sn: newestCount().order_sn, audit_status: '1' })
  for (const [quantity, batch] of [
    [300, 'W1'],
    [20, 'W1'],
    [10, 'M2'],
  ]) {
    app.ask('/api/warehouse/direct_add', { goods_list: [wid, gid, goods_attr, quantity, '', '', '', '瓶', 8, batch].join('_') })
    const id = app.ask('/api/warehouse/direct_list', { page: '1', audit_status: '2' }).data[0]!.audit_id_list
    app.ask('/api/warehouse/direct_audit', { id, audit_status: '1' })
  }
  await tap('添加盘点记录')
  await addGoods('新增')
}

test('a batch is counted beside what lies there of it, and the record says what its form had said', async () => {
  await countBatches()
  await type('盘点数量', '318')
  within('button.goods', '蚝油').click()
  await settle()
  await type('批次号(非必填)', 'W1')
  expect(seen()).toMatch(/盘亏 2.*现有数量 320瓶/s)
  await type('盘点数量', '322')
  expect(seen()).toMatch(/相符.*账上有2瓶没有批次号，算作W1的，不记盘盈/s)
  await addGoods('新增')
  const [, second] = document.querySelectorAll<HTMLElement>('.goods-line')
  second!.querySelector<HTMLElement>('button.goods')!.click()
  await settle()
  await type('批次号(非必填)', 'W2', second)
  await type('盘点数量', '3', second)
  expect(second!.textContent).toMatch(/相符.*账上有3瓶没有批次号，算作W2的/s)
  await tap('确定')
  await settle(1500)
  const told = app.ask('/api/warehouse/stock_list').data.slice(0, 2)
  expect(told.map((count) => [count.lot_number, count.goods_number, count.difference])).toEqual([
    ['W2', 0, 0],
    ['W1', 320, 0],
  ])
  const { goods_number } = stock()
  for (const batch of ['W1', 'W2']) {
    await tap('通过', card(batch))
    await tap('确定')
  }
  expect(card('W1').textContent).toMatch(/W1（含账上没有批号的2瓶）.*相符/s)
  expect(stock().goods_number).toBe(goods_number)
})

test('what leaves after a batch was counted is no surplus, also where its number is typed later', async () => {
  await countBatches()
  const { user_id } = app.ask('/api/admin/admin_list', { page: 1 }).data[0]!
  const take = (goods: string) => app.ask('/api/warehouse/picking_add', { picking_id: user_id, goods_list: `${stock().id}_${goods}` })
  await type('盘点数量', '320')
  for (const goods of ['20__W1', '5__M2']) take(goods)
  const unfold = () => tap('蚝油', within('.goods-line', '蚝油'))
  await unfold()
  await type('批次号(非必填)', 'W1')
  expect(seen()).toMatch(/相符.*现有数量 320瓶/s)
  await tap('确定')
  expect(seen()).toMatch(/应改为300瓶/)
  for (const _ of ['folds', 'unfolds']) await unfold()

  await type('盘点数量', '303')
  expect(seen()).toMatch(/相符.*账上有3瓶没有批次号/s)
  take('3__')
  await tap('确定')
  expect(seen()).toMatch(/请重新点这一批/)
  await type('盘点数量', '300')
  take('5__M2')
  await tap('确定')
  expect(newestCount()).toMatchObject({ lot_number: 'W1', goods_number: 300, difference: 0 })
})

test('finance reviews the counts of one warehouse; only status 0 counts as done', async () => {
  app = await openApp(paths.countReview)
  expect(sent('stock_list')).toMatchObject([{ wid: stock().wid, audit_status: '2' }])
  expect(seen()).toContain('南山总仓(主仓)')
  app.stubs['/api/warehouse/examine_stock'] = () => ({ status: 1, msg: '稍后再试', data: '' })
  for (const stays of [true, false]) {
    await tap('拒绝', card('陈醋'))
    await tap('确定')
    expect(!!card('陈醋')).toBe(stays)
    delete app.stubs['/api/warehouse/examine_stock']
  }
  await tap('未通过')
  expect(seen()).toMatch(/陈醋.*审核时间/s)
})

test('a transfer needs another warehouse, gets its batch in the list, is passed and rolled back', async () => {
  app = await openApp(paths.transfers)
  const before = stock().goods_number
  await tap('调拨开单')
  await addGoods('新增商品')
  await tap('确定')
  expect(toastText()).toBe('第1个商品的转入仓库为空')
  await tap('请选择转入仓库')
  await tap('南山总仓', shownSheet())
  expect(toastText()).toBe('转入转出不能是同一个仓库')
  await tap('请选择转入仓库')
  await tap('宝安分仓', shownSheet())
  await tap('确定')
  await settle(1000)

  await tap('输入批号', within('.goods-line', '蚝油'))
  await tap('确定', shownSheet())
  expect(sent('allot_lot_add')).toEqual([])
  await tap('CP', shownSheet())
  await tap('确定', shownSheet())
  const offered = document.querySelectorAll('.batch.offered').length
  expect(sent('allot_lot_add')).toMatchObject([{ log_list: expect.stringMatching(`^CP.*_${offered}$`) }])
  expect(card('蚝油').textContent).not.toContain('输入批号')

  await tap('通过', card('蚝油'))
  expect(modalText()).toBe('南山总仓 → 宝安分仓')
  await tap('确定')
  expect(stock().goods_number).toBe(before - 1)
  await tap('已通过')
  await tap('申请修改', card('蚝油'))
  await tap('确定')
  expect(stock()).toMatchObject({ goods_number: before })
  await tap('已撤回')
  await tap('通过', card('蚝油'))
  await tap('确定')
  expect(stock()).toMatchObject({ goods_number: before - 1 })

  await tap('筛选')
  await tap('搜索')
  const { start_time, end_time, ...rest } = sent('allot_list').at(-1)!
  expect([start_time, end_time, rest]).toMatchObject([yearAgoText(), '', { wid: '', to_wid: '', user_id: '' }])
})

test('a picking shows whom it is booked to, and comes back line by line', async () => {
  app = await openApp(paths.pickings)
  const before = stock().goods_number
  await tap('领料开单')
  const { user_name } = app.ask('/api/admin/admin_list', { page: 1, is_enabled: 1 }).data[0]!
  expect(seen()).toMatch(new RegExp(`${user_name}.*销售部`, 's'))
  await addGoods('新增商品')
  await addGoods('新增商品', '鸡精')
  await tap('确定')
  await settle(1000)
  expect(stock().goods_number).toBe(before - 1)

  await tap('退料', within('.goods-line', '蚝油'))
  await tap('确定')
  expect([stock().goods_number, card('蚝油').textContent]).toEqual([before, expect.stringContaining('部分退料')])
  await tap('删除', within('.goods-line', '蚝油'))
  await tap('确定')
  expect([card('蚝油'), card('鸡精').textContent]).toEqual([undefined, expect.stringContaining('已领料')])
})

test('a warehouse is added and saved untouched; goods move only to a warehouse that was chosen', async () => {
  app = await openApp(paths.list)
  const listed = () => app.ask('/api/warehouse/warehouse_list').data
  const before = listed()
  await tap('编辑', card('宝安分仓'))
  await tap('保存')
  expect([toastText(), listed()]).toEqual(['修改成功', before])

  await tap('添加仓库')
  await type('请输入仓库名称', '宝安分仓')
  await tap('保存')
  expect([toastText(), (find('请输入仓库名称') as HTMLInputElement).value]).toEqual(['仓库名称已存在', '宝安分仓'])
  await type('请输入仓库名称', '龙岗分仓')
  await tap('保存')
  await settle(500)

  await tap('转移', card('宝安分仓'))
  await type('请输入商品名称', '蚝油', shownSheet())
  await settle(300)
  await tap('选择蚝油')
  await tap('确定')
  await settle(500)
  await type('请输入转移数量', '2')
  await tap('确定')
  expect([toastText(), sent('turn')]).toMatchObject(['请选择转入仓库', [{ to_wid: '' }]])
  await tap('龙岗分仓', shownSheet())
  await tap('不指定，先进先出')
  await tap('CP', shownSheet())
  await tap('确定')
  await settle(500)
  expect(sent('turn')[1]).toMatchObject({ lot_number: expect.stringMatching(/^CP/) })

  card('龙岗分仓').querySelector<HTMLElement>('.more-actions')!.click()
  await settle()
  await tap('删除')
  expect(modalText()).toBe('该仓库下还有商品库存，请先转移再进行删除')
  await tap('确定')
  await tap('查看库存', card('龙岗分仓'))
  await tap('入库记录')
  expect(shownSheet().textContent).toMatch(/调拨 · 宝安分仓.*\+2 瓶/s)
})

test('whoever has added a warehouse does not read that it may be lost where only the list did not come anew', async () => {
  app = await openApp(paths.list)
  await tap('添加仓库')
  await type('请输入仓库名称', '龙岗分仓')
  app.stubs['/api/warehouse/warehouse_list'] = () => Promise.reject(new Error('lost'))
  await tap('保存')
  expect(modalText()).toBe('请求超时，请退出重新进入！')
})

test('lacking goods are noted, and the note is deleted', async () => {
  app = await openApp(paths.shortages)
  await tap('缺货登记')
  await tap('请选择商品')
  await type('商品名称', '蚝油')
  await settle(300)
  await tap('蚝油', shownSheet())
  await tap('确定')
  await type('请输入缺货数量', '7.5')
  await tap('保存')
  await settle(1000)
  expect(card('蚝油').textContent).toMatch(/7\.5.*管理员admin/s)
  await tap('删除', card('蚝油'))
  await tap('确定')
  expect(card('7.5')).toBeUndefined()
})
