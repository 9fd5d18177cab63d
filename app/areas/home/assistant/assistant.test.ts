/*
 * Talks to the assistant through the running app, where each answer is read off the page. Answers
 * with figures or functions come first, then a failed request, a pull-down and a reopening, after
 * which the talk must still stand.
 */
import { expect, test } from 'vitest'
import { runStep, topPage } from '@/app/platform/page-stack'
import { openApp, path, seen, tap, type } from '@/app/testing/app'

test('the assistant answers with figures, leads to functions and keeps the talk', async () => {
  const { restart, stubs } = await openApp()
  await restart('pages/Ai/Ai')
  await tap('客户欠款有多少？')
  expect(seen()).toMatch(/客户一共欠款 \d+,\d{3}\.\d\d 元/)
  await type('请输入内容', '在哪里开单？')
  await tap('发送')
  expect(seen()).toMatch(/您要找的可能在这里：\s*销售开单/)
  await type('请输入内容', '还有多少单待发货')
  await tap('发送')
  expect(seen()).toMatch(/等待发货的有线下订单 \d+ 单、线上订单 \d+ 单。\s*销售发货/)
  await type('请输入内容', '在哪里切换门店<b>？')
  await tap('发送')
  expect(seen()).toContain('这个问题我还答不上来')

  stubs['/api/index/ai_reply'] = () => Promise.reject(new Error('no network'))
  await type('请输入内容', '库存')
  await tap('发送')
  await tap('确定')
  // A question that got no answer stays in the input, so it can be sent again.
  expect(document.querySelector<HTMLInputElement>('.ask')!.value).toBe('库存')
  // What was asked meanwhile is not told twice.
  await Promise.all(runStep(topPage(), 'pullDown'))
  // Two pieces mean the question stands on the page exactly once.
  expect(seen().split('在哪里开单？')).toHaveLength(2)
  await restart('pages/Ai/Ai')
  expect(seen()).toContain('在哪里切换门店<b>？')
  expect(path()).toBe('pages/Ai/Ai')
})
