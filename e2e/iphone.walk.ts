import { Key } from 'selenium-webdriver'
import { afterAll, beforeAll, describe, test } from 'vitest'
import { openIphone } from './iphone'
import { PASSWORD } from './service'

const ORDERS = '/pages7-business/business_management/offline_order'

describe.skipIf(!process.env.WEBKIT)('on an iPhone', () => {
  let phone: Awaited<ReturnType<typeof openIphone>>
  beforeAll(async () => {
    phone = await openIphone()
  })
  afterAll(() => phone?.close())

  test('an order holds what was typed over its figures, and is not lost to a slip', async () => {
    const { open, tap, touch, type, reads, back } = phone
    await type('请输入账号', 'admin')
    await type('请输入密码', PASSWORD)
    await tap('登录', '同意并登录')
    await reads('本月销售额')

    await open(`${ORDERS}/add_offline_order/add_offline_order`)
    await tap('请选择客户')
    await touch('.picker-row')
    await tap('确定')
    await touch('.found-goods')
    await tap('确定')
    await type('数量', '30')
    await back()
    await reads('还没有保存，要离开吗？')
    await tap('继续填写')
    await tap('提交订单')
    await reads('保存成功')

    await open(`${ORDERS}/offline_order`)
    await reads('共30商品')
    await reads('¥1,740.00')
  })

  test('the next search takes the place of the last one', async () => {
    const { open, type, reads } = phone
    await open('/pages7-business/business_management/customer_management/customer_management')
    const search = '客户名称、联系人或手机号'
    await type(search, `没有这家${Key.ENTER}`)
    await reads('没有找到客户')
    await type(search, '家家乐')
    await reads('家家乐生活超市')
  })

  test('what did not arrive while the service was away opens at the next tap, and the order is still there', async () => {
    const { open, tap, touch, type, reads, restart } = phone
    await open(`${ORDERS}/add_offline_order/add_offline_order`)
    await tap('请选择客户')
    await touch('.picker-row')
    await tap('确定')
    await touch('.found-goods')
    await tap('确定')
    await type('数量', '37')
    await restart(async () => {
      await tap('更多：地址、运费、税率、业务员')
      await reads('没有打开，请检查网络后重试')
    })
    await tap('没有打开，请检查网络后重试')
    await reads('自付运费')
    await reads('合计 1 种 37 件')
  })
})
