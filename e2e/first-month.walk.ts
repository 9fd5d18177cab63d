// A rice dealer signs up and trades for a month with four colleagues. Each has a phone and a role as it comes on the first day,
// and reaches every page by taps. Nothing is asked of the service behind the screens.
import { fileURLToPath } from 'node:url'
import { afterAll, beforeAll, beforeEach, describe, expect, test } from 'vitest'
import { dateText } from '@/contract/time'
import { openPhone } from './browser'
import { PATIENCE, type Person, personAt } from './person'

const [SUPPLIER, CUSTOMER, RICE] = ['北仓米业', '转角面馆', '五常大米']
const [OWNERS_NUMBER, PASSWORD] = ['13900001000', 'qinghe2024']
const LICENCE = fileURLToPath(new URL('../docs/home.png', import.meta.url))

const monthAt = (time: number) => dateText(time).slice(0, 7)
const MONTH = monthAt(Date.now())
/** In a month's last minutes the story would fall into two of them. */
const monthEnds = monthAt(Date.now() + 15 * 60_000) !== MONTH

let phone: Awaited<ReturnType<typeof openPhone>>
let owner: Person, buyer: Person, salesman: Person, keeper: Person, accountant: Person

async function signIn(person: Person, number: string) {
  await person.type({ 请输入账号: number, 请输入密码: PASSWORD })
  await person.tap('登录', '同意并登录')
  await person.reads('青禾粮油', '本月销售额')
  return person
}

async function textedCode(purpose: string) {
  const text = new RegExp(`${purpose}验证码是(\\d+)`)
  await expect.poll(phone.outbox, { timeout: PATIENCE }).toMatch(text)
  return text.exec(phone.outbox())![1]!
}

async function hire(name: string, number: string, role: string) {
  await owner.open('行政人事', '管理员')
  await owner.tap('添加')
  await owner.type({ 登入账户: name, Email: `${number}@qinghe.example`, 手机号: number, 密码: PASSWORD, 密码确认: PASSWORD })
  await owner.choose('请选择角色', role)
  await owner.save('保存')
  return signIn(personAt(await phone.newPhone(), phone.address), number)
}

