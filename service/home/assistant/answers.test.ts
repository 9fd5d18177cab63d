// @vitest-environment node
import { expect, onTestFinished, test } from 'vitest'
import { Customers, Suppliers } from '../../books/tables/parties'
import { owner } from '../../testing/people'
import { sampleService } from '../../testing/sample-company'

test('the assistant answers what was asked, or says what it knows', () => {
  const service = sampleService()
  onTestFinished(() => service.close())
  const { ask, records } = owner(service)
  records.add(Customers, { ...records.first(Customers, {})!, name: '审计甲店', arrears: 123450 })
  records.add(Suppliers, { ...records.first(Suppliers, {})!, suppliers_name: '湖边油厂', arrears: 99900 })
  const said = (content: string) => ask<{ content: string }>('/api/index/ai_reply', { content }).data.content
  const [owed, owing] = [/^客户一共欠款/, /^应付供货商/]
  for (const [question, answer] of [
    ['客户欠款有多少？', owed],
    ['谁还欠我们钱', owed],
    ['欠款一共多少', owed],
    ['我们还欠别人多少钱', owing],
    ['还欠供应商多少', owing],
    ['本月应付多少', owing],
    ['审计甲店欠多少钱', /^审计甲店欠我们 \*\*1,234\.50\*\* 元。$/],
    ['审计甲店还欠我们多少？', /^审计甲店欠我们/],
    ['帮我查一下湖边油厂的应付款', /^我们欠湖边油厂 \*\*999\.00\*\* 元。$/],
    ['我们欠湖边油厂多少钱', /^我们欠湖边油厂/],
    ['王麻子欠多少', /^没有找到名称里有“王麻子”的/],
    // Two ways to read the same signs double the time with each of them.
    [`湖${'看'.repeat(200)}油欠多少`, /^没有找到/],
    ['本月回款多少', /^本月回款/],
    ['上个月回款多少', /^我只知道本月的数字.*年报：\n\n本月回款/],
    ['今天采购了多少', /^我只知道本月的数字/],
    ['我有什么待办', /审批等您处理.*\*\*\d+\*\* 项申请等您确认付款.*等您审核的有销售单据 \*\*\d+\*\* 项.*客户直采订单.*采购入库.*盘点/s],
  ] as const)
    expect(said(question), question).toMatch(answer)
})
