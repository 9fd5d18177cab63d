import { expect, test } from 'vitest'
import { paths as customersPaths } from '@/app/areas/customers/paths'
import { paths as purchasingPaths } from '@/app/areas/purchasing/paths'
import { replaceDevice } from '@/app/platform/device'
import { readAgain } from '@/app/platform/page-stack'
import { find, modalText, openApp, path, seen, settle, tap, toastText, type } from '@/app/testing/app'
import { checkBooks } from '@/service/books/check/check-books'
import { Suppliers } from '@/service/books/tables/parties'
import { Warehouses } from '@/service/books/tables/stock'
import { buying } from '@/service/purchasing/fixture'
import { paths } from './paths'

async function openShop() {
  const app = await openApp()
  const shop = buying(app.service)
  const sent = (end: string) => app.requests.filter((request) => request.path.endsWith(end)).map(({ body }) => body)
  async function chooseSupplier() {
    await tap('请选择供应商')
    await tap(shop.records.need(Suppliers, shop.suppliers_id).suppliers_name)
    await tap('确定')
  }
  return { ...app, ...shop, ...shop.buy(shop.line(), { tax_rate: 13 }), sent, chooseSupplier }
}

const cardOf = (text: string) => find(text).closest('article')!

async function confirmed(button: string, within?: ParentNode) {
  await tap(button, within)
  await tap('确定')
}

test('a bill is written from an earlier purchase, passed, and shipped with a scanned waybill', async () => {
  const { open, ask, records, service, sent, chooseSupplier, stock, stock_id, payable, goods_id, goods_attr, branch, line_id } =
    await openShop()
  const owed = payable()
  ask('/api/supplier_purchase/back', { id: line_id, back_list: `${line_id}_4___` })
  ask('/api/warehouse/turn', { id: stock_id, to_wid: branch, to_number: '3' })
  await open(paths.add)
  await tap('提交')
  expect([toastText(), seen()]).toEqual(['请检查表单', expect.stringContaining('请选择退货的类型')])
  await tap('货品配置')
  await tap('库存')
  expect(toastText()).toBe('请选择仓库')
  await tap('已购商品')
  expect(toastText()).toBe('请先选择供应商')
  await tap('基本信息')
  await chooseSupplier()
  for (const choice of ['冲抵往来', '现金类', '货品配置', '请选择退货仓库']) await tap(choice)
  for (const choice of [records.need(Warehouses, branch).w_name, '已购商品', '账本甲', '确定']) await tap(choice)
  expect(seen()).toContain('16 件')
  await type('数量', '17')
  expect(toastText()).toBe('该商品最大退货数为16')
  await type('数量', '2.5')
  await type('折扣率', '90')
  expect(seen()).toContain('¥25.43')
  const wholeDiscount = find('整单折扣').closest('.form-row')!.querySelector<HTMLElement>('[role=switch]')!
  wholeDiscount.click()
  await settle()
  await type('请输入整单折扣率', '80')
  expect(seen()).toContain('¥22.60')
  wholeDiscount.click()
  await tap('账本甲')
  await type('请输入备注', '破损,漏_油')
  find('提交').click()
  await confirmed('提交')
  expect(sent('beginning_purchase_add')).toMatchObject([
    {
      goods_list: `${goods_id}_${goods_attr}_2.5_90__破损，漏-油_${branch}_10.00_${line_id}`,
      tax_rate: 13,
      suppliers_pay_id: 4,
      back_type: 1,
    },
  ])
  await settle(1000)
  expect([path(), seen()]).toEqual([paths.list, expect.stringContaining('¥25.43')])

  await open(paths.openingList)
  await confirmed('通过', cardOf('账本甲'))
  await open(paths.list, { tab: 2 })
  await tap('去发货', cardOf('账本甲'))
  await tap('确认发货')
  // The keeper takes the boxes that bear the number of the purchase.
  expect([toastText(), seen()]).toEqual(['还有未填写的选项', expect.stringMatching(/批号 P1.*宝安分仓/)])
  replaceDevice({ scan: async () => 'SD123' })
  for (const step of ['请选择承运物流', '顺达货运', '确定', '扫码', '确认发货']) await tap(step)
  expect([toastText(), Number(stock(branch)!.goods_number)]).toEqual(['发货成功，前往已发货列表查看', 0.5])
  expect(payable()).toBeCloseTo(owed - 25.43)
  await open(paths.list, { tab: 3 })
  await tap('账本甲')
  expect(seen()).toContain('SD123')
  checkBooks(service)
})