describe('the first month of a new company', { timeout: 240_000 }, () => {
  beforeAll(async () => {
    phone = await openPhone()
    owner = personAt(phone.page, phone.address)
  })
  afterAll(() => phone.close())

  // Each chapter builds on those before it.
  let broken = false
  beforeEach(({ skip, onTestFailed }) => {
    skip(broken)
    onTestFailed(() => void (broken = true))
  })

  test('the owner signs up and sets a password', async () => {
    await owner.tap('注册申请')
    await owner.type({ 公司全称: '青禾粮油', 手机号: OWNERS_NUMBER, 联系人: '陈青' })
    await owner.tap('发送验证码')
    await owner.type({ 验证码: await textedCode('注册') })
    const [pictures] = await Promise.all([
      owner.page.waitForEvent('filechooser'),
      owner.page.getByRole('button', { name: '添加图片' }).click(),
    ])
    await pictures.setFiles(LICENCE)
    await owner.page.getByRole('button', { name: '删除图片' }).waitFor()
    await owner.tap('已阅读并同意')
    await owner.save('立即提交')

    await owner.tap('忘记密码')
    await owner.type({ 电话号码: OWNERS_NUMBER })
    await owner.reads('青禾粮油')
    await owner.tap('发送验证码')
    await owner.type({ 验证码: await textedCode('重置密码'), 新密码: PASSWORD, 确认密码: PASSWORD })
    await owner.save('提交')
    await signIn(owner, OWNERS_NUMBER)
  })

  test('four colleagues get their accounts', async () => {
    salesman = await hire('李明', '13900001001', '销售员')
    keeper = await hire('王强', '13900001002', '仓管员')
    accountant = await hire('赵敏', '13900001003', '会计')
    buyer = await hire('孙丽', '13900001004', '采购员')
  })

  test('a supplier, rice and a customer are entered, with what was owed before', async () => {
    await buyer.open('采购供应', '添加供货商')
    await buyer.type({ 供货商: SUPPLIER })
    await buyer.save('保存')
    await buyer.open('商品仓储', '新增商品')
    await buyer.type({ 商品名称: RICE, 基础单位: '袋', 进货价: '42.35', 零售价: '58.90' })
    await buyer.choose('请选择供货商', SUPPLIER)
    await buyer.save('保存')

    await salesman.open('销售客户', '新增客户')
    await salesman.type({ 客户名称: CUSTOMER, 联系人: '周老板', 手机号: '13900002000' })
    await salesman.choose('请选择业务员', '李明')
    await salesman.choose('请选择等级', '一星客户')
    await salesman.save('保存')

    for (const [debt, row, party, 金额] of [
      ['期初应付款', '点击选择供货商', SUPPLIER, '800.40'],
      ['期初应收款', '点击选择客户', CUSTOMER, '300.50'],
    ] as const) {
      await accountant.open('财务管理', '期初与调整', debt)
      await accountant.tap(`添加${debt}`)
      await accountant.choose(row, party, '确定')
      await accountant.type({ 金额 })
      await accountant.save('确定')
      await accountant.decide('通过')
    }
  })

  test('100 bags are bought and arrive; 3,000 is paid on them, and the old debt', async () => {
    await buyer.open('采购供应', '采购开单')
    await buyer.choose('请选择供应商', SUPPLIER, '确定')
    await buyer.tap('免运费', '无', '未付款', '今天', '下一步：货品配置')
    await buyer.choose('添加商品', RICE, '确定')
    await buyer.type({ 单价: '42.35', 数量: '100' })
    await buyer.reads('¥4,235.00')
    await buyer.save('提交', '确定')

    await accountant.open('财务管理', '采购审核')
    await accountant.decide('通过')
    await keeper.open('采购供应', '到货入库')
    await keeper.decide('到货入库')

    await accountant.open('财务管理', '供货商付款')
    await accountant.choose('请选择供货商', SUPPLIER, '确定')
    await accountant.reads('应付结余5,035.40')
    await accountant.page.getByRole('checkbox').click()
    await accountant.type({ 本次结算金额: '3000' })
    await accountant.choose('付款', '确认付款')
    await accountant.tap('直接付款')
    await accountant.type({ 实付金额: '800.40' })
    await accountant.tap('现金')
    await accountant.save('确认')
    await accountant.open('财务管理', '付款单审核')
    await accountant.decide('通过')
  })

  test('30 bags are sold and shipped; 1,000 is collected on them, and the old debt', async () => {
    await salesman.open('销售客户', '销售开单')
    await salesman.choose('请选择客户', CUSTOMER, '确定')
    await salesman.answer(RICE, '确定')
    await salesman.type({ 数量: '30' })
    await salesman.reads('欠款 ¥300.50', '¥1,767.00')
    await salesman.save('提交订单')

    await accountant.open('财务管理', '销售审核')
    await accountant.decide('通过')
    await keeper.open('销售客户', '线下订单')
    await keeper.tab('待发货')
    await keeper.tapOnCard('发货')
    await keeper.reads('配送方式')
    await keeper.tap('确认发货')
    await keeper.reads('发货成功')

    await salesman.open('销售客户', '线下订单')
    await salesman.tab('已发货')
    await salesman.tapOnCard('确认收货')
    await salesman.tap('确定')
    await salesman.reads('确认收货成功')
    await salesman.answer('确定')
    await salesman.tab('已完成')
    await salesman.tapOnCard('收款')
    await salesman.type({ 本次结算金额: '1000' })
    await salesman.answer('确认收款')

    await accountant.open('财务管理', '收款单审核')
    await accountant.decide('通过')
    await accountant.open('财务管理', '客户收款')
    await accountant.choose('请选择客户', CUSTOMER, '确定')
    await accountant.reads('应收结余1,067.50')
    await accountant.tap('直接收款')
    await accountant.type({ 实付金额: '300.50' })
    await accountant.tap('现金')
    await accountant.save('确认')
  })

  test('two bags come back', async () => {
    await salesman.open('销售客户', '销售退货', '退货开单')
    await salesman.choose('请选择客户', CUSTOMER, '确定')
    await salesman.choose('添加商品', RICE, '确定')
    await salesman.type({ 单价: '58.90', 数量: '2' })
    await salesman.reads('欠款 ¥767.00', '¥117.80')
    await salesman.save('提交')
    await accountant.open('财务管理', '退货单审核')
    await accountant.decide('通过')
  })

  test('the count finds one bag missing', async () => {
    await keeper.open('商品仓储', '库存盘点')
    await keeper.tap('添加盘点记录')
    await keeper.choose('新增', RICE, '确定')
    await keeper.type({ 盘点数量: '71' })
    await keeper.reads('现有数量 72袋', '盘亏 1')
    await keeper.save('确定')
    await accountant.open('商品仓储', '盘点审核')
    await accountant.decide('通过')
  })

  test('the salesman claims a fare, the owner agrees and the accountant pays', async () => {
    await salesman.open('消息审批', '发起申请', '报销')
    await salesman.choose('请选择报销类型', '差旅费', '确定')
    await salesman.type({ 差旅费: '86.50', 报销事理: '拜访客户的车费' })
    await salesman.choose('请选择发生时间', '确定')
    await salesman.choose('选择审批人', '陈青', '确定')
    await salesman.save('提交')

    await owner.open('消息审批', '审批', '待我审批')
    await owner.decide('通过', '通过')

    await accountant.open('消息审批', '审批', '待确认付款')
    await accountant.tapOnCard('确认付款')
    await accountant.tap('现金')
    await accountant.choose('请选择经办人', '陈青', '确定')
    await accountant.choose('请选择付款时间', '确定')
    await accountant.answer('确认已付款')
  })

  test.skipIf(monthEnds)('workbench and reports tell what was done, to the fen', async () => {
    const sales = '1,649.20' // 28 bags at 58.90
    const profit = '463.40' // less 28 at 42.35
    const purchases = '4,235.00'
    const collected = '1,300.50'
    const paid = '3,800.40'
    const [newlyReceivable, receivable] = ['1,949.70', '649.20'] // the old 300.50 and the sales; less what was collected
    const [newlyPayable, payable] = ['5,035.40', '1,235.00'] // the old 800.40 and the purchases; less what was paid
    const stock = '3,006.85' // 71 bags at 42.35

    await owner.openWorkbench()
    await owner.reads(
      `本月销售额 ${sales}`,
      `本月采购额 ${purchases}`,
      `本月新增应收款 ${newlyReceivable} 总应收 ${receivable}`,
      `本月新增应付款 ${newlyPayable} 总应付 ${payable}`,
      '本月费用 86.50',
      `本月回款 ${collected}`,
      `本月付款 ${paid}`,
    )

    for (const [report, row] of Object.entries({
      经营年报: `${MONTH} ${sales} ${purchases} 28.10%`,
      回款年报: `${MONTH} ${collected} ${newlyReceivable} 66.70%`,
      付款年报: `${MONTH} ${paid} ${payable} 75.47%`,
      费用年报: `${MONTH} 86.50 5.24% ${profit}`,
      库存统计: `${MONTH} 102 31 71 4,319.70 1,312.85 ${stock}`,
      客户欠款: [CUSTOMER, receivable, newlyReceivable],
      供货商欠款: [SUPPLIER, payable, newlyPayable, stock, purchases],
    })) {
      await accountant.open('报表统计', report)
      await accountant.reads(...[row].flat())
    }

    // The till began at nothing: what was collected, less what was paid and the fare.
    await accountant.open('财务管理', '交易明细')
    await accountant.reads('-2,586.40')
  })
})