test('goods from stock are proposed at what this supplier was paid for them; what was typed stays', async () => {
  const { open, buy, line, records, sent, chooseSupplier } = await openShop()
  buy(line(5, '17'), { tax_rate: 9 })
  await open(paths.add)
  await chooseSupplier()
  const { w_id, w_name } = records.first(Warehouses, { ismain: 1 })!
  for (const choice of ['冲抵往来', '现金类', '货品配置', '请选择退货仓库', w_name, '库存']) await tap(choice)
  await type('名称、货号或条码', '账本甲')
  await settle(350)
  for (const step of ['账本甲', '确定']) await tap(step)
  expect(seen()).toContain('¥18.53')
  await type('成本', '15')
  expect(seen()).toContain('比采购价少 ¥2.18')
  // The goods leave the warehouse that stands beside them, whichever is searched next.
  expect(seen()).not.toContain('仍从原仓库发出')
  for (const step of [w_name, '宝安分仓']) await tap(step)
  expect(seen()).toContain('有 1 种商品不是从这个仓库选的，仍从原仓库发出')
  await type('数量', '0')
  await tap('提交')
  expect(seen()).toContain('退货商品数量至少为一件')
  await type('数量', '1')
  find('提交').click()
  await settle()
  expect(modalText()).toBe('比采购价少 ¥2.18，确认提交？')
  await tap('确定')
  expect(sent('beginning_purchase_add')[0]).toMatchObject({ tax_rate: 9, goods_list: expect.stringContaining(`_${w_id}_15`) })
})

test('a passed bill that is above the stock is asked back, and lets go of its goods', async () => {
  const { open, ask, service, stubs, stock, goods_id, goods_attr, wid, suppliers_id } = await openShop()
  const { id } = ask('/api/beginning/beginning_purchase_add', {
    goods_list: `${goods_id}_${goods_attr}_25_100___${wid}_10`,
    suppliers_id,
  }).data
  ask('/api/beginning/beginning_purchase_audit', { id, status: '1' })
  await open(paths.list, { tab: 2 })
  await tap('账本甲')
  const BILL = '/api/beginning/beginning_purchase_info'
  stubs[BILL] = () => Promise.reject(new Error('lost'))
  await confirmed('申请修改')
  expect([toastText(), modalText()]).toEqual(['申请已提交，等待财务审核', undefined])
  delete stubs[BILL]
  readAgain()
  await settle()
  expect(seen()).toContain('修改申请待财务审核')
  await open(purchasingPaths.review)
  await confirmed('通过', cardOf('账本甲'))
  expect(Number(stock()!.reviewed_number)).toBe(0)
  checkBooks(service)
})

test('one line goes back, then the rest of its order; a refusal keeps what was typed', async () => {
  const { open, service, sent, stock, id, line_id } = await openShop()
  await open(paths.returnable)
  await tap('申请退款', cardOf('账本甲'))
  await type('退货数量', '4')
  await tap('退还现款')
  await tap('提交退货')
  expect(toastText()).toContain('只付了0.00')
  await tap('冲抵往来')
  await tap('提交退货')
  expect(seen()).toContain('退货中 4')

  await open(purchasingPaths.list)
  await tap('整单退货', cardOf('账本甲'))
  await tap('提交退货')
  expect(modalText()).toContain('已提交')
  await tap('确定')
  expect(sent('purchase/back').slice(1)).toMatchObject([
    { id: line_id, back_number: '4', back_list: `${line_id}_4_5__` },
    { id, back_number: 20, back_list: `${line_id}_16___` },
  ])

  await open(paths.review)
  await confirmed('不同意退货', cardOf('16 个'))
  await confirmed('同意退货', cardOf('4 个'))
  expect(Number(stock()!.goods_number)).toBe(16)
  await open(paths.sent)
  await tap('账本甲')
  expect([path(), seen()]).toEqual([purchasingPaths.returnDetails, expect.stringContaining('已退数量 4')])
  checkBooks(service)
})

test('some pieces of a bought box go back as a part of it', async () => {
  const { open, sent, buy, goods_id, goods_attr, wid } = await openShop()
  const { line_id } = buy(`${goods_id}_${goods_attr}_3_100___${wid}_P1_120_0_箱_12__10`)
  await open(paths.returnable)
  await tap('申请退款', cardOf('实付 ¥360.00'))
  await tap('个', find('单位').closest('.form-row')!)
  await type('退货数量', '3')
  await tap('提交退货')
  expect(sent('purchase/back')).toMatchObject([{ back_list: `${line_id}_0.25___` }])
})

test('an opening return names stock rows and travels with its picture', async () => {
  const { open, ask, sent, chooseSupplier, goods_id, goods_attr, stock_id } = await openShop()
  replaceDevice({ isAllowed: async () => true, takePictures: async () => [new File(['GIF89a'], '合同.gif')] })
  await open(paths.addOpening)
  await chooseSupplier()
  await tap('添加商品')
  await type('名称、货号或条码', '账本甲')
  await settle(350)
  for (const step of ['账本甲', '确定', '图片']) await tap(step)
  await type('数量', '2.5')
  expect(seen()).toContain('小计 ¥25.00')
  await tap('提交')
  await settle(1800)
  expect(sent('beginning_purchase_add')).toMatchObject([{ goods_list: `${goods_id}_${goods_attr}_2.5_100___${stock_id}` }])
  expect(path()).toBe(customersPaths.menu)
  const bills = ask('/api/beginning/beginning_purchase_list', { status: '0' }).data
  expect(bills).toContainEqual(expect.objectContaining({ totalAmount: '25.00', contract: expect.stringMatching(/^\/uploads\//) }))
})
